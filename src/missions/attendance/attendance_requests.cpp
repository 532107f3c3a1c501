#include "missions/attendance/attendance_requests.h"

#include "app/game_global.h"
#include "app/timed_records.h"
#include "net/messages/attendance.h"
#include "net/messages/membership.h"
#include "rules/alert_marks.h"
#include "rules/stamp_rules.h"

namespace {

const net::OnMessage weekStamp{[](const P_GC_USE_WEEK_STAMP& reply) {
  stamps().userWeekStampInfo = reply.info;
  stamps().userMonthStampAttendRewardInfo = reply.monthAttendBonusInfo;
  marksChanged()();
}};

void keepMonth(const USER_MONTH_STAMP_ATTEND_BONUS& info) {
  stamps().userMonthStampAttendRewardInfo = info;
  marksChanged()();
}
const net::OnMessage monthBonus{
    [](const P_GC_USE_MONTH_STAMP_ATTEND_BONUS& reply) { keepMonth(reply.info); }};
const TimedRecord monthCard{
    {.ask = NetworkProcess::Send_CG_MONTH_STAMP_ATTEND_BONUS_INFO,
     .end = [] { return stamps().userMonthStampAttendRewardInfo.resetNextTime; },
     .isWanted = [] { return stamps().userMonthStampAttendRewardInfo.resetNextTime > 0; }}};
const net::OnMessage month{[](const P_GC_MONTH_STAMP_ATTEND_BONUS_INFO& told) { keepMonth(told.info); }};

const net::OnMessage membershipStamp{[](const P_GC_USE_MEMBERSHIP_STAMP& reply) {
  global().ownRecords().UserMembershipInfo = reply.membershipInfo;
  marksChanged()();
}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_USE_WEEK_STAMP() { return net::send(P_CG_USE_WEEK_STAMP()); }
net::Sent Send_CG_USE_MONTH_STAMP_ATTEND_BONUS() { return net::send(P_CG_USE_MONTH_STAMP_ATTEND_BONUS()); }
net::Sent Send_CG_USE_MEMBERSHIP_STAMP() { return net::send(P_CG_USE_MEMBERSHIP_STAMP()); }
net::Sent Send_CG_MONTH_STAMP_ATTEND_BONUS_INFO() { return net::send(P_CG_MONTH_STAMP_ATTEND_BONUS_INFO()); }

}  // namespace NetworkProcess
