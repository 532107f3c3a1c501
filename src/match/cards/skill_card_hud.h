// The hand on the screen: the viewer's cards (core/held_cards.h), the one that is open, the cancel bar, and
// what the player is busy with. A view of the match; its places are in "INGAME_UI_ROOT".
//
// It only asks for the use of a card. Who decides about it listens:
//
//   hand->useAsked.listen(*this, &CardUse::ProcessSkillUse);   // sets `busy`, aims, sets `CurUseSkillCard`
//   hand->cancelled.listen(*this, &CardUse::dropPick);
#pragma once

#include "engine/event.h"
#include "engine/object.h"

class MatchStage;
class Player;
class SkillButton;
class UIMessageCharSkill;
class UIMessageSkillCard;
class UIMessageSupportSkill;
class ingame_main;
class popup_skillcard_dump;
struct HeldCard;
struct TakenSkillCard;

class SkillCardHud : public engine::Component {
 public:
  using Card = engine::Ref<UIMessageSkillCard>;
  using Place = engine::Ref<engine::Object>;
  // What a pick or the cancel bar serves.
  enum class EType {
    Skill,
    GameMapItem,
    MagicCard,
    IceBlock,
    CircusTicket,
    SchoolBadge,
    Potion,
    Phantom,
    ClockWork,
    Wedding,
    Toy,
    StarWars,
    Camp,
    QuestScroll
  };

  static engine::Ref<SkillCardHud> of(const ingame_main& main);  // none in a match without views

  // --- what the player is in the middle of; one thing at a time
  std::optional<EType> busy;  // set by who begins it; a cancel clears it
  bool InUseSkill() const { return busy == EType::Skill; }
  bool keepsCardsShut() const;
  Card CurUseSkillCard;     // handed to the server, until its answer or a cancel
  Place _goCharSkillAlert;  // no card opens while that is shown
  bool isCharSkillAlertShown() const;

  engine::Event<Card> opened;    // none: it was closed
  engine::Event<Card> useAsked;  // its use button was pressed; it is still the open card
  // An aim was cancelled, and `busy` is clear already. It tells what `busy` was; none: only a card was open
  // or on its way.
  engine::Event<std::optional<EType>> cancelled;

  // --- the cards
  const std::vector<Card>& cards() const { return mySkills_; }
  int32_t GetSkillCount() const { return static_cast<int32_t>(mySkills_.size()); }
  int32_t placeOf(const Card& card) const;  // -1: it is not in the hand
  engine::Ref<UIMessageCharSkill> _uiMsgCharSkill;
  engine::Ref<UIMessageSupportSkill> UIMsgSupportSkill;
  SkillButton* buttonOf(const UIMessageSkillCard& card) const;  // null for a card of the hand

  engine::Routine Show(bool bShow);
  void MySkillCardVisible(bool isVisible);  // the same, unless the server plays
  void SetMySkillCardView(bool isView);     // without a motion
  void Clear();
  // After a card was taken out of the model: it goes, and the others close ranks in `time` seconds.
  void dropSpentCards(float time);

  // --- arrivals and departures; the model has changed already
  void CreateOwnerSkillCard(const Place& from, float duration);
  void ProcessNewSkillCardList(const std::vector<TakenSkillCard>& offered, int32_t causeType);
  void endChoice();  // the server has chosen, perhaps without the player
  void showAgain();  // after a choice, unless a discard follows it
  void ProcessPopupSkillCardDumpWait();
  engine::Routine RemoveMySkillCard();
  engine::Routine ReturnSkillCard(std::vector<int32_t> list, Place skillDeck);
  engine::Routine ShuffleSkillCard(std::vector<int32_t> handSkillSlots, Place skillDeck);
  engine::Routine ChangeSkillCard(std::vector<int32_t> handSkillSlots, Place skillDeck);

  // --- live values
  // Shows which cards and skills can be used now, and brings the hand forward while one of its cards can.
  // Returns whether one can.
  bool ProcessSkillCardActive();
  void UpdateSkillCard(int32_t skillType, int32_t reinforceLevel, bool isCharSkill, bool isSupportSkill);
  void UpdateSkillTargetValue(int32_t skillType, int64_t targetPlayerId, int32_t targetValue);
  void ResetSkillCardViewData();
  void CharacterSkillCardTurnEnhance() const;

  // --- the open card, and cancelling
  const Card& VisibleSkillCard() const { return visibleSkillCard_; }
  void SetVisibleSkillCardObj(const Card& card);  // none: the open card is only forgotten
  // Whether the open card locks the roll button; one of the hand does so only until a card has been used.
  bool holdsRoll() const;
  void holdRollForCard() const;  // locks it, and tells the others that the player thinks about a card
  void clearTheWay() const;      // closes whatever else is open over the board
  void Empty_Click();
  void SetActiveEmptyClick(bool active) const;
  void OnClick_Use(const Card& card);
  engine::Routine PlayUse(Card card);  // the card's own motion, or its button's
  void OnClick_Cancel();
  void OnClickCancelDefault();
  void OnClick_ScrollCancel();
  void SetActiveHudMySkillCancel(bool isActive, EType eType = EType::Skill);
  bool isCancelBarShown() const { return hudMySkillCancel_ && hudMySkillCancel_->active(); }
  static bool IsActiveSkillCancelButtonMap(EType type) {
    return type == EType::ClockWork || type == EType::Camp;
  }
  void HudVisible(bool isVisible);  // false: a map's panel has the screen
  void RollButtonLock(bool isLock) const;
  Place _goSelectTargetAlert;  // with "Label" and "eff_delay"
  Place _hudMyScrollCancel;

  void created() override;
  void lateUpdate() override;

 private:
  using Slots = std::array<Place, 5>;

  void LoadPrefab();
  void LoadSkillHudSlotData();
  void listenToMatch();
  void listenTo(const Player& player);
  void showState();
  void makeButtons(const Player& viewer);
  const std::vector<std::shared_ptr<HeldCard>>& heldCards() const;
  std::vector<Card> cardsAt(const std::vector<int32_t>& places) const;
  void CreateMySkillCards(const Place& from);
  void fill(UIMessageSkillCard& card, std::shared_ptr<HeldCard> held) const;
  void SkillCardPoolPush(const Card& card);
  void ProcessNewSkillCard(float time);
  void VisibleUISkillDeck(float time);
  popup_skillcard_dump* openPopup();
  void ProcessSkillCardState();
  void SkillCardTurnEnhance();
  void UpdateDescs();
  void CancelSkillCard(const Card& card);
  void bringForward(bool on);
  engine::Routine turnFaceDown(std::vector<Card> cards, Place skillDeck);
  std::vector<Card> handAndLentCard() const;

  engine::Ref<const ingame_main> inGame_;
  engine::Ref<MatchStage> stage_;
  int64_t holder_ = 0;  // whose cards these are
  std::vector<Card> mySkills_, skillCardPool_;
  Card visibleSkillCard_;
  Place mySkillRoot_, hudMySkillCancel_, emptyClick_, popupSkillCardDumpWait_;
  Place hudMySkillCardLocationSmall_;
  Slots hudMySkillCardsLocation_, hudMySkillCardsLocationLarge_;
  Slots forwardSlots_;  // where the cards stand while one can be played
  bool isForward_ = false, isShown_ = true;
  // The hand makes way for a choice, and comes back by itself. Hidden by the server, it does not.
  bool isAwayForChoice_ = false;
  bool isDealing_ = false;  // cards are on their way to the deck or back
  int32_t shownCycle_ = -1;
  float fittedRatio_ = 0;  // the shape of the window for which the cards were placed
  engine::Ref<popup_skillcard_dump> popup_;
};
