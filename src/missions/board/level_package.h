// Rewards for reaching levels, and the package for newcomers that adds more of them.
#pragma once

#include <cstdint>

struct IAP_PACKAGE_INFO;
struct LEVELUP_PACKAGE_INFO;
struct USER_MISSION_INFO;

namespace util {

int64_t GetLevelUpPackageLimitTime();  // when its sale ends; -1: it is not sold to this player
bool IsLevelUpPackageNewBie();         // it is on sale, also for those who have bought it
bool IsLevelUpPackagePurchase();       // it was bought
bool IsLevelUpPackageNewBieOrPurchase();
int32_t GetCanReceiveLevelUpPackageReward();  // how many wait
bool IsCompleteLevelUpPackageReward();        // it was bought, and all were taken
inline bool CanLevelUpPackage() {
  return IsLevelUpPackageNewBieOrPurchase() && !IsCompleteLevelUpPackageReward();
}

const IAP_PACKAGE_INFO* levelUpPackage();
void Buy_LevelUpPackage();

const USER_MISSION_INFO* progressOf(const LEVELUP_PACKAGE_INFO& row);  // null before its level

}  // namespace util
