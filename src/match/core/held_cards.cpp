/*
 * Keeps the hands of the players on this device: the cards of the deck, the character's card and,
 * in raids, a lent one. Cards are made by bringIntoPlay, whether they are dealt at the opening,
 * belong to the character or are taken later. The server's messages then write their states, which
 * GetResult weighs against turn and phase to tell if a card can be used now. Taking, removing and
 * returning cards change the hand here first and then the Player, and both go by the same places,
 * so their order must agree.
 */
#include "match/core/held_cards.h"

#include "app/game_global.h"
#include "app/guild_support_items.h"
#include "app/match_entry.h"
#include "data/records/rows_character.h"
#include "data/records/rows_map.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/records/skill_type.h"
#include "data/tables/data_manager.h"
#include "data/tables/skill_scripts.h"
#include "items/owned/book_rules.h"
#include "match/core/ingame_main.h"
#include "match/core/players_on.h"
#include "match/core/room_rules.h"
#include "match/core/turn_dice.h"
#include "net/messages/match_cards.h"
#include "text/string_manager.h"

using Restriction = SKILL_USE_RESTRICTIONS_TYPE;
using Phase = ingame_main::TURN_PHASE;

namespace {

// Mutable because the const handOf inserts too. A map also keeps references to other hands valid
// when one is added.
struct Hands {
  mutable std::map<int64_t, Hand> byPlayer;  // an empty hand is put there at the first look
};

int64_t roomStartTime() { return global().RoomInfo.roomStartTime; }

bool growsByTurns(int32_t skillId) { return tables()._dicSkillTurnEnhance.find(skillId) != nullptr; }

std::shared_ptr<HeldCard> bringIntoPlay(const ingame_main& main, const USER_ITEM_SKILL& owned,
                                        HeldCard::Kind kind) {
  return bringIntoPlay(main, HeldCard{.skillId = owned.iteminfo_skill_ID,
                                      .enchantAbilityId = owned.enchantAbilityID,
                                      .termTimeLimit = owned.limittime,
                                      .parameter = defaultParameterOf(owned.iteminfo_skill_ID),
                                      .kind = kind});
}

struct SkillState {
  int32_t transformIgnoreSpecialState, transform, use, reinforce, remainTurnByImprint;
  bool isRecommend = false;
};

void SetSkillState(HeldCard& card, const Hand& hand, const SkillState& state) {
  card.useRestrictionTransformIgnoreSpecialState = state.transformIgnoreSpecialState;
  card.parameter.useRestrictionTransform = state.transform;
  card.parameter.reinforceRestrictionTransform = state.reinforce;
  card.useRestriction = state.use;
  card.useRestrictSkillCardRemainTurnByImprint = state.remainTurnByImprint;
  // Once the hand names a skill to recommend, the state's own recommendation no longer counts for
  // any of its cards.
  card.isRecommend = hand.recommendSkill ? hand.recommendSkill == card.skillId : state.isRecommend;
}

void UpdateTargetValue(const ingame_main& main, const HeldCard& card, int64_t targetPlayerId, int32_t value) {
  const Player* target = main.GetPlayer(targetPlayerId);
  // The info lies behind a pointer, so even a const card can be aimed; the pointer must not be
  // null.
  UIMessageSkillCardParameter::DynamicInfo& live = *card.parameter.dynamicInfo;
  live.targetPlayerId = targetPlayerId;
  live.targetPlayerNickName = target ? target->NickName() : "";
  live.targetValue = value;
}

// The shorter way between two blocks. From the ring no way leads onto a branch, only back from it.
std::optional<int32_t> distanceBetween(const ingame_main& main, int32_t one, int32_t other) {
  // Measures in both orders, each forward and backward, and leaves out negative results, which
  // mean that there is no way. So 17, 7, -1 and -1 give 7, and four negatives give nothing.
  std::optional<int32_t> shortest;
  for (const auto& [from, to] : {std::pair(one, other), std::pair(other, one)})
    for (const bool isForward : {true, false})
      if (const int32_t steps = main.GetBlockDist(from, to, isForward); steps >= 0)
        shortest = std::min(shortest.value_or(steps), steps);
  return shortest;
}

// Called before a hand is changed, so a bad place throws while the hand is still whole.
void expectPlace(const Hand& hand, int32_t place) {
  if (place < 0 || place >= std::ssize(hand.cards))
    throw std::out_of_range("the hand has no card at " + std::to_string(place));
}

}  // namespace

// --- a card

const ITEM_SKILLCARD* HeldCard::row() const { return tables()._itemSkillCardMap.find(skillId); }

int32_t HeldCard::type() const { return row() ? row()->type : -1; }

// Either of two states is enough: the usual one for the transformed card, or the one that ignores
// special states.
bool HeldCard::IsActiveTransform() const {
  return parameter.useRestrictionTransform == Restriction::SUT_ENABLE_USE ||
         useRestrictionTransformIgnoreSpecialState == Restriction::SUT_ENABLE_USE;
}

// Beyond the server's state, the skill needs a transform row whose list of reinforce restrictions
// is not empty.
bool HeldCard::IsReinforceTransform() const {
  const SKILL_TRANSFORM* transform = tables().GetSkillTransform(skillId);
  return transform && !transform->reinforceRestrictionListTransform->empty() &&
         parameter.reinforceRestrictionTransform == Restriction::SUT_ENABLE_USE;
}

// Asks for the time the room started, not the present, so the answer does not turn with the clock
// during a match.
bool HeldCard::IsHologram() const { return tables().GetSkillHologram(skillId, roomStartTime()); }

std::vector<SKILL_SCRIPT> HeldCard::CurrentScriptListSkill() const {
  return scriptInMatch(skillId, IsActiveTransform());
}

int32_t HeldCard::TurnEnhance(const ingame_main& main) const {
  if (startTurnEnhance == -1) return -1;
  // Rounds count down, so the round in which growth starts is already 1: started at 20 with 17
  // left gives 20 - 17 + 1 = 4.
  const auto count = static_cast<int32_t>(int64_t{startTurnEnhance} - main.RoundsLeft() + 1);
  if (type() == SKILL_TYPE::ST_MOTHER_NATURE_POWER)
    return std::min(count, StringManager::GetMaxStealCityCount(CurrentScriptListSkill()));
  const SKILL_TURN_ENHANCE* cap = tables()._dicSkillTurnEnhance.find(skillId);
  // A negative maximum means no cap, and that goes for the transformed card as well, whose own cap
  // is read only after this check.
  if (!cap || cap->maxEnhanceCount < 0) return count;
  return std::min(count, IsActiveTransform() ? cap->transformMaxEnhanceCount : cap->maxEnhanceCount);
}

// Gives the first reason that applies: not the player's turn, then too late in it, then the state
// the server told for the plain or the transformed card.
int32_t HeldCard::GetResult(const ingame_main& main) const {
  if (!isOwnTurnOpen(main)) return Restriction::SUT_MY_TURN;
  const int32_t phase = main.CurTurnPhase;
  // A card of the hand needs exactly the phase before skills and no charm in use. The other kinds
  // stay usable until the dice phase.
  const bool isTooLate =
      kind == Kind::hand ? phase != Phase::BEFORE_SKILL_PHASE || handOf(main, main.ViewerID()).isCharmInUse
                         : phase == Phase::DICE_PHASE;
  if (isTooLate) return Restriction::SUT_ALEADY_USE_SKILL;
  return IsActiveTransform() ? parameter.useRestrictionTransform : useRestriction;
}

UIMessageSkillCardParameter defaultParameterOf(int32_t skillId) {
  const ITEM_SKILLCARD* row = tables()._itemSkillCardMap.find(skillId);
  if (!row) return {};
  return {.reinforceLevel = util::GetDefaultSkillReinforceLevel(*row, roomStartTime())};
}

// The result points into the player's own equipment, so it must not be kept beyond a change of
// that list; null when the skill is not equipped.
const USER_ITEM_SKILL* equippedCard(const Player& player, int32_t skillId) {
  const auto& equipped = player.EquipInfo().skillList.skillList;
  const auto found = std::ranges::find(equipped, skillId, &USER_ITEM_SKILL::iteminfo_skill_ID);
  return found == equipped.end() ? nullptr : &*found;
}

// A hidden card of 1 or more decides the skill by its own id; below that, the character's id and
// grade do.
const CHARACTER_SKILL_INFO* characterSkillOf(const USER_ITEM_CHARACTER& character) {
  return character.hidden_card < 1
             ? tables().GetCharacterSkillInfo(character.iteminfo_char_ID, character.grade)
             : tables().GetCharacterSkillInfoBySkillId(character.hidden_card);
}

const CHARACTER_SKILL_INFO* characterSkillOf(const Player& player) {
  const USER_EQUIP_INFO& equip = player.EquipInfo();
  // Without enableHiddenCard the player has no character skill at all, not even the one that
  // follows from the grade.
  return equip.enableHiddenCard ? characterSkillOf(equip.character) : nullptr;
}

HeldCard heldCardOf(const ingame_main& main, int64_t playerID, const TakenSkillCard& card) {
  return {card.skillId, card.enchantAbilityId, main.GetTermTimeLimit(playerID, card.skillId), card.parameter};
}

// A card that grows and has no start yet begins now: with 12 rounds left it gets 12, which
// TurnEnhance counts as 1. A start of 1 or more is kept, so growth can be carried over from an
// earlier card.
std::shared_ptr<HeldCard> bringIntoPlay(const ingame_main& main, HeldCard card) {
  // The server may also send 0 for a card that does not grow.
  if (card.startTurnEnhance < 1) card.startTurnEnhance = growsByTurns(card.skillId) ? main.RoundsLeft() : -1;
  // The rules server on this device tells no states.
  if (!main.server().isOnline()) card.useRestriction = Restriction::SUT_ENABLE_USE;
  return std::make_shared<HeldCard>(std::move(card));
}

// --- a hand

Hand& handOf(ingame_main& main, int64_t playerID) { return main.state<Hands>().byPlayer[playerID]; }
// Looking at a player without a hand creates an empty one, so the reference is valid for any id.
const Hand& handOf(const ingame_main& main, int64_t playerID) {
  return main.state<Hands>().byPlayer[playerID];
}

void Hand::UpdateSkillTargetValue(const ingame_main& main, int32_t skillType, int64_t targetPlayerId,
                                  int32_t targetValue) const {
  for (const auto& card : cards)
    if (card->type() == skillType) UpdateTargetValue(main, *card, targetPlayerId, targetValue);
}

void dealOpeningHands(ingame_main& main) {
  for (const auto& player : main._players) {
    if (!main.IsLocalPlayer(player->PlayerID())) continue;
    Hand& hand = handOf(main, player->PlayerID());
    // A continued match gets no cards of the deck here, only the character's and the lent one. The
    // places are cut off before empty ones are skipped, so an empty place still uses up one of
    // them.
    if (!matchEntry().isContinueGame)
      for (const USER_ITEM_SKILL& owned :
           player->EquipInfo().skillList.skillList | std::views::take(Hand::size))
        if (owned.iteminfo_skill_ID != -1)
          hand.cards.push_back(bringIntoPlay(main, owned, HeldCard::Kind::hand));
    takeCharacterSkill(main, *player);
    if (IsRaidMatch() && player->SupportSkill().IsVaild())
      hand.supportSkill = bringIntoPlay(main, player->SupportSkill().skill, HeldCard::Kind::support);
  }
}

void takeCharacterSkill(ingame_main& main, const Player& player) {
  const CHARACTER_SKILL_INFO* skill = characterSkillOf(player);
  std::shared_ptr<HeldCard>& held = handOf(main, player.PlayerID()).charSkill;
  // A character without a skill also gives up the card that was held before.
  if (!skill) return held.reset();
  // A change of skill keeps the start of growth if the new skill grows as well. If the old one did
  // not grow, its -1 makes bringIntoPlay start afresh.
  const bool hasGrown = held && growsByTurns(skill->skillID);
  held = bringIntoPlay(main, HeldCard{.skillId = skill->skillID,
                                      .parameter = defaultParameterOf(skill->skillID),
                                      .startTurnEnhance = hasGrown ? held->startTurnEnhance : -1,
                                      .kind = HeldCard::Kind::character});
}

void applySkillState(ingame_main& main, const P_GC_SKILL_STATE& p) {
  constexpr int32_t worthRecommending = 50;
  const auto stateAt = [&](size_t i) {
    // The last line leaves the character's card out of recommending by probability, since its
    // index is Hand::size. For the others 50 is enough and 49 is not.
    return SkillState{p.useRestrictionTransformIgnoreSpecialState[i],
                      p.useRestrictionTransform[i],
                      p.useRestriction[i],
                      p.reinforceRestrictionTransform[i],
                      p.useRestrictSkillCardRemainTurnByImprint[i],
                      i < Hand::size && p.useProbability[i] >= worthRecommending};
  };
  const Hand& hand = handOf(main, p.playerID);
  // States go to the cards by their place, and cards beyond Hand::size get none. The place right
  // after the hand's belongs to the character's card.
  for (size_t i = 0; i < std::min(hand.cards.size(), Hand::size); ++i)
    SetSkillState(*hand.cards[i], hand, stateAt(i));
  if (hand.charSkill) SetSkillState(*hand.charSkill, hand, stateAt(Hand::size));
}

// A raid's map has no items, so their list carries the lent card's state.
void applySupportSkillState(ingame_main& main, const P_GC_SKILL_STATE& p) {
  constexpr int32_t notTransformed = 134;
  // The list's order is not that of SkillState: entry 3 is the reinforce restriction and entry 2
  // the remaining turns, so the last two are swapped. It has no entry for the first field, which
  // gets the constant.
  const Hand& hand = handOf(main, p.playerID);
  const auto& list = p.useGameMapItemRestrictionList;
  if (hand.supportSkill)
    SetSkillState(*hand.supportSkill, hand, {notTransformed, list[0], list[1], list[3], list[2]});
}

namespace {

// Reads the script that is valid now, so a transformed card may aim differently from its plain
// form. The word is looked for in the third argument of a selecting step.
bool wantsFurthest(const HeldCard& card) {
  return std::ranges::any_of(card.CurrentScriptListSkill(), [](const SKILL_SCRIPT& step) {
    return (step.name == "select" || step.name == "sel") && step.args.size() > 2 &&
           step.args[2] == "furthest";
  });
}

// Aims the card at the opponent who is furthest away, or else at the nearest.
void aimAtOpponent(const ingame_main& main, const Player& me, const HeldCard& card, bool isFurthest) {
  // Each start value loses to any real distance, so the first opponent who can be reached is
  // taken.
  int32_t best = isFurthest ? INT32_MIN : INT32_MAX;
  int64_t target = -1;
  for (const auto& other : opponentsOf(main, me.PlayerID())) {
    const auto distance = distanceBetween(main, other->CurrentBlockId(), me.CurrentBlockId());
    // Opponents without a way are passed over, and of equal distances the first stays: 5, 8, 8
    // aims at the second when the furthest is wanted.
    if (distance && (isFurthest ? *distance > best : *distance < best)) {
      best = *distance;
      target = other->PlayerID();
    }
  }
  UpdateTargetValue(main, card, target, best);
}

}  // namespace

// Only cards that are also in the player's equipment are aimed; one of this type taken during the
// match is left alone unless its skill is equipped.
void aimVeteranPredators(const ingame_main& main, const Player& me) {
  for (const auto& card : handOf(main, me.PlayerID()).cards)
    if (card->type() == SKILL_TYPE::ST_VETERAN_PREDATOR && equippedCard(me, card->skillId))
      aimAtOpponent(main, me, *card, wantsFurthest(*card));
}

std::vector<SKILL_SCRIPT> scriptInMatch(int32_t skillId, bool isTransformed) {
  const HeldCard card{.skillId = skillId};
  // A transformed card whose skill has no transform row falls through to the plain script. Both
  // forms have a variant for holograms.
  if (const SKILL_TRANSFORM* transform = isTransformed ? tables().GetSkillTransform(skillId) : nullptr)
    return card.IsHologram() ? *transform->scriptListHologram : *transform->scriptListTransform;
  if (!card.row()) return {};
  return card.IsHologram() ? *card.row()->scriptListWhenHologram : *card.row()->scriptListWhenUseSkill;
}

// Nothing means that the script has no such step or the step no argument; 0 means that it has one
// but no tolls came together.
std::optional<int64_t> gatheredTolls(const ingame_main& main, const Player& player,
                                     const std::vector<SKILL_SCRIPT>& script) {
  const auto step = std::ranges::find(script, "chargeshot", &SKILL_SCRIPT::name);
  if (step == script.end() || step->args.empty()) return {};
  // An unreadable or negative number becomes 0, since take must not get a negative count.
  const int64_t count = std::max<int64_t>(data::integer(step->args[0]).value_or(0), 0);
  int64_t sum = 0;
  // Takes from the front of the list: with a count of 3 and five cities, the first three are
  // summed at their present toll. A block that is not found adds nothing but still uses up one of
  // the three.
  for (const int32_t blockId : player.PlayInfo()._recentArriveCitys | std::views::take(count))
    if (const BoardBlock* city = main.GetBlock(blockId)) sum += main.GetBlockCurrentToll(city);
  return sum;
}

// A local player's hand has the card at once, at its end, while the returned Pending belongs to
// the Player's own part.
engine::Pending takeCard(ingame_main& main, Player& player, const TakenSkillCard& card, bool isInfinitySkill,
                         bool isSelected) {
  if (const int64_t id = player.PlayerID(); main.IsLocalPlayer(id))
    handOf(main, id).cards.push_back(bringIntoPlay(main, heldCardOf(main, id, card)));
  return player.TakeSkillCard(card, isInfinitySkill, isSelected);
}

engine::Pending removeCard(ingame_main& main, Player& player, int32_t place) {
  if (main.IsLocalPlayer(player.PlayerID())) {
    Hand& hand = handOf(main, player.PlayerID());
    // Throws before the hand or the Player has changed, so the two cannot drift apart over a bad
    // place.
    expectPlace(hand, place);
    hand.cards.erase(hand.cards.begin() + place);
  }
  return player.RemoveSkillCard(place);
}

engine::Pending returnCards(ingame_main& main, Player& player, const std::vector<int32_t>& places) {
  if (main.IsLocalPlayer(player.PlayerID())) {
    Hand& hand = handOf(main, player.PlayerID());
    // All places are checked first, so one bad place leaves every card where it is.
    for (const int32_t place : places) expectPlace(hand, place);
    // The places are those before the return, so cards are only emptied here and closed up
    // afterwards. Returning 0 and 2 of A, B, C leaves B; erasing one by one would shift C to 1
    // before its turn. A place named twice does no harm.
    for (const int32_t place : places) hand.cards[place].reset();
    std::erase(hand.cards, nullptr);
  }
  return player.ReturnSkillCard(places);
}
