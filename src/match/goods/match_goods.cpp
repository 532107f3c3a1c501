/*
 * Takes the server's messages about equipment, writes the new counts, slots and rates into the
 * Player, and raises moments for whoever shows them. The look-ups at the top serve handlers and
 * views alike and cover the goods lent in a raid, which have slot -1. The longest path is that of
 * goods that run: it waits for running directions and for a popup, leaves early for transcendence
 * and failure, and then branches on the goods' type, a defence and the alert type. On each branch
 * the count must be written just once, which is why some helpers write it themselves and defend()
 * is told whether it has been done.
 */
#include "match/goods/match_goods.h"

#include "app/guild_support_items.h"
#include "core/mlog.h"
#include "data/records/match_player.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/match_rules.h"
#include "match/core/room_rules.h"
#include "net/messages/match_abilities.h"
#include "text/format.h"

using engine::Routine;
using enum GOODS_ALERT_TYPE::Type;

namespace {

bool isLent(const Player& player, int32_t goodsId) {
  // An id of 0 or less is refused first, so an empty lent record cannot match a message without
  // goods.
  return IsRaidMatch() && goodsId > 0 && player.SupportGoods().goods.iteminfo_ID == goodsId;
}

}  // namespace

WornGoods wornInSlot(const Player& player, int32_t slot) {
  if (!isGoodsSlot(slot)) return {};
  const USER_ITEM_GOODS& record = player.EquipInfo().goodsList.goodsList[slot];
  // An empty slot gives slot -1 and not the number asked for. The record points into the player's
  // own list, so it follows later changes there.
  return record.iteminfo_ID > 0 ? WornGoods{&record, slot} : WornGoods{};
}

// Worn goods go before lent ones, and the lowest slot wins if the same id is worn twice.
WornGoods findWorn(const Player& player, int32_t goodsId) {
  for (int32_t slot = 0; slot < goodsSlots; ++slot)
    if (const WornGoods worn = wornInSlot(player, slot); worn && worn.record->iteminfo_ID == goodsId)
      return worn;
  return isLent(player, goodsId) ? WornGoods{&player.SupportGoods().goods} : WornGoods{};
}

// An empty WornGoods also has slot -1 and would yield the lent count, so test it before calling
// this.
int32_t activeCountOf(const Player& player, WornGoods goods) {
  return goods.slot < 0 ? player.SupportGoods().CurGoodsActiveCount()
                        : player.PlayInfo()._curGoodsActiveCount[goods.slot];
}

int32_t previousCountOf(const Player& player, WornGoods goods) {
  return goods.slot < 0 ? player.SupportGoods().PrevGoodsActiveCount()
                        : player.PlayInfo()._curGoodsActiveCount.GetPrveActiveCount(goods.slot);
}

// After slots 1 and 5 have changed places, position 1 gives 5 and position 5 gives 1.
int32_t ConvertGoodsSlot(const Player& player, int32_t position) {
  return isGoodsSlot(position) ? player.PlayInfo()._curGoodsSlots[position] : -1;
}

const ITEM_GOODS* goodsRow(int32_t goodsId) { return tables()._itemGoodsMap.find(goodsId); }

// The alert follows from the type of the goods, so two goods of one type are shown in the same
// way.
int32_t alertTypeOf(const ITEM_GOODS& goods) { return tables().GetGoodsIngameEffectId(goods.type); }

// --- the messages

namespace {

// For ids that come from the server: a missing row is logged, and the caller gives up on null.
// goodsRow() looks up the same row without logging.
const ITEM_GOODS* namedRow(int32_t goodsId) {
  const ITEM_GOODS* row = goodsRow(goodsId);
  if (!row) engine::logError(text::format("the server names goods that no table knows: {0}", goodsId));
  return row;
}

// The counts in a message are those of the player who acts; without one, those of its target.
Player& ownerOf(ingame_main& main, int64_t actingId, int64_t targetId) {
  Player* acting = main.GetPlayer(actingId);
  return acting ? *acting : main.ExpectPlayer(targetId);
}

// Goods without a limit keep their count below 0.
void updateCount(ingame_main& main, const P_GC_RUN_GOODS& p) {
  Player& owner = ownerOf(main, p.playerID, p.targetPlayerID);
  auto& counts = owner.PlayInfo()._curGoodsActiveCount;
  // Without a valid slot the message can only mean lent goods, and the id has to agree before
  // their count is touched.
  if (!isGoodsSlot(p.slotIdx)) {
    if (isLent(owner, p.goodsID)) owner.SupportGoods().SetCurGoodsActiveCount(p.remainCount);
  } else if (counts[p.slotIdx] >= 0) {
    // A count of 3 with a remainCount of 2 becomes 2; a count of -1 never gets here and stays -1
    // whatever the message says.
    counts.Set(p.slotIdx, p.remainCount);
    main.moment(GoodsChanged{});
  }
}

GoodsAlert alertOf(const P_GC_RUN_GOODS& p, const ITEM_GOODS& row, int32_t type) {
  // The values are given by position and must keep the order of the fields in GoodsAlert.
  // isMasteryProtection stays false unless the caller sets it.
  return {p.targetPlayerID, &row, type, p.transcendAbilityId, p.imprintId, p.imprintLevel, p.remainCount};
}

GoodsAlert withoutImprint(GoodsAlert alert) {
  alert.imprintId = alert.imprintLevel = 0;
  return alert;
}

// Writes the count itself, so a caller must not have done so already. The alert is not awaited,
// and the caller goes on while it plays.
void runGoods(ingame_main& main, const P_GC_RUN_GOODS& p, const ITEM_GOODS& row) {
  updateCount(main, p);
  main.moment(alertOf(p, row, alertTypeOf(row)));
}

// The message is copied because the handler that starts this routine has ended by the time the
// piece passes.
Routine runGoodsAfter(engine::Pending passed, ingame_main& main, P_GC_RUN_GOODS p, const ITEM_GOODS* row) {
  co_await passed;
  runGoods(main, p, *row);
}

// Puts off both the count and the alert until the piece passes the start block, without holding up
// the handler. If there is no such block, the goods run at once.
void runAtTheStart(ingame_main& main, const P_GC_RUN_GOODS& p, const ITEM_GOODS& row) {
  const BoardBlock* start = startBlockOf(main, p.playerID);
  if (!start) return runGoods(main, p, row);
  main.start(runGoodsAfter(main.whenPiecePasses(p.playerID, start->Id()), main, p, &row));
}

// isCounted says that the caller has already written the count, as it has for a charge. The order
// is the announcement, the blocked alert, the count and then the defender's alert.
Routine defend(ingame_main& main, P_GC_RUN_GOODS p, const ITEM_GOODS* row, bool isCounted) {
  const int64_t defender = p.activeDefeceGoodsPlayerId;
  // Without a known defender or a row for the defending goods, only the blocked side is shown.
  const ITEM_GOODS* defending = main.GetPlayer(defender) ? goodsRow(p.activeDefeceGoodsId) : nullptr;
  if (defending) co_await main.moment(GoodsDefend{defender, defending, p.imprintId, p.imprintLevel});
  // The one imprint in the message goes with the defence, so it is taken off the alert of the
  // goods that were blocked.
  GoodsAlert blocked = withoutImprint(alertOf(p, *row, DEFENCE_ATTACK));
  blocked.isMasteryProtection = p.isMasteryProtection;
  main.moment(blocked);
  if (!isCounted) updateCount(main, p);
  if (defending)
    co_await main.moment(GoodsAlert{defender, defending, DEFENCE_DEF, p.activeDefenceTranscendAbilityId,
                                    p.imprintId, p.imprintLevel});
}

// The value comes in hundredths: 1250 is written as 12.50. A playerID of -1 marks a run that
// failed.
void logRun(const P_GC_RUN_GOODS& p) {
  MLog::Log(text::format(
      p.playerID == -1
          ? "<color=#FFAAF3FF> [P_GC_RUN_GOODS] Fail GoodsId: {0} activeGoodsValue: {1}.{2}</color>"
          : "<color=#FFAAF3AA> [P_GC_RUN_GOODS] Success GoodsId: {0} activeGoodsValue: {1}.{2}</color>",
      p.goodsID, p.activeGoodsValue100 / 100, p.activeGoodsValue100 % 100));
}

void UpdateHaveRun(ingame_main& main, const P_GC_RUN_GOODS& p) {
  // The mark belongs to the target of the message, whereas updateCount() prefers the player who
  // acts.
  Player* target = main.GetPlayer(p.targetPlayerID);
  if (!target || !isGoodsSlot(p.slotIdx)) return;
  target->PlayInfo()._curGoodsHaveRun[p.slotIdx] = p.haveRun;
  main.moment(GoodsChanged{});
}

Routine tellTranscendence(ingame_main& main, P_GC_RUN_GOODS p) {
  const ITEM_GOODS* row = namedRow(p.goodsID);
  if (!row) co_return;
  const engine::Pending shown = main.moment(alertOf(p, *row, HIGHLIGHT));
  // The alert is already playing at this point. Only a delayed effect whose ability has a row
  // keeps the handler waiting for its end.
  if (p.isTranscendEffect == P_GC_RUN_GOODS::TranscendEffectType::Delay &&
      tables()._goodsTranscendAbilityMap.find(p.transcendAbilityId))
    co_await shown;
}

Routine Deferred_GC_RUN_GOODS(ingame_main& main, P_GC_RUN_GOODS p) {
  constexpr int32_t GT_NUMBER_ONE_TROPHY = 66, GT_ATTENDANCE_CHECK = 69;
  if (main._curDirectionPlayCount != 0) co_await main.whenOwnersSettled();
  co_await main.moment(GoodsAboutToRun{});
  // These messages only highlight an ability. They return before the log and leave the counts and
  // the haveRun marks alone.
  if (p.isTranscendEffect >= P_GC_RUN_GOODS::TranscendEffectType::Normal)
    co_return co_await tellTranscendence(main, p);
  logRun(p);
  if (p.playerID == -1) co_return;  // the goods have failed to work
  const ITEM_GOODS* row = namedRow(p.goodsID);
  if (!row) co_return;

  UpdateHaveRun(main, p);
  // Decided by the type of the goods before the alert type is looked at, so these two skip the
  // charge and defence branches below.
  if (row->type == GT_NUMBER_ONE_TROPHY || row->type == GT_ATTENDANCE_CHECK)
    co_return runAtTheStart(main, p, *row);
  const int32_t type = alertTypeOf(*row);
  const bool isDefended = p.activeDefeceGoodsId != -1 && p.activeDefeceGoodsPlayerId != -1;
  // A charge is counted and shown even when it is then defended against. The imprint is left out
  // in that case, because defend() announces it.
  if (type == CHARGE) {
    updateCount(main, p);
    const GoodsAlert charged = alertOf(p, *row, CHARGE);
    co_await main.moment(isDefended ? withoutImprint(charged) : charged);
  }
  if (isDefended) co_return co_await defend(main, p, row, type == CHARGE);
  // runGoods() writes the count, so this has to return before the line below writes it as well.
  if (type == DEFAULT) co_return runGoods(main, p, *row);
  if (type != CHARGE) updateCount(main, p);
  // An undefended charge has been shown by now and simply ends here. Types other than HIGHLIGHT
  // only have their count written, and a highlight with imprintDirection 1 raises no alert.
  if (type == HIGHLIGHT && p.imprintDirection != 1) co_await main.moment(alertOf(p, *row, HIGHLIGHT));
}
const MatchHandler run{Deferred_GC_RUN_GOODS};

Routine Deferred_GC_REFRESH_GOODS_INFO(ingame_main& main, P_GC_REFRESH_GOODS_INFO p) {
  if (!namedRow(p.goodsID)) co_return;
  Player& player = main.ExpectPlayer(p.playerID);
  // Unlike updateCount() this also overwrites a count below 0, since the message names the goods
  // in the slot anew.
  if (isGoodsSlot(p.slotIdx)) {
    player.EquipInfo().goodsList.goodsList[p.slotIdx].iteminfo_ID = p.goodsID;
    player.PlayInfo()._curGoodsActiveCount.Set(p.slotIdx, p.activeCount);
    main.moment(GoodsChanged{});
  } else if (IsRaidMatch()) {
    player.SupportGoods().goods.iteminfo_ID = p.goodsID;
    player.SupportGoods().SetCurGoodsActiveCount(p.activeCount);
  }
}
const MatchHandler refresh{Deferred_GC_REFRESH_GOODS_INFO};

Routine Deferred_GC_UPDATE_GOODS_COUNT(ingame_main& main, P_GC_UPDATE_GOODS_COUNT p) {
  if (!namedRow(p.goodsID) || p.slotIdx < 0) co_return;
  Player& owner = ownerOf(main, p.playerID, p.targetPlayerID);
  // A worn count below 0 is left alone, as is a slot past the last one. Both fall through to the
  // lent goods, which are changed only if the id agrees.
  if (auto& counts = owner.PlayInfo()._curGoodsActiveCount;
      isGoodsSlot(p.slotIdx) && counts[p.slotIdx] >= 0) {
    counts.Set(p.slotIdx, p.activeCount);
    main.moment(GoodsChanged{});
  } else if (isLent(owner, p.goodsID)) {
    owner.SupportGoods().SetCurGoodsActiveCount(p.activeCount);
  }
}
const MatchHandler count{Deferred_GC_UPDATE_GOODS_COUNT};

Routine Deferred_GC_UPDATE_GOODS_LIST_COUNT(ingame_main& main, P_GC_UPDATE_GOODS_LIST_COUNT p) {
  Player& target = main.ExpectPlayer(p.targetPlayerID);
  auto& counts = target.PlayInfo()._curGoodsActiveCount;
  GoodsRecounted told{{}, {p.playerID, p.targetPlayerID, p.causeSkillID}, p.directionType == 1};
  for (const USER_GOODS_LIST_UPDATE_COUNT_INFO& info : p.infos) {
    const bool isOwn = isGoodsSlot(info._slotIdx);
    // Goods without a limit, and goods that are neither in a slot nor lent, are left out of the
    // list altogether.
    if (isOwn ? counts[info._slotIdx] < 0 : !isLent(target, info._goodsID)) continue;
    // Read before the new count is written. If 2 stood there and the message says 2, the entry is
    // marked as unchanged, and the view shows no charge for it.
    const int32_t before = isOwn ? counts[info._slotIdx] : target.SupportGoods().CurGoodsActiveCount();
    if (isOwn)
      counts.Set(info._slotIdx, info._activeCount);
    else
      target.SupportGoods().SetCurGoodsActiveCount(info._activeCount);
    // An unknown id goes into the list with a null row, so whoever reads the list has to test for
    // it.
    told.goods.push_back({goodsRow(info._goodsID), info._isMasteryProtection, before == info._activeCount});
  }
  // Sent once, after the whole list has been written, so a refresh does not see half of the new
  // counts.
  main.moment(GoodsChanged{});
  co_await main.moment(told);
}
const MatchHandler listCount{Deferred_GC_UPDATE_GOODS_LIST_COUNT};

Routine Deferred_GC_UPDATE_PLAY_INFO_GOODS_RATE(ingame_main& main, P_GC_UPDATE_PLAY_INFO_GOODS_RATE p) {
  if (Player* player = main.GetPlayer(p.playerID)) player->PlayInfo()._goodsActiveRate = p.goodsActiveRate;
  co_await engine::nextFrame();
}
const MatchHandler rate{Deferred_GC_UPDATE_PLAY_INFO_GOODS_RATE};

Routine Deferred_GC_UPDATE_SEAL_GOODS(ingame_main& main, P_GC_UPDATE_SEAL_GOODS p) {
  if (Player* player = main.GetPlayer(p.playerID))
    player->PlayInfo()._curGoodsRemainTurnByImprint = p.sealGoodsList;
  co_return;
}
const MatchHandler seal{Deferred_GC_UPDATE_SEAL_GOODS};

Routine Deferred_GC_CHANGE_GOODS_SLOT(ingame_main& main, P_GC_CHANGE_GOODS_SLOT p) {
  if (main._curDirectionPlayCount != 0) co_await main.whenOwnersSettled();
  auto& order = main.ExpectPlayer(p.playerID).PlayInfo()._curGoodsSlots;
  if (!isGoodsSlot(p.fromGoodsSlotId) || !isGoodsSlot(p.toGoodsSlotId)) co_return;
  // If a slot is not found in the order, its own number serves as its position.
  int32_t from = p.fromGoodsSlotId, to = p.toGoodsSlotId;
  for (int32_t position = 0; position < goodsSlots; ++position) {
    // The loop compares with the ids in the message, because from and to change on the way. With
    // the order 0, 5, 2, 3, 4, 1, 6, 7 and a change of slots 5 and 2, it finds positions 1 and 2
    // and swaps those.
    if (order[position] == p.fromGoodsSlotId)
      from = position;
    else if (order[position] == p.toGoodsSlotId)
      to = position;
  }
  std::swap(order[from], order[to]);
  main.moment(GoodsChanged{});
}
const MatchHandler changeSlot{Deferred_GC_CHANGE_GOODS_SLOT};

Routine Deferred_GC_ADD_USER_GOODS_ACTIVE_RATE_DECREASE_INFO(
    ingame_main& main, P_GC_ADD_USER_GOODS_ACTIVE_RATE_DECREASE_INFO p) {
  if (Player* player = main.GetPlayer(p.targetPlayerId))
    player->PlayInfo().AddGoodsActiveRateDecrease(p.userGoodsActiveRateDecreaseInfo);
  co_return;
}
const MatchHandler rateDecrease{Deferred_GC_ADD_USER_GOODS_ACTIVE_RATE_DECREASE_INFO};

void CoRunAbility(Player& player, const MASTERY_ABILIY_UPDATE_LIST_INFO& info) {
  using enum Define::MASTERY_ABILITY_TYPE::Type;
  if (info.abilityType != MASTERY_ABILITY_GOODS_BOOSTING &&
      info.abilityType != MASTERY_ABILITY_GOODS_PROTECTION)
    return;
  USER_EQUIP_INFO& equip = player.EquipInfo();
  // The mastery and the goods must match in the same slot. Only the first such slot takes the new
  // value.
  for (int32_t slot = 0; slot < goodsSlots; ++slot)
    if (equip.masteryGoods[slot].masteryAbilityId == info.abilityType &&
        equip.goodsList.goodsList[slot].iteminfo_ID == info.itemId) {
      equip.masteryGoods[slot].masteryAbilityValue = info.activeValue;
      return;
    }
}

Routine Deferred_GC_INVOKE_MASTERY_ABILITY(ingame_main& main, P_GC_INVOKE_MASTERY_ABILITY p) {
  Player* player = main.GetPlayer(p.playerID);
  if (!player || p.masteryType != Define::MASTERY_TYPE::GOODS) co_return;
  for (const MASTERY_ABILIY_UPDATE_LIST_INFO& info : p.infos) CoRunAbility(*player, info);
}
const MatchHandler mastery{Deferred_GC_INVOKE_MASTERY_ABILITY};

}  // namespace
