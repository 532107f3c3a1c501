#include "app/user_charges.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "core/time_manager.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "net/game/after_login.h"
#include "net/messages/login.h"

namespace {
const net::AfterLogin told{net::LoginStep::charges, [](const P_GC_LOGIN_USER_INFO& info) {
                             holdings().userChargeInfo = info.userChargeInfo;
                           }};
}

int64_t GetFreeChargeCount() {
  const VIP_INFO* vip = GameGlobal::Instance().curUserVipInfo;
  const int64_t interval = DataManager::get()._freeChargeInfo->limitChargeTime;
  if (!vip || interval <= 0) return 0;
  const int64_t waited = TimeManager::GetCurrntUTCTime() - holdings().userChargeInfo.limitchargetime_free;
  return std::min<int64_t>(waited / interval, vip->freeChargeCount);
}

int32_t GetVeyShieldCount() {
  const VIP_INFO* vip = GameGlobal::Instance().curUserVipInfo;
  const USER_CHARGE_INFO& charges = holdings().userChargeInfo;
  if (!vip) return 0;
  const bool counts = charges.limitchargetime_shield >= TimeManager::GetCurrntUTCTime();
  return std::max(0, vip->veyShieldCount - (counts ? charges.usecount_shield : 0));
}

int64_t GetVeyShiledRemainTime() {
  const int64_t now = TimeManager::GetCurrntUTCTime();
  if (const int64_t end = holdings().userChargeInfo.limitchargetime_shield; end > now) return end - now;
  const int32_t hour = DataManager::get()._veyshieldInfo->limitChargeTimeHour;
  return std::max<int64_t>(0, TimeManager::ClosestHourTime(now, hour) - now);
}
