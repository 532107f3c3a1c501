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
  constexpr int64_t day = 24 * 3600;
  const DataManager& tables = DataManager::get();
  const int64_t now = player.servers.clock.now(), midnight = (now / day + 1) * day;
  USER_CHARGE_INFO& charges = player.state<USER_CHARGE_INFO>();
  if (charges.limitchargetime_gift <= now) {
    charges.limitchargetime_gift = midnight;
    charges.usecount_gift = 0;
  }
  const VIP_INFO* vip = tables.ExpToVipInfo(player.privilege.vip_exp);
  const int32_t grade = vip ? vip->grade : 1;
  const auto prizes = tables._giftPointRewardMap.find(grade);
  if (prizes.empty() || charges.usecount_gift >= tables.GetGiftPointMallLimitCount() ||
      !pay(player, Define::ITEM_TYPE::ITEM_TYPE_SOCIAL, tables.GetGiftPointMallSellValue()))
    return player.refuse(PACKET_ERROR_CODE::ERROR_BUY_GIFT_MALL);
  ++charges.usecount_gift;

  int64_t total = 0;
  for (const auto& one : prizes) total += one.probability;
  int64_t at = player.chance.between(1, total);
  const GIFT_POINT_REWARD_INFO* drawn = &prizes.front();
  for (const auto& one : prizes)
    if (drawn = &one; (at -= one.probability) <= 0) break;

  P_GC_BUY_GIFT_MALL reply;
  reply.resetTime = midnight;
  reply.vipGrade = grade;
  reply.productID = drawn->productID;
  reply.userMailInfo = mail(player, drawn->rewardItemInfo);
  reply.walletInfo = player.wallet;
  reply.userChargeInfo = charges;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
