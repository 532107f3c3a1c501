#include "app/user_charges.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "core/time_manager.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"

int64_t GetFreeChargeCount() {
  const VIP_INFO* vip = global().curUserVipInfo;
  const int64_t interval = tables()._freeChargeInfo->limitChargeTime;
  if (!vip || interval <= 0) return 0;
  const int64_t waited = now() - holdings().userChargeInfo.limitchargetime_free;
  return std::min<int64_t>(waited / interval, vip->freeChargeCount);
}

int64_t GetFreeChargeRemainTime() {
  const VIP_INFO* vip = global().curUserVipInfo;
  const int64_t interval = tables()._freeChargeInfo->limitChargeTime;
  if (!vip || interval <= 0 || GetFreeChargeCount() == vip->freeChargeCount) return 0;
  const int64_t waited = now() - holdings().userChargeInfo.limitchargetime_free;
  return std::max<int64_t>(0, interval - waited % interval);
}

Recharge recharge(int64_t most, int64_t fullAt, int64_t each, int64_t now) {
  const int64_t left = fullAt - now;
  if (left < 1 || each < 1) return {most};
  const int64_t missing = (left - 1) / each + 1;
  return {std::max<int64_t>(0, most - missing), false, left % each};
}

namespace {

// The used ones come back when `windowEnd` has passed.
int32_t countLeft(int32_t perDay, int32_t used, int64_t windowEnd) {
  return std::max(0, perDay - (windowEnd >= now() ? used : 0));
}

int64_t timeLeft(int64_t windowEnd) {
  const int64_t now = ::now();
  if (windowEnd > now) return windowEnd - now;
  const int32_t hour = tables()._veyshieldInfo->limitChargeTimeHour;
  return std::max<int64_t>(0, TimeManager::ClosestHourTime(now, hour) - now);
}

}  // namespace

int32_t GetVeyShieldCount() {
  const VIP_INFO* vip = global().curUserVipInfo;
  const USER_CHARGE_INFO& charges = holdings().userChargeInfo;
  return vip ? countLeft(vip->veyShieldCount, charges.usecount_shield, charges.limitchargetime_shield) : 0;
}

int32_t GetVeyRecoveryCount() {
  const VIP_INFO* vip = global().curUserVipInfo;
  const USER_CHARGE_INFO& charges = holdings().userChargeInfo;
  return vip ? countLeft(vip->veyRecoveryCount, charges.usecount_recovery, charges.limitchargetime_recovery)
             : 0;
}

int64_t GetVeyShieldRemainTime() { return timeLeft(holdings().userChargeInfo.limitchargetime_shield); }
int64_t GetVeyRecoveryRemainTime() { return timeLeft(holdings().userChargeInfo.limitchargetime_recovery); }
