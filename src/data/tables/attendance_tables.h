// What players get for coming, staying and coming back. Newbies, those who return and all others have boards
// of their own.
#pragma once

#include "data/tables/table.h"

struct ATTEND_BONUS_INFO;
struct COMEBACK_STAMP_USER_INFO;
struct CONNECT_REWARD_INFO;
struct NEWBIEUSER_INFO;
struct NORMAL_STAMP_USER_INFO;
struct STAMP_ALIGN;
struct WEEK_STAMP_INFO;

class AttendanceTables {
 public:
  data::TableRecord<STAMP_ALIGN> _stampAlign;  // when attendance is checked
  data::TableList<WEEK_STAMP_INFO> _newbieWeekStampInfoList;
  data::TableList<WEEK_STAMP_INFO> _comebackWeekStampInfoList;
  data::TableList<WEEK_STAMP_INFO> _normalWeekStampInfoList;
  data::TableList<ATTEND_BONUS_INFO> _newbieAttendBonusInfoList;
  data::TableList<ATTEND_BONUS_INFO> _comebackAttendBonusInfoList;
  data::TableList<ATTEND_BONUS_INFO> _normalAttendBonusInfoList;
  data::TableList<CONNECT_REWARD_INFO> _connectRewardInfoNewbieList;
  data::TableList<CONNECT_REWARD_INFO> _connectRewardInfoComebackList;
  data::TableList<CONNECT_REWARD_INFO> _connectRewardInfoNormalList;

  // For how long a player counts as one who came back, as a normal one, and as a newcomer.
  data::TableRecord<COMEBACK_STAMP_USER_INFO> _comebackUserInfo;
  data::TableRecord<NORMAL_STAMP_USER_INFO> _normalTimeUserInfo;
  data::TableRecord<NEWBIEUSER_INFO> NewbieUserInfo;

 protected:
  AttendanceTables();
  ~AttendanceTables();
};
