#include "servers/pet_shop.h"

#include "data/records/define.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "net/messages/pets.h"
#include "net/messages/shop.h"
#include "servers/malls.h"
#include "servers/pets.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum Define::MALL_TYPE::Type;

// A product's menu is the hundreds of its number.
const OnListing menus{[](Servers& servers, MALL_INFO& entry) {
  if (entry.mallType != MALL_TYPE_PET_SHOP) return;
  entry.mallIndex = entry.productID / 100;
  constexpr int32_t forestEgg = 2, starryEgg = 3;
  if (entry.productID == starryEgg) entry.buyLimit = 1;
  if (entry.productID == forestEgg) entry.endDate = servers.clock.now() + 3 * day;
}};

}  // namespace

bool buyForPets(Player& player, const P_CG_BUY_RECOMMEND_MALL& request) {
  const MALL_INFO* entry = onSale(player, MALL_TYPE_PET_SHOP, request.mallSeq, request.productID);
  if (!entry) return false;
  const auto* row = data::firstWhere(tables()._recommendMallMap.find(RECOMMEND_MALL_INFO::ofPetShop),
                                     [&](const auto& one) { return one.productID == request.productID; });
  const bool isEgg = row && row->rewardItemInfo.reward_ItemType == Define::ITEM_TYPE::ITEM_TYPE_PET_EGG;
  const bool isForSale = row && !isSoldOut(player, *entry) && vipOf(player).grade >= row->vipGrade &&
                         !(isEgg && isPetHouseFull(player));
  if (!isForSale || !pay(player, row->sell_ItemType, row->sell_value[priceStep(player, *entry)])) {
    player.refuse(PACKET_ERROR_CODE::ERROR_PET_BUY_RECOMMEND_MALL);
    return true;
  }
  const REWARD_ITEM_INFO& goods = row->rewardItemInfo;
  P_GC_PET_BUY_RECOMMEND_MALL reply;
  reply.mallSeq = request.mallSeq;
  reply.productID = request.productID;
  if (isEgg) {
    reply.userPetInfo = addEgg(player, goods.reward_iteminfoID);
  } else {
    grant(player, goods.reward_ItemType, goods.reward_iteminfo_value, goods.reward_iteminfoID);
    reply.otherItemInfo = countedItem(player, goods.reward_ItemType, goods.reward_iteminfoID);
  }
  reply.walletInfo = player.wallet;
  reply.userMallInfo = countPurchase(player, *entry);
  player.send(reply);
  return true;
}

}  // namespace servers
