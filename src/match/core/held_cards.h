// The skill cards that those who play at this device hold. Of everybody else only the count is known
// (player_hand.h).
//
//   for (const auto& card : handOf(main, playerID).cards) ...
//
// Whoever shows a card shares it with the hand, so it can still be shown leaving when the hand has lost it.
#pragma once

#include <optional>

#include "data/records/skill_restriction_type.h"
#include "data/records/skill_script.h"
#include "match/core/player_hand.h"

class ingame_main;
struct CHARACTER_SKILL_INFO;
struct ITEM_SKILLCARD;
struct P_GC_SKILL_STATE;
struct USER_ITEM_CHARACTER;
struct USER_ITEM_SKILL;

struct HeldCard {
  enum class Kind { hand, character, support };

  int32_t skillId = -1, enchantAbilityId = -1;
  int64_t termTimeLimit = -1;
  UIMessageSkillCardParameter parameter = {};
  int32_t startTurnEnhance = -1;  // the rounds that were left when it began to grow; -1: it does not grow
  Kind kind = Kind::hand;

  // --- as the server last told, with the parameter's two restrictions
  int32_t useRestriction = SKILL_USE_RESTRICTIONS_TYPE::SUT_MY_TURN;
  int32_t useRestrictionTransformIgnoreSpecialState = SKILL_USE_RESTRICTIONS_TYPE::SUT_MY_TURN;
  int32_t useRestrictSkillCardRemainTurnByImprint = 0;
  bool isRecommend = false;

  const ITEM_SKILLCARD* row() const;  // none for an id that no table knows
  int32_t type() const;               // a SKILL_TYPE; -1 without a row
  bool IsActiveTransform() const;
  bool IsReinforceTransform() const;
  bool IsHologram() const;
  std::vector<SKILL_SCRIPT> CurrentScriptListSkill() const;
  int32_t TurnEnhance(const ingame_main& main) const;  // how far it has grown, from 1; -1: it does not grow
  int32_t GetResult(const ingame_main& main) const;    // the restriction that counts at this moment
};

struct Hand {
  static constexpr size_t size = 3;  // who has one more must discard

  std::vector<std::shared_ptr<HeldCard>> cards;  // oldest first; the server names them by their places
  std::shared_ptr<HeldCard> charSkill, supportSkill;
  // Named by the advice service; then the server's own advice is mute.
  mutable std::optional<int32_t> recommendSkill;
  bool isCharmInUse = false;  // a charm takes the place of this turn's card

  // The live values in the descriptions.
  void UpdateSkillTargetValue(const ingame_main& main, int32_t skillType, int64_t targetPlayerId,
                              int32_t targetValue) const;
};
Hand& handOf(ingame_main& main, int64_t playerID);
const Hand& handOf(const ingame_main& main, int64_t playerID);

// What the server last said about the items that a map hands out. It comes with the states of the cards; the
// map's theme reads the list.
struct MapItemRestrictions {
  int32_t restriction = SKILL_USE_RESTRICTIONS_TYPE::SUT_ENABLE_USE;
  std::array<int32_t, 4> list{};
};

// A moment: something has changed that the descriptions of the cards may quote.
struct CardValuesChanged {};

UIMessageSkillCardParameter defaultParameterOf(int32_t skillId);
// The player's own copy: the first equipped one with that id.
const USER_ITEM_SKILL* equippedCard(const Player& player, int32_t skillId);
const CHARACTER_SKILL_INFO* characterSkillOf(const USER_ITEM_CHARACTER& character);
const CHARACTER_SKILL_INFO* characterSkillOf(const Player& player);  // none while it may not be used
// The card as it comes into this player's hand.
HeldCard heldCardOf(const ingame_main& main, int64_t playerID, const TakenSkillCard& card);
// Puts a card into play. It begins to grow now, unless it says when it has begun.
std::shared_ptr<HeldCard> bringIntoPlay(const ingame_main& main, HeldCard card);

void dealOpeningHands(ingame_main& main);  // a resumed match gets only the skills beside the hand
// Puts the character's skill beside the hand, or nothing while it may not be used. Again after a change of
// characters.
void takeCharacterSkill(ingame_main& main, const Player& player);
void applySkillState(ingame_main& main, const P_GC_SKILL_STATE& p);
void applySupportSkillState(ingame_main& main, const P_GC_SKILL_STATE& p);
// What a card does in this match, as it stands or transformed.
std::vector<SKILL_SCRIPT> scriptInMatch(int32_t skillId, bool isTransformed);
// What a card with a "chargeshot" step has gathered: the tolls of the cities that its player came to last, as
// many as the step says. None without such a step.
std::optional<int64_t> gatheredTolls(const ingame_main& main, const Player& player,
                                     const std::vector<SKILL_SCRIPT>& script);
void aimVeteranPredators(const ingame_main& main, const Player& me);

// Each changes the hand and its count, and is done when that has been shown. A place that a hand at this
// device does not have throws std::out_of_range before anything is changed.
engine::Pending takeCard(ingame_main& main, Player& player, const TakenSkillCard& card, bool isInfinitySkill,
                         bool isSelected);
engine::Pending removeCard(ingame_main& main, Player& player, int32_t place);
engine::Pending returnCards(ingame_main& main, Player& player, const std::vector<int32_t>& places);
