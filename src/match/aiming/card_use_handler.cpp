/*
 * Applies the server's answer to a used card, for the player of this device and for the others. A
 * refusal only puts the turn's phase back and is told as CardRefused. Otherwise the order is
 * fixed: CardAnnounced while nothing has changed, then the record, the history and the hand, then
 * CardUsed, and for an avoided card the way back to the deck. Each moment is awaited, so what
 * listens to it can hold the next step up.
 */
#include "data/records/match_player.h"
#include "data/records/rows_skillcard.h"
#include "data/records/skill_type.h"
#include "match/aiming/card_use.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/match_pots.h"
#include "match/history/used_history.h"

using Result = P_GC_USE_SKILLCARD::Result;

namespace {

// Gathers what the history keeps of this use. A card without a row in the tables still gets a
// record, but without the dynamic part.
UsedSkillInfo recordOf(const ingame_main& main, const Player& user, const P_GC_USE_SKILLCARD& p) {
  UsedSkillInfo record;
  record.triggerPlayerId = p.playerID;
  record.targetPlayerId = p.targetPlayerID;
  record.targetBlockId = p.targetBlockID;
  record.skillId = p.skillId;
  record.enchantAbilityId = p.enchantAbilityId;
  record.termTimeLimit = main.GetTermTimeLimit(p.playerID, p.skillId);
  record.isTransform = p.isUseTransform;
  record.currentTurnEnhance = p.currentTurnEnhance;
  record.currentReinforceLevel = p.currentReinforceLevel;
  record.useTransform = p.useTransform;

  const ITEM_SKILLCARD* const card = HeldCard{.skillId = p.skillId}.row();
  if (!card) return record;
  if (const auto* target = main.GetSkillDescriptionTarget(card->type, p.playerID)) {
    record.dynamicInfo.targetPlayerId = target->targetPlayerId;
    record.dynamicInfo.targetValue = target->value;
    if (const Player* named = main.GetPlayer(target->targetPlayerId))
      record.dynamicInfo.targetPlayerNickName = named->NickName();
  }
  // A card that gathers no tolls is recorded with 0.
  record.dynamicInfo.chargeShotValue =
      gatheredTolls(main, user, scriptInMatch(p.skillId, p.isUseTransform)).value_or(0);
  return record;
}

// The card is found by its place in the hand, whatever id the answer gives. The rules server on this device
// tells no place (-1): then it is the card in use.
bool takeFromHand(ingame_main& main, const P_GC_USE_SKILLCARD& p, const std::shared_ptr<HeldCard>& inUse) {
  auto& cards = handOf(main, p.playerID).cards;
  // A card that is not found gives the length of the hand, which the next check turns down like a
  // place past the end.
  const ptrdiff_t place = p.skillIndex == -1 ? std::ranges::find(cards, inUse) - cards.begin() : p.skillIndex;
  // A place that holds another card than the one in use is turned down too. With the card at place
  // 2 in use, an answer for place 0 is logged, and hand and count stay as they are.
  if (place < 0 || place >= std::ssize(cards) || (inUse && cards[place] != inUse)) {
    engine::logError("recv use skillcard Error skillid " + std::to_string(p.skillId));
    return false;
  }
  cards.erase(cards.begin() + place);
  return true;
}

void countOneLess(Player& user) { user.SetSkillCount(std::max(user.SkillCount() - 1, 0)); }

// Only a card with a place in the hand can go back; -1 has none.
bool goesBack(const P_GC_USE_SKILLCARD& p) { return p.result == Result::RC_AVOID && p.skillIndex != -1; }

// The two skills beside the hand are marked as used whatever the result. An own card leaves the
// hand on success alone, and is counted only if it was really taken out.
void spend(ingame_main& main, Player& user, const P_GC_USE_SKILLCARD& p,
           const std::shared_ptr<HeldCard>& inUse) {
  if (p.isCharSkill) {
    user.PlayInfo()._usedCharSkill = true;
  } else if (p.isSupportSkill) {
    user.PlayInfo()._usedSupportSkill = true;
  } else if (main.IsLocalPlayer(p.playerID)) {
    if (p.result == Result::RC_SUCCESS && takeFromHand(main, p, inUse)) countOneLess(user);
  } else if (!goesBack(p)) {  // returnCards() counts a card that goes back
    countOneLess(user);
  }
}

// For a skill beside the hand the phase stays, since using one has not changed it.
engine::Routine refuse(ingame_main& main, bool isOfHand) {
  // The dice may have been thrown before the refusal arrives: then the turn goes on from there.
  if (isOfHand && main.CurTurnPhase.get() != MatchTurn::TURN_PHASE::DICE_PHASE)
    main.CurTurnPhase = MatchTurn::TURN_PHASE::BEFORE_SKILL_PHASE;
  co_await main.moment(CardRefused{});
}

engine::Routine Deferred_GC_USE_SKILLCARD(ingame_main& main, P_GC_USE_SKILLCARD p) {
  Player& user = main.ExpectPlayer(p.playerID);
  const bool isOwn = main.IsLocalPlayer(p.playerID);
  // Taking the note away with the answer means that a second answer finds no card in use.
  const auto inUse = isOwn ? std::exchange(main.notes<CardInUse>().card, nullptr) : nullptr;
  if (p.result == Result::RC_ERROR) {
    // If a card is in use, its own kind decides, whatever flags the refusal carries.
    if (isOwn) co_await refuse(main, inUse ? inUse->kind == HeldCard::Kind::hand : isOfHand(p));
    co_return;
  }

  if (isOfHand(p)) main.CurTurnPhase = MatchTurn::TURN_PHASE::SKILL_PHASE;
  co_await main.moment(CardAnnounced{p});

  // Made before spend() and before the charged tax is cleared, so it tells the match as the card
  // met it.
  const UsedSkillInfo record = recordOf(main, user, p);
  main.notes<UsedHistory>().add(record);
  spend(main, user, p, inUse);
  if (HeldCard{.skillId = p.skillId}.type() == SKILL_TYPE::ST_TREASURE_SHIP_FOUND)
    main.state<MatchPots>().ChargedTax = 0;
  co_await main.moment(CardUsed{p, record});

  if (isOwn && p.result == Result::RC_AVOID) co_await main.moment(CardAvoided{p.skillIndex});
  // Holds for every player, unlike CardAvoided, which is told for this device's own card.
  if (goesBack(p)) co_await returnCards(main, user, std::vector<int32_t>(1, p.skillIndex));
}
const MatchHandler useSkillCard{Deferred_GC_USE_SKILLCARD};

}  // namespace
