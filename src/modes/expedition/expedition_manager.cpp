#include "modes/expedition/expedition_manager.h"

#include "core/time_manager.h"
#include "net/game/after_login.h"
#include "net/messages/expedition.h"
#include "platform/front/local_push.h"
#include "rules/alert_marks.h"

namespace {

using net::LoginStep;
using Login = const P_GC_LOGIN_USER_INFO&;

const net::AfterLogin steps[] = {
    {LoginStep::expeditionInfo, [](Login) { NetworkProcess::Send_CG_EXPEDITION_INFO(); }},
    {LoginStep::expeditionShopBuyList,
     [](Login) { NetworkProcess::Send_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST(0); }},
    {LoginStep::clearExpeditionShop, [](Login) { expedition()._userExpeditionShopList.clear(); }}};

const net::Store told{
    [](const P_GC_EXPEDITION_INFO& reply) { expedition().setUsrExpeditionInfo(reply.info); }};
const net::Store opponents{[](const P_GC_EXPEDITION_VS_INFO& reply) { expedition()._vsInfo = reply.vsInfo; }};

const net::Store purchases{[](const P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST& page) {
  auto& bought = expedition()._userExpeditionShopList;
  for (const USER_EXPEDITION_SHOP_INFO& product : page.productList) {
    const auto held = std::ranges::find(bought, product.productID, &USER_EXPEDITION_SHOP_INFO::productID);
    if (held == bought.end())
      bought.push_back(product);
    else
      held->buyCount = product.buyCount;
  }
  if (page.reqPageNum < page.maxPageNum)
    NetworkProcess::Send_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST(page.reqPageNum + 1);
}};

const MarkSource isBack{Mark::miniGame, [] {
                          const auto& info = expedition().UsrExpeditionInfo();
                          return info && info->endTime > 0 && info->endTime < TimeManager::GetCurrntUTCTime();
                        }};

}  // namespace

void ExpeditionManager::setUsrExpeditionInfo(const USER_EXPEDITION_INFO& info) {
  _userExpeditionInfo = info;
  reminderFacts().expeditionEndTime = info.endTime;
  LocalPushController::SetPushOnExpedition();
  engine::notBuilt("ExpeditionManager.GetState");  // reminderFacts().expeditionCanGoButWaits
  LocalPushController::SetPushOnCanGoButWaitExpedition();
  marksChanged()();
}

net::Sent NetworkProcess::Send_CG_EXPEDITION_INFO() { return net::send(P_CG_EXPEDITION_INFO()); }
net::Sent NetworkProcess::Send_CG_EXPEDITION_VS_INFO() { return net::send(P_CG_EXPEDITION_VS_INFO()); }

net::Sent NetworkProcess::Send_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST(int32_t pageNum) {
  P_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST request;
  request.reqPageNum = pageNum;
  return net::send(request);
}
