#include "data/tables/attendance_tables.h"

#include "data/records/rows_attendance.h"
#include "data/tables/table_reading.h"

AttendanceTables::AttendanceTables()
    : _newbieWeekStampInfoList("week_stamp_newbie"),
      _comebackWeekStampInfoList("week_stamp_comeback"),
      _normalWeekStampInfoList("week_stamp_normal"),
      _newbieAttendBonusInfoList("attend_bonus_newbie"),
      _comebackAttendBonusInfoList("attend_bonus_comeback"),
      _normalAttendBonusInfoList("attend_bonus_normal"),
      _connectRewardInfoNewbieList("connect_reward_newbie"),
      _connectRewardInfoComebackList("connect_reward_comeback"),
      _connectRewardInfoNormalList("connect_reward_normal") {
  _stampAlign.keepFirst();
}

AttendanceTables::~AttendanceTables() = default;
