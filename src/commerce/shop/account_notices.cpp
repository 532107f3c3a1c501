// What the game server tells of purchases, charges and privileges, whatever screen is shown.
#include "app/account_saved.h"
#include "app/all_mall.h"
#include "app/game_global.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shop/vip.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "engine/log.h"
#include "items/owned/account_updates.h"
#include "net/messages/attendance.h"
#include "net/messages/lobby.h"
#include "net/messages/mail.h"
#include "net/messages/offers.h"
#include "net/messages/shop.h"
#include "net/messages/story.h"
#include "platform/front/promotions.h"
#include "session/keep_alive.h"

namespace {

using namespace NetworkProcess;

const net::OnMessage purchased{[](const P_GC_UPDATE_IAP_INFO& reply) {
  allMall().monthlyLimitedPackageInfo = reply.inAppInfo;
  ReceivePrivilege(reply.privilegeInfo);
  SendPromoReward();
  ShowVipPopupInfo();
}};

const net::OnMessage recovered{[](const P_GC_USE_VEY_RECOVERY& reply) {
  AccountSaved<int64_t>("{account}_VEY_RECOVERY_USE_TIME").set(now());
  ReceiveUserChargeInfo(reply.chargeInfo);
  Send_CG_SERVER_TIME();
}};

const net::OnMessage dailyReward{[](const P_GC_USE_DAILY_REWARD& notice) {
  ReceiveUserChargeInfo(notice.chargeInfo);
  ReceivePrivilege(notice.privilegeInfo);
}};

const net::OnMessage tutorialDone{[](const P_GC_USE_TUTORIAL& reply) {
  auto& states = global().ownRecords().privilegeInfo.tutorial;
  if (size_t(reply.tutorialIndex) >= states.size())
    return engine::logError("there is no tutorial " + std::to_string(reply.tutorialIndex));
  states[reply.tutorialIndex] = reply.state;
}};

const net::OnMessage startPackage{
    [](const P_GC_INIT_START_PACKAGE_POPUP& notice) { ReceivePrivilege(notice.privilegeInfo); }};

}  // namespace
