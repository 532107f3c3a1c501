#include "rules/duelist_rules.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"

namespace {

int32_t stampType(const USER_DUELIST_INFO& user) {
  const bool newbie = user.id < 0 || user.id > 3;
  return newbie ? Define::USER_STAMP_TYPE::NEWBIE_1WEEK : Define::USER_STAMP_TYPE::NORMAL;
}

std::vector<const DUELIST_PASS_REWARD_INFO*> levelsOf(const USER_DUELIST_INFO& user) {
  std::vector<const DUELIST_PASS_REWARD_INFO*> levels;
  for (const DUELIST_PASS_REWARD_INFO& row : DataManager::get().DuelistPassRewardInfos)
    if (row.group == user.groupID && row.userStampType == stampType(user)) levels.push_back(&row);
  return levels;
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

namespace ExtensionDefine {

int32_t GetCurrentDuelistPassID(const USER_DUELIST_INFO& user) {
  for (const DUELIST_PASS_ID_MATCH_INFO& row : DataManager::get().DuelistPassIDMatchInfos)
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

float GetPointValue01(const USER_DUELIST_INFO& user) {
  const int32_t all = GetNextPoint(user);
  return all > 0 ? static_cast<float>(user.point) / static_cast<float>(all) : 0;
}

int64_t GetLevelUpPrice(const USER_DUELIST_INFO& user) {
  const auto* next = levelOf(user, user.level + 1);
  if (next == nullptr || next->levelPoint <= user.point) return -1;
  for (const DUELIST_PASS_INFO& pass : DataManager::get().DuelistPassInfos)
    if (pass.eDuelistPassID == GetCurrentDuelistPassID(user) && pass.userStampType == stampType(user))
      return (next->levelPoint - user.point) * pass.buyPointValue;
  return -1;
}

bool CanShow(const USER_DUELIST_INFO& user, int64_t seasonEnd) {
  return user.groupID != -1 && !levelsOf(user).empty() && TimeManager::GetCurrntUTCTime() <= seasonEnd;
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
