#include "app/player_status.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_membership.h"
#include "data/records/stamp_types.h"

using Stamp = Define::USER_STAMP_TYPE;

namespace util {

namespace {

bool doStampsRun() { return now() < global().userStampInfo.limitTime; }
int32_t ownType() { return global().userStampInfo.type; }

}  // namespace

bool CheckedMembershipPoint(int32_t benefitsType) {
  const USER_MEMBERSHIP_INFO& membership = global().UserMembershipInfo;
  const MEMBERSHIP_BENEFITS* benefit = membership.GetBenefits(benefitsType);
  return benefit && benefit->contentsType != 0 && benefit->classValue >= 0 &&
         membership.currentPoint >= benefit->classValue;
}

bool IsNewbieStampUser() { return doStampsRun() && stampType::isNewcomer(ownType()); }
bool IsNewbieAdUser() {
  return doStampsRun() && stampType::rewardsOf(ownType()) == stampType::Rewards::newcomers;
}
bool IsComebackStampUser() { return doStampsRun() && stampType::hasComeBack(ownType()); }
bool IsNormalStampUser() { return ownType() == Stamp::NORMAL; }

int32_t vipGrade() {
  const VIP_INFO* own = global().curUserVipInfo;
  return own ? own->grade : 0;
}
int32_t vipGradeOrFirst() { return global().curUserVipInfo ? vipGrade() : 1; }

bool IsMembershipNewbie() {
  return stampType::isInFirstWeeks(ownType()) || ownType() == Stamp::COMEBACK_NONE_CASHER ||
         ownType() == Stamp::COMEBACK_CASHER;
}

bool HasMembership() {
  const USER_MEMBERSHIP_INFO& own = global().UserMembershipInfo;
  return IsMembershipNewbie() || own.classType > 0 || now() < own.delayResetTime;
}

bool IsReview() { return global()._versionServerType == VERSION_SERVER_TYPE::REVIEW && !BuildSetting::_isQA; }

bool IsAppleReview() {
  return global()._versionServerType == VERSION_SERVER_TYPE::REVIEW && global().patch_review_hide;
}

}  // namespace util
