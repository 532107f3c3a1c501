#include "data/tables/charge_tables.h"

#include "core/time_window.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_event.h"
#include "data/records/rows_mission.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"

ChargeTables::ChargeTables() : _freeChargeLevelMap(data::by<&FREE_CHARGE_LEVEL_INFO::level>) {}

ChargeTables::~ChargeTables() = default;

bool ChargeTables::IsActiveHotTime() const {
  return std::ranges::all_of(_hottime_Setting_list, [](const HOTTIME_SETTING& row) {
    return TimeWindow{row.startTime, row.endTime}.isOpen(TimeWindow::withEnd);
  });
}

const SNS_REWARD_INFO* ChargeTables::GetSnsRewardInfo(int32_t type) const {
  return _snsRewardInfoList.at(type);
}

const CONTINUOUS_LOSE_REWARD* ChargeTables::GetContinuousLoseReward(int32_t loseCount) const {
  return loseCount < 1 ? nullptr : &*_continuousLoseReward;
}

int32_t ChargeTables::GetBattleReward(int32_t playType, bool win) const {
  const CHANNEL_GRADE_INFO* channel = tables().GetChannelGradeInfo(playType);
  if (!channel) return 0;
  return win ? channel->win_exp : channel->lose_exp;
}
