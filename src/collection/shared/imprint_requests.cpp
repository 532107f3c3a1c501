/*
 * Sends the imprint requests and writes their replies into the inventory. An attempt goes through
 * one template, filled in for goods or cards and for setting or raising, and its caller awaits the
 * reply. The handlers registered for the reply types do the bookkeeping apart from that wait, so a
 * recall that nobody awaits still takes effect. A draw also leaves its gains in
 * lobbyState()._newImprints, from which the draw popup is filled.
 */
#include "collection/shared/imprint_requests.h"

#include "app/all_mall.h"
#include "app/event_states.h"
#include "app/lobby_state.h"
#include "collection/shared/sale.h"
#include "commerce/shared/draw_state.h"
#include "engine/log.h"
#include "items/owned/account_updates.h"
#include "items/owned/inventory.h"
#include "items/owned/temp_save_model.h"
#include "net/messages/gacha.h"
#include "net/messages/mail.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"

using namespace NetworkProcess;
using imprint::Attempt;
using Answer = engine::Task<std::optional<P_GC_IMPRINT_BASE>>;

namespace {

// The attempt must have a target and a material, since both are read unchecked. It is taken by
// value because the coroutine still needs it after the caller's own arguments may be gone.
template <class Request, class Reply>
Answer tryAs(Attempt attempt, bool useMembership) {
  Request request;
  request.userItemSeq = attempt.target->seq;
  request.userItemMaterialSeq = attempt.material->seq;
  // Only raising can use several materials at once; otherwise the count stays at the message's
  // default.
  if (attempt.mode() == Attempt::Mode::enhance) request.userItemMaterialCount = attempt.tries();
  // No assistance is sent as seq -1 with a count of 0.
  request.userItemAssistanceSeq = attempt.assistance ? attempt.assistance->seq : -1;
  request.userItemAssistanceCount = attempt.assistance ? int32_t(attempt.assistance->value) : 0;
  request.useMembership = useMembership;
  co_return co_await reply<Reply>(buyOrUsePoints(request));
}

// The count is the new total, not a difference: holding 12 and being told 9 stores 9. A seq that
// is not positive or not held is skipped, which covers attempts without assistance.
void setCount(int64_t seq, int64_t count) {
  const OtherItem* held = seq > 0 ? inventory().GetOtherItem(seq) : nullptr;
  if (!held) return;
  USER_ITEM_OTHER changed = *held;
  changed.value = count;
  inventory().AddOrUpdateOtherItem(changed);
}

void takeCosts(const P_GC_IMPRINT_BASE& reply) {
  setCount(reply.userItemMaterialSeq, reply.userItemMaterialCount);
  setCount(reply.userItemAssistanceSeq, reply.userItemAssistanceCount);
}

// The card's record is copied, changed and handed back to the inventory, whereas imprintGoods()
// changes the record in place. In both, the costs are written even if the item is no longer held.
void imprintCard(const P_GC_IMPRINT_BASE& reply) {
  if (const auto card = inventory().GetSkillCard(reply.userItemSeq)) {
    USER_ITEM_SKILL record = card->UserItemSkill();
    record.imprintID = reply.imprintID;
    record.imprintLevel = reply.imprintLevel;
    inventory().UpdateUserItemSkill(record);
    UpdateEquipInfo(record);
  }
  takeCosts(reply);
}

void imprintGoods(const P_GC_IMPRINT_BASE& reply) {
  if (const auto goods = inventory().GetGoods(reply.userItemSeq)) {
    USER_ITEM_GOODS& record = goods->_userItemGoods;
    record.imprintID = reply.imprintID;
    record.imprintLevel = reply.imprintLevel;
    UpdateEquipInfo(record);
  }
  takeCosts(reply);
}

void takeRecalled(const USER_ITEM_OTHER& material) {
  inventory().AddOrUpdateOtherItem(material);
  PopupManager::ShowToastID("s_recall_imprint_material");
}

// Setting and raising share a function because each reply carries the same base fields.
const net::OnMessage cardImprinted{[](const P_GC_IMPRINT_SKILLCARD& reply) { imprintCard(reply); }};
const net::OnMessage cardEnhanced{[](const P_GC_IMPRINT_SKILLCARD_ENCHANT& reply) { imprintCard(reply); }};
const net::OnMessage goodsImprinted{[](const P_GC_IMPRINT_GOODS& reply) { imprintGoods(reply); }};
const net::OnMessage goodsEnhanced{[](const P_GC_IMPRINT_GOODS_ENCHANT& reply) { imprintGoods(reply); }};

// A recall brings the whole item record, so it replaces the old one and no imprint fields are set
// singly.
const net::OnMessage cardRecalled{[](const P_GC_IMPRINT_SKILLCARD_RECALL& reply) {
  inventory().UpdateUserItemSkill(reply.userItemInfo);
  UpdateEquipInfo(reply.userItemInfo);
  takeRecalled(reply.userItemMaterial);
}};
const net::OnMessage goodsRecalled{[](const P_GC_IMPRINT_GOODS_RECALL& reply) {
  inventory().UpdateGoods(reply.userItemInfo);
  UpdateEquipInfo(reply.userItemInfo);
  takeRecalled(reply.userItemMaterial);
}};

const net::OnMessage sold{[](const P_GC_IMPRINT_MATERIAL_SELL& reply) {
  // The two lists are parallel: value[i] is what remains of seq[i], so value must be at least as
  // long as seq.
  for (size_t i = 0; i < reply.seq.size(); ++i) setCount(reply.seq[i], reply.value[i]);
}};

const net::OnMessage drawn{[](const P_GC_BUY_GACHA_MALL_IMPRINT& reply) {
  ProcessMallData(reply.productID, 0);
  allMall().UpdateUserMallInfo(reply.userMallInfo);
  auto& gained = lobbyState()._newImprints;
  // Cleared first, or the popup would show the previous draw as well.
  gained.clear();
  // The loop works on copies, so the popup's list gets the gains while the inventory below gets
  // the counts as they were sent. The gains are taken before the inventory is updated; keep the
  // two loops in this order.
  for (USER_ITEM_OTHER item : reply.userItemInfo) {
    item.value = gainedWith(item);
    if (item.value > 0) gained.push_back(item);
  }
  for (const USER_ITEM_OTHER& item : reply.userItemInfo) inventory().AddOrUpdateOtherItem(item);
  DrawState::AddOrUpdateGachaTicket(reply.gachaTicketInfo);
  drawState().AddOrUpdateGachaMileage(reply.gachaMileageInfo);
}};

}  // namespace

Answer imprint::request(Attempt attempt, bool useMembership) {
  // Mode and kind are read before the attempt is moved away. Setting and changing share one
  // message, and only raising has another.
  const bool enhances = attempt.mode() == Attempt::Mode::enhance;
  const bool ofGoods = attempt.kind.type == ImprintType::Goods;
  if (ofGoods && enhances)
    return tryAs<P_CG_IMPRINT_GOODS_ENCHANT, P_GC_IMPRINT_GOODS_ENCHANT>(std::move(attempt), useMembership);
  if (ofGoods) return tryAs<P_CG_IMPRINT_GOODS, P_GC_IMPRINT_GOODS>(std::move(attempt), useMembership);
  if (enhances)
    return tryAs<P_CG_IMPRINT_SKILLCARD_ENCHANT, P_GC_IMPRINT_SKILLCARD_ENCHANT>(std::move(attempt),
                                                                                 useMembership);
  return tryAs<P_CG_IMPRINT_SKILLCARD, P_GC_IMPRINT_SKILLCARD>(std::move(attempt), useMembership);
}

net::Sent NetworkProcess::Send_CG_IMPRINT_SKILLCARD_RECALL(int64_t itemSeq) {
  return net::send(P_CG_IMPRINT_SKILLCARD_RECALL{.skillCardSeq = itemSeq});
}

net::Sent NetworkProcess::Send_CG_IMPRINT_GOODS_RECALL(int64_t itemSeq) {
  return net::send(P_CG_IMPRINT_GOODS_RECALL{.goodSeq = itemSeq});
}

net::Sent NetworkProcess::Send_P_CG_IMPRINT_MATERIAL_SELL(const imprint::Stacks& stacks) {
  // Both lists are cut from the same stacks by the same function, so that each seq keeps its own
  // value at the same index.
  return net::send(
      P_CG_IMPRINT_MATERIAL_SELL{.seq = collection::nextBatch(stacks, &imprint::Stack::seq),
                                 .value = collection::nextBatch(stacks, &imprint::Stack::value)});
}
