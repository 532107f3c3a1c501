// Imprints on equipment and cards: setting, raising, changing and retrieving them, and selling their
// materials.
#include "data/records/define.h"
#include "data/records/rows_imprint.h"
#include "data/tables/data_manager.h"
#include "net/messages/imprint.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/trade.h"

namespace servers {
namespace {

using ITEM = Define::ITEM_TYPE;
using ERROR = PACKET_ERROR_CODE;

struct Kind {
  int32_t type, material, assistance;  // an ImprintType, and the types of its items
  int32_t benefit;                     // of the membership
};
constexpr Kind goods{ImprintType::Goods, ITEM::ITEM_TYPE_GOODS_IMPRINT, ITEM::ITEM_TYPE_GOODS_IMPRINT_SUB,
                     Define::MEMBERSHIP_BENEFITS_TYPE::GOODS_IMPRINT};
constexpr Kind cards{ImprintType::SkillCard, ITEM::ITEM_TYPE_SKILLCARD_IMPRINT,
                     ITEM::ITEM_TYPE_SKILLCARD_IMPRINT_SUB,
                     Define::MEMBERSHIP_BENEFITS_TYPE::SKILLCARD_IMPRINT};

const IMPRINT_MATERIAL_INFO* materialRow(int32_t id) {
  return data::firstWhere(tables().ImprintMaterialInfos, [&](auto& row) { return row.id == id; });
}
const IMPRINT_ENHANCE_INFO* levelRow(int64_t level) {
  return data::firstWhere(tables().ImprintEnhanceInfos, [&](auto& row) { return row.level == level; });
}
const IMPRINT_CONST_INFO* rulesOf(const Kind& kind) {
  return data::firstWhere(tables().ImprintConstInfos, [&](auto& row) { return row.type == kind.type; });
}
const IMPRINT_ASSISTANCE_INFO* assistanceOf(const Kind& kind) {
  return data::firstWhere(tables().ImprintAssistanceInfos,
                          [&](auto& row) { return row.rewardItemInfo.reward_ItemType == kind.assistance; });
}
USER_ITEM_OTHER* stack(Player& player, int64_t seq) {
  return findOwned(player.state<Keepsakes>().others, seq);
}

// Tells the whole record too, because the replies have only its count: a client without that item could not
// add it.
USER_ITEM_OTHER grantAssistance(Player& player, const Kind& kind, int64_t count) {
  const int32_t id = assistanceOf(kind)->rewardItemInfo.reward_iteminfoID;
  grant(player, kind.assistance, count, id);
  const USER_ITEM_OTHER item = countedItem(player, kind.assistance, id);
  if (count > 0) tellItem(player, item);
  return item;
}

const OnNewAccount stocked{[](Player& player) {
  if (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder) return;
  for (const IMPRINT_MATERIAL_INFO& row : tables().ImprintMaterialInfos)
    grant(player, (row.type == ImprintType::Goods ? goods : cards).material, 90 / std::max(row.rare, 1),
          row.id);
  for (const IMPRINT_ASSISTANCE_INFO& row : tables().ImprintAssistanceInfos)
    grant(player, row.rewardItemInfo.reward_ItemType, 200, row.rewardItemInfo.reward_iteminfoID);
}};

// Tries to set the imprint, or to raise it by a level. Answers how much assistance comes back: for a failure,
// and for an imprint that is replaced.
template <class Item>
int64_t tryOnce(Player& player, Item& item, const IMPRINT_MATERIAL_INFO& material, int64_t successPercent,
                bool raises) {
  if (player.chance.between(1, 100) > successPercent) return material.subMaterialReturnCount;
  if (raises) {
    ++item.imprintLevel;
    return 0;
  }
  const auto* old = materialRow(item.imprintID);
  const int64_t returned = old ? old->GetReturnAssistanceCount(item.imprintLevel) : 0;
  item.imprintID = material.id;
  item.imprintLevel = 1;
  return returned;
}

bool hasPieces(const USER_ITEM_OTHER* stack, int32_t itemType, int64_t count) {
  return stack && stack->itemtype == itemType && count <= stack->value;
}

bool payFor(Player& player, const Kind& kind, int64_t level, int64_t tries, bool raises) {
  if (raises) {
    const IMPRINT_ENHANCE_INFO& next = *levelRow(level + 1);
    return pay(player, next.reqType, next.reqValue * tries, next.reqID);
  }
  const IMPRINT_CONST_INFO& rules = *rulesOf(kind);
  return pay(player, rules.reqType, rules.reqValue, rules.reqID);
}

// With material for several tries an imprint is raised several times. The assistance that is used makes the
// first of them certain, until it is spent.
template <class Reply, class Item>
void imprint(Player& player, const Kind& kind, std::vector<Item>& list, const P_CG_IMPRINT_BASE& request,
             bool raises, int32_t refusal) {
  Item* item = findOwned(list, request.userItemSeq);
  USER_ITEM_OTHER* material = stack(player, request.userItemMaterialSeq);
  USER_ITEM_OTHER* help = stack(player, request.userItemAssistanceSeq);
  const int64_t tries = raises ? request.userItemMaterialCount : 1, helps = request.userItemAssistanceCount;
  const bool hasAll = tries >= 1 && hasPieces(material, kind.material, tries) && helps >= 0 &&
                      (helps == 0 || hasPieces(help, kind.assistance, helps));
  const IMPRINT_MATERIAL_INFO* row = hasAll ? materialRow(material->iteminfo_ID) : nullptr;
  if (!item || !row || raises != (item->imprintID == row->id)) return player.refuse(refusal);
  const bool hasLevels = levelRow(item->imprintLevel + 1) && levelRow(item->imprintLevel + tries);
  if (raises && !hasLevels) return player.refuse(refusal);
  const bool isPaid = request.useMembership ? payWithPoints(player, kind.benefit, tries)
                                            : payFor(player, kind, item->imprintLevel, tries, raises);
  if (!isPaid) return player.refuse(refusal);
  material->value -= tries;
  if (helps > 0) help->value -= helps;

  int64_t bonusLeft = helps * assistanceOf(kind)->rate;  // in percent
  int64_t returned = 0;
  for (int64_t i = 0; i < tries; ++i) {
    const int64_t bonus = std::min<int64_t>(bonusLeft, 100 - row->successProb);
    bonusLeft -= bonus;
    returned += tryOnce(player, *item, *row, row->successProb + bonus, raises);
  }
  refreshEquipped(player);

  Reply reply;
  reply.userItemSeq = item->seq;
  reply.imprintID = item->imprintID;
  reply.imprintLevel = item->imprintLevel;
  reply.userItemMaterialSeq = material->seq;
  reply.userItemMaterialCount = material->value;
  const USER_ITEM_OTHER assistance = grantAssistance(player, kind, returned);
  reply.userItemAssistanceSeq = reply.returnUserItemAssistanceSeq = assistance.seq;
  reply.userItemAssistanceCount = assistance.value;
  reply.returnUserItemAssistanceCount = returned;
  reply.walletInfo = player.wallet;
  player.send(reply);
}

template <class Reply, class Item>
void recall(Player& player, const Kind& kind, Item* item) {
  const IMPRINT_CONST_INFO& rules = *rulesOf(kind);
  if (!item || item->imprintID < 1 || !pay(player, rules.recoveryType, rules.recoveryValue, rules.recoveryID))
    return player.refuse(ERROR::ERROR_IMPRINT_RECALL);
  const int32_t id = std::exchange(item->imprintID, 0);
  grant(player, kind.material, std::exchange(item->imprintLevel, 0), id);
  refreshEquipped(player);
  Reply reply;
  reply.userItemInfo = *item;
  reply.userItemMaterial = countedItem(player, kind.material, id);
  reply.walletInfo = player.wallet;
  player.send(reply);
}

Belongings& owned(Player& player) { return player.state<Belongings>(); }

const Answer setOnGoods{[](Player& player, const P_CG_IMPRINT_GOODS& request) {
  imprint<P_GC_IMPRINT_GOODS>(player, goods, owned(player).goods, request, false, ERROR::ERROR_IMPRINT_GOODS);
}};
const Answer raiseOnGoods{[](Player& player, const P_CG_IMPRINT_GOODS_ENCHANT& request) {
  imprint<P_GC_IMPRINT_GOODS_ENCHANT>(player, goods, owned(player).goods, request, true,
                                      ERROR::ERROR_IMPRINT_GOODS_ENCHANT);
}};
const Answer setOnCard{[](Player& player, const P_CG_IMPRINT_SKILLCARD& request) {
  imprint<P_GC_IMPRINT_SKILLCARD>(player, cards, owned(player).skillCards, request, false,
                                  ERROR::ERROR_IMPRINT_SKILLCARD);
}};
const Answer raiseOnCard{[](Player& player, const P_CG_IMPRINT_SKILLCARD_ENCHANT& request) {
  imprint<P_GC_IMPRINT_SKILLCARD_ENCHANT>(player, cards, owned(player).skillCards, request, true,
                                          ERROR::ERROR_IMPRINT_SKILLCARD_ENCHANT);
}};
const Answer recallFromGoods{[](Player& player, const P_CG_IMPRINT_GOODS_RECALL& request) {
  recall<P_GC_IMPRINT_GOODS_RECALL>(player, goods, findOwned(owned(player).goods, request.goodSeq));
}};
const Answer recallFromCard{[](Player& player, const P_CG_IMPRINT_SKILLCARD_RECALL& request) {
  recall<P_GC_IMPRINT_SKILLCARD_RECALL>(player, cards,
                                        findOwned(owned(player).skillCards, request.skillCardSeq));
}};

const Answer sell{[](Player& player, const P_CG_IMPRINT_MATERIAL_SELL& request) {
  for (size_t i = 0; i < request.seq.size(); ++i) {
    if (request.seq[i] <= 0) continue;
    const USER_ITEM_OTHER* held = stack(player, request.seq[i]);
    if (!held || (held->itemtype != goods.material && held->itemtype != cards.material) ||
        !materialRow(held->iteminfo_ID) || request.value[i] < 1 || request.value[i] > held->value ||
        std::ranges::count(request.seq, held->seq) > 1)
      return player.refuse(ERROR::ERROR_IMPRINT_MATERIAL_SELL);
  }
  P_GC_IMPRINT_MATERIAL_SELL reply;
  reply.seq = request.seq;
  for (size_t i = 0; i < request.seq.size(); ++i) {
    USER_ITEM_OTHER* held = request.seq[i] > 0 ? stack(player, request.seq[i]) : nullptr;
    if (!held) continue;
    const int64_t paid = request.value[i] * materialRow(held->iteminfo_ID)->subMaterialSellCount;
    reply.value[i] = held->value -= request.value[i];
    reply.resultCount += paid;
    grantAssistance(player, held->itemtype == goods.material ? goods : cards, paid);
  }
  player.send(reply);
}};

}  // namespace
}  // namespace servers
