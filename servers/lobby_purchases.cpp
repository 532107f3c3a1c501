// What is bought or spent in the lobby's small popups: room for items, and the shield after a defeat.
#include "data/records/rows_channel.h"
#include "data/records/rows_character.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "net/messages/matching.h"
#include "net/messages/owned_items.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum PACKET_ERROR_CODE::Type;

// More room for items is bought step by step, so only the next step is for sale.
template <class Reply>
void extend(Player& player, int32_t& slots, int32_t wanted, const auto& steps, int32_t refusal) {
  const auto step = std::ranges::find_if(steps, [&](const auto& one) { return one.max_inventory > slots; });
  if (step == steps.end() || step->max_inventory != wanted ||
      !pay(player, step->sell_ItemType, step->sell_ItemValue))
    return player.refuse(refusal);
  slots = wanted;
  Reply reply;
  reply.max_inventory = wanted;
  reply.inventoryCount = player.inventoryCount;
  reply.walletInfo = player.wallet;
  player.send(reply);
}

const Answer goods{[](Player& player, const P_CG_BUY_GOODS_INVENTORY& request) {
  extend<P_GC_BUY_GOODS_INVENTORY>(player, player.inventoryCount.max_goods, request.max_inventory,
                                   tables()._goodsInventoryInfoList, ERROR_BUY_GOODS_INVENTORY);
}};

const Answer characters{[](Player& player, const P_CG_BUY_CHARACTER_INVENTORY& request) {
  extend<P_GC_BUY_CHARACTER_INVENTORY>(player, player.inventoryCount.max_character, request.max_inventory,
                                       tables()._characterInventoryInfoList, ERROR_BUY_CHARACTER_INVENTORY);
}};

const Answer cards{[](Player& player, const P_CG_BUY_SKILLCARD_INVENTORY& request) {
  extend<P_GC_BUY_SKILLCARD_INVENTORY>(player, player.inventoryCount.max_skillcard, request.max_inventory,
                                       tables()._skillCardInventoryInfoList, ERROR_BUY_SKILLCARD_INVENTORY);
}};

// The shield gives back a part of the Vey that the last match has cost.
const Answer shield{[](Player& player, const P_CG_USE_VEY_SHIELD&) {
  const Clock& clock = player.servers.clock;
  USER_GAME_RECORD& last = player.record;
  USER_CHARGE_INFO& charges = player.state<USER_CHARGE_INFO>();
  if (charges.limitchargetime_shield < clock.now()) charges.usecount_shield = 0;
  const CHANNEL_GRADE_INFO* channel = tables().GetChannelGradeInfo(last.lastGameType);
  const VIP_INFO* vip = tables().ExpToVipInfo(player.privilege.vip_exp);
  if (last.lastType == 0 || last.lastWin >= 1 || !channel || !vip ||
      charges.usecount_shield >= vip->veyShieldCount)
    return player.refuse(ERROR_USE_VEY_SHIELD);

  ++charges.usecount_shield;
  charges.limitchargetime_shield = clock.tomorrow();
  player.wallet.vey_value += last.lastVeyValue * channel->veyShield / 100;
  last.lastType = 0;
  P_GC_USE_VEY_SHIELD reply;
  reply.chargeInfo = charges;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
