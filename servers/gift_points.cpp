// Presents for gift points.
#include "data/records/rows_attendance.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "net/messages/shop.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

const Answer draw{[](Player& player, const P_CG_BUY_GIFT_MALL&) {
  USER_CHARGE_INFO& charges = player.state<USER_CHARGE_INFO>();
  player.servers.clock.renew(charges.limitchargetime_gift, charges.usecount_gift);
  const int32_t grade = vipOf(player).grade;
  const GIFT_POINT_REWARD_INFO* drawn =
      player.chance.weighted(tables()._giftPointRewardMap.find(grade), &GIFT_POINT_REWARD_INFO::probability);
  if (!drawn || charges.usecount_gift >= tables().GetGiftPointMallLimitCount() ||
      !pay(player, Define::ITEM_TYPE::ITEM_TYPE_SOCIAL, tables().GetGiftPointMallSellValue()))
    return player.refuse(PACKET_ERROR_CODE::ERROR_BUY_GIFT_MALL);
  ++charges.usecount_gift;

  P_GC_BUY_GIFT_MALL reply;
  reply.resetTime = charges.limitchargetime_gift;
  reply.vipGrade = grade;
  reply.productID = drawn->productID;
  reply.userMailInfo = mail(player, drawn->rewardItemInfo);
  reply.walletInfo = player.wallet;
  reply.userChargeInfo = charges;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
