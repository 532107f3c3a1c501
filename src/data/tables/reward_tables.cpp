#include "data/tables/reward_tables.h"

#include "core/time_window.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_event.h"
#include "data/records/rows_item.h"
#include "data/records/rows_lobby_event.h"
#include "data/records/rows_membership.h"
#include "data/records/rows_mission.h"
#include "data/records/rows_plain.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

using data::allWhere;
using data::by;

RewardTables::RewardTables()
    : _dicLuckyDrawId(by<&LuckyDrawBadgeRow::luckyDrawId>),
      _repeat_drop_reward("dropreward_repeat"),
      _accrue_drop_reward("dropreward_accrue"),
      _dicMissionCvalException(by<&MISSION_CVAL_EXCEPTION::mltVal>),
      _dicMatchCardRewardInfo(by<&MATCHING_CARD_REWARD_INFO::id>),
      _matchCardFirstRewardInfo("matchingcard_first_reward") {}

RewardTables::~RewardTables() = default;

const BADGE_CONFIG_INFO* RewardTables::GetBadgeConfigInfo() const {
  const int64_t now = ::now();
  const auto* season = data::firstWhere(_badgeConfigInfoList, [&](const BADGE_CONFIG_INFO& row) {
    return data::clockDate(row.end_date) >= now;
  });
  return season ? season : _badgeConfigInfoList.at(std::ssize(_badgeConfigInfoList) - 1);
}

bool RewardTables::IsOpenBadge() const {
  const BADGE_CONFIG_INFO* season = GetBadgeConfigInfo();
  if (!season) {
    engine::logError("Error Badge Data");
    return false;
  }
  const TimeWindow period{data::clockDate(season->open_date), data::clockDate(season->end_date)};
  return period.isOpen(TimeWindow::withEnd);
}

int32_t RewardTables::ConvertIdToBadgeId(int32_t luckyDrawId) const {
  if (_dicLuckyDrawId.empty()) return -1;
  const LuckyDrawBadgeRow* row = _dicLuckyDrawId.find(luckyDrawId);
  return row ? row->badgeId : 0;
}

const RECOMMEND_INFO& RewardTables::GetRecommendInfo() const { return *_recommend_info; }

const RECOMMEND_ACHIEVE_INFO* RewardTables::GetRecommendAchieveInfo(int32_t find_index) const {
  return _recommend_achieve_info_list.at(find_index);
}

std::vector<const NEWBIE_LOCAL_PUSH*> RewardTables::GetNewbieLocalPushInfoList(int32_t group) const {
  return allWhere(_newbieMissionPushInfo,
                  [&](const NEWBIE_LOCAL_PUSH& row) { return row.missionGroup == group; });
}

const MATCHING_CARD_REWARD_INFO* RewardTables::GetMatchCardRewardInfo(int32_t rewardId) const {
  return _dicMatchCardRewardInfo.find(rewardId);
}

const REWARD_ITEM_INFO* RewardTables::GetMatchCardFirstRewardInfo() const {
  return _matchCardFirstRewardInfo.at(std::ssize(_matchCardFirstRewardInfo) - 1);
}

std::vector<const LUCKY_DRAW_REWARD_INFO*> RewardTables::GetLuckyRewardInfo(int32_t rewardType) const {
  return allWhere(_listLuckyDrawRewardInfo,
                  [&](const LUCKY_DRAW_REWARD_INFO& row) { return row._type == rewardType; });
}
