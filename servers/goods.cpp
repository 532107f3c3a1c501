// Equipment: its slots, enchanting, smelting, transcending, selling and decomposing.
#include "data/records/define.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_mastery.h"
#include "data/records/rows_plain.h"
#include "data/tables/data_manager.h"
#include "net/messages/crafting.h"
#include "net/messages/equipment.h"
#include "net/messages/mastery.h"
#include "net/messages/owned_items.h"
#include "servers/odds.h"
#include "servers/owned_items.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum PACKET_ERROR_CODE::Type;
using ITEM = Define::ITEM_TYPE;
using Flag = Define::GOODS_EQUIP_FLAG;

constexpr int mainSlots = Define::MAX_EQUIP_GOODS_HALF, sixStars = 4,
              lastTranscendGrade = Define::MAX_TRANSCEND_GRADE;

std::vector<USER_ITEM_GOODS>& goodsOf(Player& player) { return player.state<Belongings>().goods; }
auto& slotsOf(Player& player) { return player.equip.goodsList.goodsList; }
const ITEM_GOODS& rowOf(const USER_ITEM_GOODS& goods) {
  return *tables()._itemGoodsMap.find(goods.iteminfo_ID);
}
int64_t mostExp(const USER_ITEM_GOODS& goods) { return highestExp(rowOf(goods)); }

// What the piece brings at its level.
const GOODS_LEVEL_INFO& worthOf(const USER_ITEM_GOODS& goods) {
  return tables()._goodsLevelInfo.find(rowOf(goods).levelIndex)[levelOf(goods) - 1];
}

USER_ITEM_GOODS* find(Player& player, int64_t seq) { return findOwned(goodsOf(player), seq); }

USER_ITEM_GOODS& give(Player& player, int32_t id) {
  return goodsOf(player).emplace_back(newGoods(player, id));
}

auto spare(Player& player, std::span<const int64_t> seqs, int64_t target = 0) {
  return spendable(player, goodsOf(player), seqs, target);
}

void useUp(Player& player, std::span<const int64_t> seqs) { removeOwned(goodsOf(player), seqs); }

int32_t anotherAbility(Player& player, const USER_ITEM_GOODS& goods) {
  const auto& listed = tables()._goodsTranscendAbilityProbMap.find(rowOf(goods).transcendProbID)->abilities;
  std::vector<int32_t> others;
  std::ranges::remove_copy(*listed, std::back_inserter(others), goods.transcend_ability);
  return player.chance.among(others);
}

USER_ITEM_OTHER giveFragments(Player& player, const USER_ITEM_GOODS& goods, int64_t count) {
  return grantFragments(player, Define::MASTERY_TYPE::GOODS, rowOf(goods).type, count);
}

// In the slots that are still empty.
void wearTheBest(Player& player) {
  for (USER_ITEM_GOODS& slot : slotsOf(player)) {
    if (slot.seq != 0) continue;
    std::vector<USER_ITEM_GOODS> fitting;
    std::ranges::copy_if(goodsOf(player), std::back_inserter(fitting), [&](const USER_ITEM_GOODS& piece) {
      const auto isWorn = [&](const USER_ITEM_GOODS& worn) {
        return worn.seq > 0 && rowOf(worn).type == rowOf(piece).type;
      };
      return isWearable(rowOf(piece)) && std::ranges::none_of(slotsOf(player), isWorn);
    });
    if (!fitting.empty())
      slot =
          std::ranges::max(fitting, {}, [](const auto& piece) { return std::pair(piece.grade, piece.exp); });
  }
}

// Closes the slots that can be bought, and gives the sample account something to try at each tab.
const OnNewAccount stocked{[](Player& player) {
  if (player.kind == AccountKind::other) return;
  for (size_t slot = mainSlots; slot < slotsOf(player).size(); ++slot) slotsOf(player)[slot].seq = -1;
  if (player.kind == AccountKind::returning) {
    // One piece is only on trial, for some matches. After that an offer sells it.
    constexpr int32_t goldBell = 16, offer = 100;
    USER_ITEM_GOODS& lent = give(player, goldBell);
    lent.trialtime = 3;
    lent.trial_IteminfoID = offer;
    *std::ranges::find(slotsOf(player), 0, &USER_ITEM_GOODS::seq) = lent;
    wearTheBest(player);
  }
  if (player.kind != AccountKind::sample) return;
  struct Piece {
    int32_t id, count = 1, transcendGrade = 0, ability = 0;
  };
  constexpr Piece pieces[] = {{7},        {20},       {21},       {22, 4},    {24, 1, 5}, {23, 1, 6, 1},
                              {20000, 3}, {20001, 2}, {20002, 1}, {40000, 5}, {103}};
  for (const Piece& piece : pieces)
    for (int i = 0; i < piece.count && tables()._itemGoodsMap.contains(piece.id); ++i) {
      USER_ITEM_GOODS& goods = give(player, piece.id);
      goods.exp = mostExp(goods);
      goods.transcend_grade = piece.transcendGrade;
      goods.transcend_ability = piece.ability;
    }
  constexpr int32_t smeltTicket = 41;
  grant(player, ITEM::ITEM_TYPE_GOODS_TRANSCEND_CHANGE_TICKET, 1, 1);
  grant(player, ITEM::ITEM_TYPE_FREE_ENCHANT, 1, smeltTicket);
}};

// --- slots

const Answer equip{[](Player& player, const P_CG_EQUIP_USER_GOODS& request) {
  auto slots = slotsOf(player);
  P_GC_EQUIP_USER_ITEM_GOODS reply;
  for (size_t slot = 0; slot < slots.size(); ++slot) {
    const int64_t seq = request.userItemSeq[slot];
    const USER_ITEM_GOODS* goods = find(player, seq);
    if (seq > 0 && (!goods || slots[slot].seq < 0 || rowOf(*goods).equipFlag != Flag::EQUIP ||
                    std::ranges::count(request.userItemSeq, seq) > 1))
      return player.refuse(ERROR_EQUIP_ITEM);
    if (slots[slot].seq >= 0) slots[slot] = goods ? *goods : USER_ITEM_GOODS();
    reply.userItemSeq[slot] = slots[slot].seq;
  }
  slotsOf(player) = slots;
  player.send(reply);
}};

const Answer buySlot{[](Player& player, const P_CG_BUY_SLOT_GOODS&) {
  auto& slots = slotsOf(player);
  const auto closed =
      std::find_if(slots.begin() + mainSlots, slots.end(), [](auto& slot) { return slot.seq < 0; });
  P_GC_BUY_SLOT_GOODS reply;
  reply.openSlot = static_cast<int32_t>(closed - slots.begin());
  if (closed == slots.end() ||
      !pay(player, ITEM::ITEM_TYPE_CASH, setting(GLOBAL_DATA::BUY_SLOT_GOODS_1 + reply.openSlot - mainSlots)))
    return player.refuse(ERROR_BUY_SLOT_GOODS);
  *closed = {};
  reply.goodsList = player.equip.goodsList;
  reply.userWalletInfo = player.wallet;
  player.send(reply);
}};

// --- enchanting, smelting and putting a name on

const Answer enchant{[](Player& player, const P_CG_ENCHANT_GOODS& request) {
  const GOODS_DATA_INFO& rules = *tables()._goodsDataInfo;
  USER_ITEM_GOODS* goods = find(player, request.userItemSeq);
  const auto materials = spare(player, request.seq_list, request.userItemSeq);
  if (!goods || !materials || goods->exp >= mostExp(*goods)) return player.refuse(ERROR_ENCHANT_GOODS);
  int64_t exp = 0;
  for (const USER_ITEM_GOODS& material : *materials) exp += worthOf(material).enchantExp;
  const int64_t price = exp * rules.enchant_pricevalue * (100 - vipOf(player).discountEnchant_goods) / 100;
  if (!pay(player, rules.enchant_pricetype, price)) return player.refuse(ERROR_ENCHANT_GOODS);

  P_GC_ENCHANT_GOODS reply;
  if (const auto* drawn = player.chance.weighted(rules.enchantRate, &GOODS_ENCHANT_RATE::rate))
    reply.enchantType = static_cast<int32_t>(drawn - rules.enchantRate.data());
  exp += exp * rules.enchantRate[reply.enchantType].value / 100;
  goods->exp = std::min(goods->exp + exp, mostExp(*goods));
  refreshEquipped(player);
  reply.userItemInfo = *goods;
  useUp(player, request.seq_list);
  reply.seq_list = request.seq_list;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

std::vector<int32_t> ofTheNextGrade(const ITEM_GOODS& from) {
  std::vector<int32_t> ids;
  for (const ITEM_GOODS& row : tables()._itemGoodsMap)
    if (isWearable(row) && row.grade == std::min(from.grade + 1, sixStars) &&
        !tables()._itemGoodsTimeLimitMap.contains(row.itemInfoID))
      ids.push_back(row.itemInfoID);
  return ids;
}

// With a kit the result is certain. Without one it is a random piece of the next grade, for money or a free
// ticket.
const Answer smelt{[](Player& player, const P_CG_SMELT_GOODS& request) {
  const std::array used{request.userItemSeq, request.userItemSeq_fixed};
  const auto given = spare(player, used);
  if (!given || request.userItemSeq <= 0 || given->front().exp < mostExp(given->front()))
    return player.refuse(ERROR_SMELT_GOODS);
  const USER_ITEM_GOODS& old = given->front();
  const ITEM_GOODS& row = rowOf(old);
  const ITEM_GOODS* kit = given->size() > 1 ? &rowOf(given->back()) : nullptr;
  P_GC_SMELT_GOODS reply;
  if (kit) {
    if (!row.IsFixedSmeltKit(*kit)) return player.refuse(ERROR_SMELT_GOODS);
  } else if (request.enchantType != 0) {
    if (!pay(player, ITEM::ITEM_TYPE_FREE_ENCHANT, 1, request.ticketID))
      return player.refuse(ERROR_USE_FREE_TICKET_ENCHANT);
    reply.userItemTicketInfo = countedItem(player, ITEM::ITEM_TYPE_FREE_ENCHANT, request.ticketID);
  } else if (!pay(player, row.smelt_ItemType, row.smelt_ItemValue)) {
    return player.refuse(ERROR_SMELT_GOODS);
  }
  useUp(player, used);
  USER_ITEM_GOODS& made =
      give(player, kit ? kit->fixedSmeltResultID : player.chance.among(ofTheNextGrade(row)));
  if (kit) {
    made.transcend_grade = old.transcend_grade;
    made.transcend_ability = old.transcend_ability;
    made.nameTagID = old.nameTagID;
  }
  reply.smeltGoodsSeq = request.userItemSeq;
  reply.smeltGoodsSeq_fixed = request.userItemSeq_fixed;
  reply.userItemInfo = made;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer putName{[](Player& player, const P_CG_USE_MAKE_GOODS_RANKER_EDITION& request) {
  USER_ITEM_GOODS* goods = find(player, request.goodsSeq);
  const auto kit = spare(player, {&request.consumeItemSeq, 1}, request.goodsSeq);
  if (!goods || goods->nameTagID > 0 || !kit || rowOf(kit->front()).equipFlag != Flag::EDITION_NAME_KIT)
    return player.refuse(ERROR_USE_MAKE_GOODS_RANKER_EDITION);
  goods->nameTagID = 1;
  refreshEquipped(player);
  P_GC_USE_MAKE_GOODS_RANKER_EDITION reply;
  reply.goods = *goods;
  reply.consumedItem = kit->front();
  useUp(player, {&request.consumeItemSeq, 1});
  player.send(reply);
}};

// --- transcending

// What the materials add to the chance. Some pieces have a rate of their own, all others that of their grade.
int64_t rateOf(const std::vector<USER_ITEM_GOODS>& materials) {
  int64_t rate = 0;
  for (const USER_ITEM_GOODS& goods : materials)
    if (const auto* fixed = tables()._goodsTranscendFixConsumeMap.find(goods.iteminfo_ID))
      rate += fixed->request_rate;
    else if (const auto* byGrade = tables()._goodsTranscendConsumeMap.find(goods.grade))
      rate += byGrade->request_rate;
  return rate;
}

bool payForTranscending(Player& player, const GOODS_TRANSCEND& step, const P_CG_TRANSCEND_GOODS& request) {
  if (request.advanceEnchant)
    return pay(player, step.advance_enchant_item_type, step.advance_enchant_item_value);
  return request.useMembership ? payWithPoints(player, Define::MEMBERSHIP_BENEFITS_TYPE::GOODS_TRANSCEND)
                               : pay(player, step.normal_enchant_item_type, step.normal_enchant_item_value);
}

// In percent. What has begun counts whole, as the client shows it.
int64_t chanceOf(const GOODS_TRANSCEND& step, const std::vector<USER_ITEM_GOODS>& materials) {
  constexpr int64_t best = Define::MAX_TRANSCEND_ENCHANT_RATE;
  return std::min(best, (rateOf(materials) * 100 + step.request_rate - 1) / step.request_rate);
}

// A failure costs a grade, unless the player has paid for the advanced way.
const Answer transcend{[](Player& player, const P_CG_TRANSCEND_GOODS& request) {
  USER_ITEM_GOODS* goods = find(player, request.userItemSeq);
  const auto materials = spare(player, request.seq_list, request.userItemSeq);
  const GOODS_TRANSCEND* step =
      goods ? tables()._goodsTranscendMap.find(goods->transcend_grade + 1) : nullptr;
  const bool canTranscend = step && materials && goods->grade >= sixStars && goods->exp >= mostExp(*goods);
  if (!canTranscend || !payForTranscending(player, *step, request))
    return player.refuse(ERROR_TRANSCEND_GOODS);

  P_GC_TRANSCEND_GOODS reply;
  reply.beforeGrade = goods->transcend_grade;
  reply.advanceEnchant = request.advanceEnchant;
  // Materials beyond the best chance stay with the player.
  std::vector<USER_ITEM_GOODS> used;
  for (const USER_ITEM_GOODS& material : *materials)
    if (chanceOf(*step, used) < Define::MAX_TRANSCEND_ENCHANT_RATE) {
      reply.seq_list[used.size()] = material.seq;
      used.push_back(material);
    }
  reply.success = player.chance.between(0, 99) < chanceOf(*step, used);
  if (reply.success) {
    ++goods->transcend_grade;
    reply.userItemMasteryInfo =
        giveFragments(player, *goods, tables().GetMasteryGoodsTranscend(goods->transcend_grade));
  } else if (!request.advanceEnchant) {
    goods->transcend_grade = std::max(goods->transcend_grade - 1, 0);
  }
  if (goods->transcend_grade == lastTranscendGrade) goods->transcend_ability = anotherAbility(player, *goods);
  refreshEquipped(player);
  reply.userItemInfo = *goods;
  useUp(player, reply.seq_list);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer changeAbility{[](Player& player, const P_CG_TRANSCEND_ABILITY_CHANGE_GOODS& request) {
  const GOODS_TRANSCEND_CHANGE& price = *tables()._goodsTranscendChange;
  USER_ITEM_GOODS* goods = find(player, request.userItemSeq);
  if (!goods || goods->transcend_grade != lastTranscendGrade)
    return player.refuse(ERROR_TRANSCEND_CHANGE_ABILITY_GOODS);
  P_GC_TRANSCEND_ABILITY_CHANGE_GOODS reply;
  if (request.itemType == ITEM::ITEM_TYPE_GOODS_TRANSCEND_CHANGE_TICKET) {
    if (!pay(player, request.itemType, 1, request.itemInfoID))
      return player.refuse(ERROR_TRANSCEND_CHANGE_ABILITY_GOODS);
    reply.userItemOther = countedItem(player, request.itemType, request.itemInfoID);
  } else if (request.itemType != price.item_type || !pay(player, price.item_type, price.item_value)) {
    return player.refuse(ERROR_TRANSCEND_CHANGE_ABILITY_GOODS);
  }
  goods->transcend_ability = anotherAbility(player, *goods);
  refreshEquipped(player);
  reply.userItemInfo = *goods;
  reply.userItemMasteryInfo = giveFragments(player, *goods, 1);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const OnOdds odds{[](int32_t itemType, int32_t id, std::vector<Prize>& prizes) {
  if (itemType == ITEM::ITEM_TYPE_GOODS_TRANSCEND_CHANGE_TICKET) {
    const auto* group = tables()._goodsTranscendAbilityProbMap.find(id);
    if (group) prizes = equallyLikely(*group->abilities);
  } else if (itemType == ITEM::ITEM_TYPE_GOODS) {
    const auto* from =
        data::firstWhere(tables()._itemGoodsMap, [&](auto& row) { return row.smelt_probIndex == id; });
    if (from) prizes = equallyLikely(ofTheNextGrade(*from));
  }
}};

// --- selling and decomposing

const Answer sell{[](Player& player, const P_CG_RESELL_GOODS& request) {
  const auto sold = spare(player, request.userItemSeq);
  if (!sold) return player.refuse(ERROR_RESELL_GOODS);
  for (const USER_ITEM_GOODS& goods : *sold)
    grant(player, worthOf(goods).sellItemType, worthOf(goods).sellValue);
  useUp(player, request.userItemSeq);
  P_GC_RESELL_GOODS reply;
  reply.userItemSeq = request.userItemSeq;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer decompose{[](Player& player, const P_CG_MASTERY_FRAGMENT& request) {
  const MASTERY_INFO* mastery = tables().GetMasteryInfo(request.masteryID);
  const auto pieces = spare(player, request.itemSeqs);
  if (!mastery || !pieces) return player.refuse(ERROR_USER_MASTERY);
  P_GC_MASTERY_FRAGMENT reply;
  for (const USER_ITEM_GOODS& goods : *pieces) {
    const ITEM_GOODS& row = rowOf(goods);
    if (row.type != mastery->_itemType || row.grade < sixStars) return player.refuse(ERROR_USER_MASTERY);
    for (const MASTERY_GOODS_REWARD& reward : tables()._masteryGoodsRewardList)
      if (reward._editionMin <= row.edition && row.edition <= reward._editionMax)
        reply.resultCount += reward._rewardCount;
  }
  reply.masteryID = request.masteryID;
  reply.userItemOtherMasteryFragment = giveFragments(player, pieces->front(), reply.resultCount);
  useUp(player, request.itemSeqs);
  reply.itemSeqs = request.itemSeqs;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
