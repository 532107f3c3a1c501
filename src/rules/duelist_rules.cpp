#include "rules/duelist_rules.h"

#include "app/content_records.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "text/text_of.h"

namespace {

using ExtensionDefine::levelsOf;

bool isNewbiePass(const USER_DUELIST_INFO& user) {
  return user.id < DUELIST_TYPE::FREE_DUELIST || user.id > DUELIST_TYPE::PREMIUM_SPECIAL;
}
int32_t stampType(const USER_DUELIST_INFO& user) {
  return isNewbiePass(user) ? Define::USER_STAMP_TYPE::NEWBIE_1WEEK : Define::USER_STAMP_TYPE::NORMAL;
}

const DUELIST_PASS_REWARD_INFO* levelOf(const USER_DUELIST_INFO& user, int32_t level) {
  const auto levels = levelsOf(user);
  const auto found = std::ranges::find(levels, level, &DUELIST_PASS_REWARD_INFO::level);
  return found != levels.end() ? *found : nullptr;
}

const DUELIST_PASS_REWARD_INFO* lastLevel(const USER_DUELIST_INFO& user) {
  const auto levels = levelsOf(user);
  return levels.empty() ? nullptr : std::ranges::max(levels, {}, &DUELIST_PASS_REWARD_INFO::level);
}

}  // namespace

namespace util {

bool IsNewbieDuelistPassUser() { return isNewbiePass(duelistPass().UserDuelistInfo); }
int32_t GetDuelistPassUserStampType() { return stampType(duelistPass().UserDuelistInfo); }
int64_t GetDuelistPassEndtime(const USER_DUELIST_INFO& userDuelistInfo) {
  return isNewbiePass(userDuelistInfo) ? userDuelistInfo.limitTime
                                       : duelistPass().UserDuelistScheduleInfo.endTime;
}
std::string GetDuelistTitle() {
  return text::of(IsNewbieDuelistPassUser() ? "duelist_newbie_pass" : "duelist_pass");
}
std::string GetDuelistPassResetTimeText(std::string_view remainString) {
  return text::of(IsNewbieDuelistPassUser() ? "duelist_newbie_reset_time" : "duelist_pass_reset_time",
                  remainString);
}

}  // namespace util

namespace ExtensionDefine {

std::vector<const DUELIST_PASS_REWARD_INFO*> levelsOf(const USER_DUELIST_INFO& user) {
  return data::allWhere(tables().DuelistPassRewardInfos, [&](const DUELIST_PASS_REWARD_INFO& row) {
    return row.group == user.groupID && row.userStampType == stampType(user);
  });
}

const DUELIST_PASS_INFO* termsOf(const USER_DUELIST_INFO& user) {
  return data::firstWhere(tables().DuelistPassInfos, [&](const DUELIST_PASS_INFO& row) {
    return row.eDuelistPassID == GetCurrentDuelistPassID(user) && row.userStampType == stampType(user);
  });
}

int32_t GetCurrentDuelistPassID(const USER_DUELIST_INFO& user) {
  for (const DUELIST_PASS_ID_MATCH_INFO& row : tables().DuelistPassIDMatchInfos)
    if (row.shopID == user.id) return row.eDuelistPassID;
  return EDuelistPassID::Max;
}

bool HasPass(const USER_DUELIST_INFO& user, int32_t pass) {
  const int32_t own = GetCurrentDuelistPassID(user);
  return own != EDuelistPassID::Max && own >= pass;
}

bool IsMaxLevel(const USER_DUELIST_INFO& user) {
  const auto* last = lastLevel(user);
  return last == nullptr || user.level >= last->level;
}

int32_t GetNextPoint(const USER_DUELIST_INFO& user) {
  const auto* next = IsMaxLevel(user) ? lastLevel(user) : levelOf(user, user.level + 1);
  return next != nullptr ? next->levelPoint : 0;
}

int32_t GetShownPoint(const USER_DUELIST_INFO& user) {
  return IsMaxLevel(user) ? GetNextPoint(user) : user.point;
}

float GetPointValue01(const USER_DUELIST_INFO& user) {
  if (IsMaxLevel(user)) return 1;
  const int32_t all = GetNextPoint(user);
  return all > 0 ? static_cast<float>(user.point) / static_cast<float>(all) : 0;
}

int64_t GetLevelUpPrice(const USER_DUELIST_INFO& user) {
  const auto* next = levelOf(user, user.level + 1);
  if (next == nullptr || next->levelPoint <= user.point) return -1;
  const DUELIST_PASS_INFO* terms = termsOf(user);
  return terms ? (next->levelPoint - user.point) * terms->buyPointValue : -1;
}

bool CanShow(const USER_DUELIST_INFO& user, int64_t seasonEnd) {
  return user.groupID != -1 && !levelsOf(user).empty() && now() <= seasonEnd;
}

int32_t GetRewardLevel(const USER_DUELIST_INFO& user, int32_t pass) {
  switch (pass) {
    case EDuelistPassID::Free:
      return user.rewardLevelFree;
    case EDuelistPassID::Special:
      return user.rewardLevelSpecial;
    case EDuelistPassID::Premium:
      return user.rewardLevelPrimium;
    default:
      return -1;
  }
}

bool IsComplete(const USER_DUELIST_INFO& user, int32_t pass, int32_t level) {
  return pass <= EDuelistPassID::Premium && HasPass(user, pass) && levelOf(user, level) != nullptr &&
         GetRewardLevel(user, pass) >= level;
}

bool CanReceive(const USER_DUELIST_INFO& user, int32_t pass, int32_t level) {
  return HasPass(user, pass) && !IsComplete(user, pass, level) && user.level >= level;
}

int32_t GetCanReceiveRewardCount(const USER_DUELIST_INFO& user) {
  int32_t count = 0;
  for (const int32_t pass : {EDuelistPassID::Free, EDuelistPassID::Special, EDuelistPassID::Premium})
    if (HasPass(user, pass)) count += user.level - GetRewardLevel(user, pass);
  return count;
}

MissionInfo ToMissionInfo(const DUELIST_GUIDE_MISSION_INFO& guide) {
  MissionInfo mission;
  mission.complete = {guide.missionType, guide.arg1, static_cast<int32_t>(guide.arg1),
                      std::to_string(guide.arg1)};
  mission.completeExt = static_cast<int32_t>(guide.arg2);
  mission.mission_seq = guide.missionId;
  mission.mission_desc = guide.missionDesc.str();
  return mission;
}

}  // namespace ExtensionDefine
