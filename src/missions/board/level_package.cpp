#include "missions/board/level_package.h"

#include "app/game_global.h"
#include "commerce/packages/packages.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_mission.h"
#include "data/records/rows_shop.h"
#include "data/records/stamp_types.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "missions/board/mission_manager.h"

using Type = Define::USER_MISSION_TYPE;

namespace util {

int64_t GetLevelUpPackageLimitTime() {
  const USER_STAMP_INFO& stamp = global().userStampInfo;
  return stampType::isInFirstWeeks(stamp.type) ? stampType::trialEnd(stamp.type, stamp.limitTime) : -1;
}

bool IsLevelUpPackageNewBie() { return now() < GetLevelUpPackageLimitTime(); }
bool IsLevelUpPackagePurchase() { return global().privilegeInfo.levelup_package != 0; }
bool IsLevelUpPackageNewBieOrPurchase() { return IsLevelUpPackageNewBie() || IsLevelUpPackagePurchase(); }

int32_t GetCanReceiveLevelUpPackageReward() {
  if (!IsLevelUpPackageNewBieOrPurchase()) return 0;
  const auto missions = missionManager().GetUserMissions(Type::MT_LEVELUP);
  return static_cast<int32_t>(std::ranges::count_if(missions, [](const USER_MISSION_INFO& info) {
    return info.isClaimable(1) &&
           (info.mission_seq < LEVELUP_PACKAGE_INFO::firstSoldSeq || IsLevelUpPackagePurchase());
  }));
}

bool IsCompleteLevelUpPackageReward() {
  if (!IsLevelUpPackagePurchase()) return false;
  const auto missions = missionManager().GetUserMissions(Type::MT_LEVELUP);
  return std::ranges::count_if(missions, [](auto& info) { return info.cval >= 1 && info.rval; }) >=
         std::ssize(tables().LevelUpPackageList);
}

const IAP_PACKAGE_INFO* levelUpPackage() {
  return tables().iapPackageMap.find(Define::LEVELUP_PACKAGE_PRODUCT_ID);
}

void Buy_LevelUpPackage() {
  const IAP_PACKAGE_INFO* package = levelUpPackage();
  if (!package) return engine::logError("the level package is not in the table of packages");
  BuyIAPPackage(*package, Define::LEVELUP_PACKAGE_PAYLOAD);
}

const USER_MISSION_INFO* progressOf(const LEVELUP_PACKAGE_INFO& row) {
  return missionManager().GetUserMission({Type::MT_LEVELUP, row.missionSeq()});
}

}  // namespace util
