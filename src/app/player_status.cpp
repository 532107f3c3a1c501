#include "app/player_status.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/time_manager.h"
#include "data/records/define.h"

namespace util {

bool IsMembershipNewbie() {
  using Stamp = Define::USER_STAMP_TYPE;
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
  return IsMembershipNewbie() || own.classType > 0 || TimeManager::GetCurrntUTCTime() < own.delayResetTime;
}

bool IsReview() {
  return GameGlobal::Instance()._versionServerType == VERSION_SERVER_TYPE::REVIEW && !BuildSetting::_isQA;
}

bool IsAppleReview() {
  const GameGlobal& global = GameGlobal::Instance();
  return global._versionServerType == VERSION_SERVER_TYPE::REVIEW && global.patch_review_hide;
}

}  // namespace util
