// Promotions and coupons, taking back an account's withdrawal, the player's country, and rewards for sharing.
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "net/messages/friends.h"
#include "net/messages/login.h"
#include "servers/mailbox.h"
#include "servers/servers.h"

namespace servers {
namespace {

// There are no promotions.
const WebAnswer promotionCodes("/pay/promo/products", [](const WebRequest&) {
  return json({{"jsonResult", {{"status", 1}, {"result", {{"products", boost::json::array()}}}}}});
});
const WebAnswer promotionReward("/promotion/promotionreward", [](const WebRequest&) { return success(); });
const WebAnswer promotionUpdate("/promotion/promotionupdate", [](const WebRequest&) { return success(); });

// A page for the player's browser.
const WebAnswer coupons("/coupon/event", [](const WebRequest&) {
  return WebReply{.body = "<h1>There are no coupons yet.<br>아직 쿠폰이 없어요.</h1>",
                  .contentType = "text/html; charset=utf-8"};
});

const WebAnswer rollback("/login/RollbackWithdraw", [](const WebRequest& request) {
  return success({{"userKey", request.number("userKey")}});
});

const Answer country{[](Player& player, const P_CG_UPDATE_USER_MCC& request) {
  P_GC_UPDATE_USER_MCC reply;
  reply.mcc = player.userInfo.mcc = request.mcc;
  player.send(reply);
}};

const Answer otherLogin{[](Player&, const P_CG_LOG_OTHER_LOGIN&) {}};

const OnUserInfo charges{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  login.userChargeInfo = player.state<USER_CHARGE_INFO>();
}};

const Answer shared{[](Player& player, const P_CG_USE_SNS_REWARD& request) {
  USER_CHARGE_INFO& next = player.state<USER_CHARGE_INFO>();
  int64_t* const times[] = {&next.limitchargetime_sns_skill, &next.limitchargetime_sns_result,
                            &next.limitchargetime_sns_rank, &next.limitchargetime_sns_character,
                            &next.limitchargetime_sns_goods};
  const int32_t type = request.snsRewardType;
  const SNS_REWARD_INFO* row = tables().GetSnsRewardInfo(type);
  if (row && type < std::ssize(times) && *times[type] <= player.servers.clock.now()) {
    *times[type] = player.servers.clock.now() + row->limitChargeTime;
    mail(player, row->rewardItemInfo);
  }
  P_GC_USE_SNS_REWARD reply;
  reply.chargeInfo = next;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
