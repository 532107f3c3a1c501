// More room for items. It is bought step by step, so only the next step is for sale.
#include "data/records/rows_character.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "net/messages/owned_items.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum PACKET_ERROR_CODE::Type;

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

}  // namespace
}  // namespace servers
