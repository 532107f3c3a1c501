// What equipment and the gauge of the dice do in a hosted match.
#include "data/records/define.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_map.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_money.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "servers/match/hosted_match.h"

namespace servers {

// How strongly the pieces for this use work now, in percent. Each that does is shown to the players.
int32_t HostedMatch::runGoods(int64_t playerID, GoodsUse use) {
  Attendee& one = attendee(playerID);
  USER_PLAY_INFO& info = infoOf(playerID);
  const bool isForbidden = use == GoodsUse::lessToll && goesWithout(playerID, WAR_RESTRICT_TYPE::ANTI_SHIELD);
  bool isHindered = false;
  int32_t strength = 0;
  const auto run = [&](const USER_ITEM_GOODS& piece, int32_t slot, int32_t& uses) {
    const GoodsPower power = uses == 0 ? GoodsPower() : powerOf(piece, use);
    if (power.chance < 1 || luck_.between(1, 100) > power.chance) return;
    isHindered = isForbidden;
    if (isForbidden) return;
    strength += power.strength;
    if (uses > 0) --uses;
    P_GC_RUN_GOODS told;
    told.targetPlayerID = playerID;
    told.goodsID = piece.iteminfo_ID;
    told.slotIdx = slot;
    told.remainCount = uses;
    told.activeDefeceGoodsId = -1;
    told.activeDefeceGoodsPlayerId = -1;
    say(told, playerID);
    if (playerID != CurrentPlayerID()) tollRaisedBy_ = told.goodsID;
  };
  for (int32_t place = 0; place < Define::MAX_EQUIP_GOODS_HALF; ++place) {
    const int32_t slot = info._curGoodsSlots[place];
    int32_t& uses = info._curGoodsActiveCount._curGoodsActiveCount[slot];
    const bool couldRun = uses != 0;
    run(one.loadout.equip.goodsList.goodsList[slot], slot, uses);
    if (couldRun && uses == 0) letReserveStepIn(playerID, place);
  }
  run(one.lentPiece, -1, one.lentPieceUses);
  if (isHindered) tellRestriction(playerID, WAR_RESTRICT_TYPE::ANTI_SHIELD);
  return strength;
}

// For a piece that is used up.
void HostedMatch::letReserveStepIn(int64_t playerID, int32_t place) {
  USER_PLAY_INFO& info = infoOf(playerID);
  int32_t &worn = info._curGoodsSlots[place],
          &reserve = info._curGoodsSlots[place + Define::MAX_EQUIP_GOODS_HALF];
  if (info._curGoodsActiveCount._curGoodsActiveCount[reserve] == 0) return;
  P_GC_CHANGE_GOODS_SLOT change;
  change.fromGoodsSlotId = worn;
  change.toGoodsSlotId = reserve;
  std::swap(worn, reserve);
  say(change, playerID);
}

void HostedMatch::tellRestriction(int64_t playerID, int32_t restrictType) {
  P_GC_EFFECT_SCRIPT told;
  told._effectType = Define::EFFECT_SCRIPT_TYPE::EFFECT_WAR_RESTRICT;
  told.addValues[0] = restrictType;
  say(told, playerID);
}

int32_t HostedMatch::helpWith(Help help, int64_t playerID) {
  switch (help) {
    case Help::lessToll:
      return runGoods(playerID, GoodsUse::lessToll);
    case Help::moreCityToll:
      return runGoods(playerID, GoodsUse::cityToll) + attendee(playerID).loadout.moreCityToll;
    case Help::moreResortToll:
      return runGoods(playerID, GoodsUse::resortToll);
    case Help::moreColourToll:
      return runGoods(playerID, GoodsUse::colourToll);
    case Help::lessTax:
      return runGoods(playerID, GoodsUse::lessTax);
    case Help::lessBail:
      return runGoods(playerID, GoodsUse::lessBail);
    case Help::moreLoan:
      return runGoods(playerID, GoodsUse::moreLoan);
  }
  return 0;
}

void HostedMatch::payStartMoney() {
  for (const Attendee& one : attendees_) payPartOfStart(one.id, runGoods(one.id, GoodsUse::startMoney));
}

void HostedMatch::payPartOfStart(int64_t playerID, int32_t percent) {
  if (percent > 0) transfer(-1, playerID, room_.roomGameStart * percent / 100, -1);
}

void HostedMatch::hasWalked(int64_t playerID, int32_t startsPassed) {
  if (startsPassed > 0) payPartOfStart(playerID, runGoods(playerID, GoodsUse::startPay));
  for (const Seat& seat : seats()) {
    const bool isMet = !seat.info._isBankrup && !onOneSide(seat.id, playerID) &&
                       seat.info._currentBlockId == infoOf(playerID)._currentBlockId;
    const int64_t loot = isMet ? seat.info._playMoney * runGoods(playerID, GoodsUse::theft) / 100 : 0;
    if (loot > 0) transfer(seat.id, playerID, loot, -1);
  }
}

// Names the card or the piece by which the owner had raised the toll, if there was one.
void HostedMatch::tellCause(P_GC_BANKRUPT& bankrupt) const {
  const USER_PLAY_INFO& info = infoOf(bankrupt.playerID);
  if (info._isExit) return;
  if (const ITEM_GOODS* piece = tables()._itemGoodsMap.find(tollRaisedBy_)) {
    bankrupt.causeType = Define::START_GOODS_IDX_FOR_CAUSE + piece->type;
    bankrupt.causeID = piece->itemInfoID;
  }
  for (const BUFF_INFO& buff : Board().at(info._currentBlockId).Buffs())
    for (const UserItemRecord& use : cardUses_)
      if (const ITEM_SKILLCARD* card = tables()._itemSkillCardMap.find(use.skillCard->skillId);
          card && card->type == buff.causeType && use.triggerPlayerId == buff.triggerPlayerId) {
        bankrupt.causeType = card->type;
        bankrupt.causeID = card->id;
      }
}

// --- the dice

int32_t HostedMatch::diceControlOf(const Attendee& one) {
  const USER_ITEM_DICE& dice = one.loadout.equip.dice;
  const ITEM_DICE* row = tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
  if (!row) return 0;
  const auto [type, value] = tables().GetDiceAbility(row->abilityIndex, 0, dice.enchant_value);
  return type == Define::ABILITY_TYPE::ABILITY_DICE_CONTROL ? static_cast<int32_t>(value) : 0;
}

// Now and then the dice show what the gauge says, which goes from 0 to 100.
bool HostedMatch::throwDice(const Player& player, const P_CG_THROW_DICE& request) {
  if (waiting() != Waiting::roll || player.id != CurrentPlayerID()) return false;
  const bool isFree = diceNum1 == 0 && !request.isForce;
  const auto controlNow = [&] {  // the second dice always obey
    const Attendee& one = attendee(player.id);
    return one.secondDice.areTaken() ? 100 : diceControlOf(one) + runGoods(player.id, GoodsUse::diceControl);
  };
  const int32_t control = isFree ? controlNow() : 0;
  followsGauge_ = luck_.between(1, 100) <= control;
  if (followsGauge_) {
    constexpr int32_t faces = 6;
    const int32_t count = diceCount();
    const double part = std::clamp(double(request.gaugeValue), 0., 100.) / 100;
    const auto sum = static_cast<int32_t>(std::lround(count + part * count * (faces - 1)));
    diceNum1 = count == 1
                   ? sum
                   : static_cast<int32_t>(luck_.between(std::max(1, sum - faces), std::min(faces, sum - 1)));
    diceNum2 = sum - diceNum1;
  }
  const bool counts = decide(player.id, request);
  if (isFree) diceNum1 = diceNum2 = 0;
  followsGauge_ = false;
  return counts;
}

}  // namespace servers
