// Cards on their way between the decks and the hands: drawn, returned, exchanged, put into a deck.
#pragma once

#include <map>

#include "match/cards/skill_card_view.h"

class CardTable;
class ITEM_skillcard_simple_ingame;
class MatchStage;
struct P_GC_ADDED_SKILLCARD_LIST_TO_DECK;
struct P_GC_ADDED_SKILLCARD_TO_DECK;

// Shows what happens to one player's cards, at that player's deck.
class direction_skillcard : public engine::Component {
 public:
  void Init(const Player& player, CardTable& table);
  const engine::Ref<engine::Object>& SkillDeck() const { return skillDeck_; }
  engine::Routine DrawToDeck(int32_t skillId);  // shows a card that comes into the deck
  engine::Routine ReturnToDeck();

 private:
  enum class Way { drawn, infinity, selected };
  engine::Routine take(TakenSkillCard card, Way way);
  engine::Routine drawOwn(HeldCard card, bool acts);
  engine::Routine takeByInfinity(HeldCard card);
  engine::Routine PlayDrawedSkillCardAnimation(HeldCard card, std::string name);
  engine::Routine OnOnlyDrawSkillCard(int32_t skillId, bool isSelected);
  engine::Routine RemoveSkillCard();
  engine::Routine ReturnSkillCard(std::vector<int32_t> list);
  engine::Routine ReturnSkillCardOtherPlayer(size_t count);
  engine::Routine ChangeSkillCard(std::vector<int32_t> handSkillSlots);
  engine::Routine exchangeOwn(std::vector<int32_t> handSkillSlots);
  engine::Routine exchangeOthers();
  engine::Pending deck(std::string_view motion) const;
  void showDeck(bool on, std::string_view part = {}) const;
  // The deck comes, moves and goes.
  engine::Routine withDeck(std::string motion, std::function<void()> begin = {});
  void showCount() const;
  bool isOwn() const;
  SkillCardHud& hand() const;

  engine::Ref<CardTable> table_;
  engine::Ref<const Player> player_;
  engine::Ref<engine::Object> skillDeck_;
};

// What all players' cards share in the middle of the screen. A view of the match.
class CardTable : public engine::Component {
 public:
  // Shows a card that was drawn, or one that somebody plays.
  engine::Ref<UIMessageSkillCard> _drawedSkillCard;

  engine::Ref<direction_skillcard> directorOf(int64_t playerID) const;
  void RefreshSkillHUD(int64_t playerID) const;
  // Names a card that is the cause of something, for a moment.
  engine::Routine ShowSmallSkillCard(std::shared_ptr<SkillCard> skillCard, std::string descKey);

  void created() override;

 private:
  friend class direction_skillcard;
  void LoadPrefab();
  void join(const Player& player);
  void showBlackPopup(const HeldCard& card);
  void clearForDiscard() const;
  engine::Routine showInfinityCard(std::string clip) const;
  engine::Routine PlayAddSkillCardToDeck(P_GC_ADDED_SKILLCARD_TO_DECK p);
  engine::Routine PlayAddSkillCardListToDeckByMadnessFestival(P_GC_ADDED_SKILLCARD_LIST_TO_DECK p);

  engine::Ref<const ingame_main> main_;
  engine::Ref<MatchStage> stage_;
  engine::Ref<UIMessageSkillCard> addedSkillCardToDeck_, infinityDrawSkillCard_;
  engine::Ref<engine::Object> infinityDrawSkillCardEff_, blackSkillPopup_, goSkillShuffleRoot_;
  engine::Ref<ITEM_skillcard_simple_ingame> simpleSkillCard_;
  std::map<int64_t, engine::Ref<direction_skillcard>> directors_;
};
