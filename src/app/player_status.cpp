#include "app/player_status.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_membership.h"

using Stamp = Define::USER_STAMP_TYPE;

namespace util {

namespace {

bool isStampUser(std::initializer_list<int32_t> types) {
  const USER_STAMP_INFO& stamp = GameGlobal::Instance().userStampInfo;
  return TimeManager::GetCurrentUTCTime() < stamp.limitTime && std::ranges::count(types, stamp.type) != 0;
}

}  // namespace

bool CheckedMembershipPoint(int32_t benefitsType) {
  const USER_MEMBERSHIP_INFO& membership = GameGlobal::Instance().UserMembershipInfo;
  const MEMBERSHIP_BENEFITS* benefit = membership.GetBenefits(benefitsType);
  return benefit && benefit->contentsType != 0 && benefit->classValue >= 0 &&
         membership.currentPoint >= benefit->classValue;
}

bool IsNewbieStampUser() {
  return IsNewbieAdUser() || isStampUser({Stamp::NEWBIE_3WEEK, Stamp::NEWBIE_4WEEK});
}
bool IsNewbieAdUser() { return isStampUser({Stamp::NEWBIE_ALL, Stamp::NEWBIE_1WEEK, Stamp::NEWBIE_2WEEK}); }
bool IsComebackStampUser() { return IsCashierComebackStampUser() || IsNoneCashierComebackStampUser(); }
bool IsCashierComebackStampUser() { return isStampUser({Stamp::COMEBACK_ALL, Stamp::COMEBACK_CASHER}); }
bool IsNoneCashierComebackStampUser() {
  return isStampUser({Stamp::COMEBACK_ALL, Stamp::COMEBACK_NONE_CASHER});
}
bool IsNormalStampUser() { return GameGlobal::Instance().userStampInfo.type == Stamp::NORMAL; }

int32_t vipGrade() {
  const VIP_INFO* own = GameGlobal::Instance().curUserVipInfo;
  return own ? own->grade : 0;
}

bool IsMembershipNewbie() {
  switch (GameGlobal::Instance().userStampInfo.type) {
    case Stamp::COMEBACK_NONE_CASHER:
    case Stamp::COMEBACK_CASHER:
    case Stamp::NEWBIE_1WEEK:
    case Stamp::NEWBIE_2WEEK:
      return true;
    default:
      return false;
  }
}

bool HasMembership() {
  const USER_MEMBERSHIP_INFO& own = GameGlobal::Instance().UserMembershipInfo;
  return IsMembershipNewbie() || own.classType > 0 || TimeManager::GetCurrentUTCTime() < own.delayResetTime;
}

bool IsReview() {
  return GameGlobal::Instance()._versionServerType == VERSION_SERVER_TYPE::REVIEW && !BuildSetting::_isQA;
}

bool IsAppleReview() {
  const GameGlobal& global = GameGlobal::Instance();
  return global._versionServerType == VERSION_SERVER_TYPE::REVIEW && global.patch_review_hide;
}

}  // namespace util
