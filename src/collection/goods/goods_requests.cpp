/*
 * Sends the requests that improve, sell or break down equipment and applies the server's replies
 * to the player's belongings. The two halves are not tied together: a sender only builds and sends
 * its message, while handlers registered at namespace scope take the replies. Most handlers follow
 * one pattern, in which the changed piece is updated or replaced, the consumed pieces are removed
 * and the other items are brought up to date. Callers should therefore leave the inventory alone
 * and wait for the reply.
 */
#include "collection/goods/goods_requests.h"

#include "app/event_states.h"
#include "app/game_global.h"
#include "data/records/define.h"
#include "engine/log.h"
#include "items/owned/account_updates.h"
#include "items/owned/boosts.h"
#include "items/owned/inventory.h"
#include "items/owned/sales.h"
#include "items/owned/temp_save_model.h"
#include "net/messages/crafting.h"
#include "net/messages/equipment.h"
#include "net/messages/mastery.h"
#include "text/format.h"

namespace {

// Serial numbers of 0 or less mean that there is no piece, as in the unused places of a fixed
// array or for a missing kit.
void remove(std::span<const int64_t> seqs) {
  for (const int64_t seq : seqs)
    if (seq > 0) inventory().RemoveGoods(seq);
}

// An unknown piece is logged and not added. The equipment record is told in either case, since it
// holds USER_ITEM_GOODS entries apart from the inventory.
void update(const USER_ITEM_GOODS& goods) {
  if (!inventory().UpdateGoods(goods))
    engine::logError(
        text::format("the server has changed goods {0}, which the player does not own", goods.seq));
  NetworkProcess::UpdateEquipInfo(goods);
}

const net::OnMessage enchanted{[](const P_GC_ENCHANT_GOODS& reply) {
  // The improved piece and the used materials come in one reply: the first keeps its serial number
  // and is updated in place, the others disappear.
  update(reply.userItemInfo);
  remove(reply.seq_list);
}};

const net::OnMessage smelted{[](const P_GC_SMELT_GOODS& reply) {
  // The ticket is brought up to date apart from the pieces, because takeSmelted() handles only
  // equipment.
  inventory().UpdateOtherItem(reply.userItemTicketInfo);
  takeSmelted(reply.smeltGoodsSeq, reply.smeltGoodsSeq_fixed, reply.userItemInfo);
}};

const net::OnMessage sealed{[](const P_GC_USE_MAKE_GOODS_RANKER_EDITION& reply) {
  // The sealed piece is both the old and the new one here: its record is removed and then taken in
  // again under the same serial number, while the kit is used up.
  takeSmelted(reply.goods.seq, reply.consumedItem.seq, reply.goods);
}};

const net::OnMessage transcended{[](const P_GC_TRANSCEND_GOODS& reply) {
  update(reply.userItemInfo);
  remove(reply.seq_list);
  inventory().AddOrUpdateOtherItem(reply.userItemMasteryInfo);
}};

const net::OnMessage abilityChanged{[](const P_GC_TRANSCEND_ABILITY_CHANGE_GOODS& reply) {
  update(reply.userItemInfo);
  // Two other items change with the piece, each having its own field in the reply; no equipment is
  // consumed.
  inventory().AddOrUpdateOtherItem(reply.userItemOther);
  inventory().AddOrUpdateOtherItem(reply.userItemMasteryInfo);
}};

const net::OnMessage sold{[](const P_GC_RESELL_GOODS& reply) {
  for (const int64_t seq : reply.userItemSeq) {
    // The price can be read only while the piece is still owned, so it is added to the sales
    // before the removal. A serial number that is not found adds nothing.
    const auto goods = inventory().GetGoods(seq);
    if (!goods) continue;
    sales().goods.add(goods->_sellPriceType(), goods->_sellPrice());
    inventory().RemoveGoods(seq);
  }
}};

const net::OnMessage decomposed{[](const P_GC_MASTERY_FRAGMENT& reply) {
  remove(reply.itemSeqs);
  inventory().AddOrUpdateOtherItem(reply.userItemOtherMasteryFragment);
}};

const net::OnMessage slotBought{
    [](const P_GC_BUY_SLOT_GOODS& reply) { global().ownRecords().EquipInfo.goodsList = reply.goodsList; }};

// Both public forms of smelting end here, each filling in neutral values for the fields it does
// not use.
net::Sent smelt(int64_t seq, int64_t kit, int32_t enchantType, int32_t ticketId) {
  return net::send(P_CG_SMELT_GOODS{
      .userItemSeq = seq, .userItemSeq_fixed = kit, .enchantType = enchantType, .ticketID = ticketId});
}

}  // namespace

void takeSmelted(int64_t oldSeq, int64_t kitSeq, const USER_ITEM_GOODS& made) {
  // Removal has to come first. When the new piece has the serial number of the old one, the other
  // order would delete what was just taken in.
  remove(std::array{oldSeq, kitSeq});
  util::takeNew(made);
}

namespace NetworkProcess {

net::Sent Send_CG_ENCHANT_GOODS(int64_t userItemSeq, const std::array<int64_t, 20>& seq_list) {
  return net::send(P_CG_ENCHANT_GOODS{.userItemSeq = userItemSeq, .seq_list = seq_list});
}

net::Sent Send_CG_SMELT_GOODS(int64_t userItemSeq, int64_t userItemSeq_fixed) {
  // No ticket takes part in this form: type and ticket are both sent as 0.
  return smelt(userItemSeq, userItemSeq_fixed, 0, 0);
}

net::Sent Send_CG_SMELT_GOODS(int64_t userItemSeq, int32_t enchantType, int32_t ticketId) {
  // A ticket goes with smelting at random, so the kit is sent as -1.
  return smelt(userItemSeq, -1, enchantType, ticketId);
}

net::Sent Send_CG_USE_MAKE_GOODS_RANKER_EDITION(int64_t goodsSeq, int64_t consumeItemSeq) {
  return net::send(
      P_CG_USE_MAKE_GOODS_RANKER_EDITION{.goodsSeq = goodsSeq, .consumeItemSeq = consumeItemSeq});
}

net::Sent Send_CG_TRANSCEND_GOODS(int64_t seq, bool advance, const std::array<int64_t, 20>& seq_list,
                                  bool useMembershipPoint) {
  // Must run before the request goes out, because the reply changes the piece and the mastery
  // item.
  tempSaveModel().SaveTakeMasteryItemFragment<Goods>(seq);
  return buyOrUsePoints(P_CG_TRANSCEND_GOODS{.userItemSeq = seq,
                                             .advanceEnchant = advance,
                                             .seq_list = seq_list,
                                             .useMembership = useMembershipPoint});
}

net::Sent Send_CG_TRANSCEND_ABILITY_CHANGE_GOODS(int64_t seq, ItemKind itemType, int32_t itemInfoID) {
  tempSaveModel().SaveTakeMasteryItemFragment<Goods>(seq);
  return net::send(P_CG_TRANSCEND_ABILITY_CHANGE_GOODS{
      .userItemSeq = seq, .itemType = itemType, .itemInfoID = itemInfoID});
}

// One request holds at most ten pieces, so a longer sale has to be split by the caller.
net::Sent Send_CG_RESELL_GOODS(const std::array<int64_t, 10>& seq) {
  return net::send(P_CG_RESELL_GOODS{.userItemSeq = seq});
}

net::Sent Send_CG_MASTERY_FRAGMENT(int32_t masteryId, const std::array<int64_t, 16>& itemSeq) {
  return net::send(P_CG_MASTERY_FRAGMENT{.masteryID = masteryId, .itemSeqs = itemSeq});
}

net::Sent Send_CG_BUY_SLOT_GOODS() { return net::send(P_CG_BUY_SLOT_GOODS()); }

}  // namespace NetworkProcess
