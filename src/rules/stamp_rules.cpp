#include "rules/stamp_rules.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/membership_records.h"
#include "data/records/rows_attendance.h"
#include "data/records/stamp_types.h"
#include "data/tables/data_manager.h"
#include "data/tables/season_groups.h"
#include "rules/refusal.h"

namespace {

template <class Row>
std::optional<std::vector<const Row*>> currentOf(const data::TableList<Row>* rows) {
  if (rows == nullptr) return std::nullopt;
  return data::begunLast(*rows);
}

}  // namespace

std::optional<std::vector<const WEEK_STAMP_INFO*>> util::weekStamps(int32_t type) {
  return currentOf(stampType::choose(type, tables()._newbieWeekStampInfoList,
                                     tables()._comebackWeekStampInfoList, tables()._normalWeekStampInfoList));
}

std::optional<std::vector<const ATTEND_BONUS_INFO*>> util::attendBonuses(int32_t type) {
  return currentOf(stampType::choose(type, tables()._newbieAttendBonusInfoList,
                                     tables()._comebackAttendBonusInfoList,
                                     tables()._normalAttendBonusInfoList));
}

namespace ExtensionDefine {

bool CanReceive(const USER_WEEK_STAMP_INFO& week) {
  constexpr int32_t stampsOfAWeek = 7;
  return stampsOn(week) < stampsOfAWeek && week.stampTime < now();
}

bool isOver(const USER_WEEK_STAMP_INFO& week) {
  return week.resetNextTime > 0 && week.resetNextTime <= now();
}
int32_t stampsOn(const USER_WEEK_STAMP_INFO& week) { return isOver(week) ? 0 : week.stampCount; }

bool CanReceive(const USER_MEMBERSHIP_INFO& membership) {
  constexpr int32_t stampsOfACard = 28;
  return membership.GetBenefits(Define::MEMBERSHIP_BENEFITS_TYPE::STAMP) != nullptr &&
         membership.stampValue < stampsOfACard && membership.stampResetTime < now();
}

bool CanReceive(const USER_MONTH_STAMP_ATTEND_BONUS& month) {
  const auto bonuses = util::attendBonuses(month.type);
  return bonuses && std::ranges::any_of(*bonuses, [&](const ATTEND_BONUS_INFO* bonus) {
           return CanReceiveByAttendBonusInfo(month, *bonus);
         });
}

bool CanReceiveByAttendBonusInfo(const USER_MONTH_STAMP_ATTEND_BONUS& month, const ATTEND_BONUS_INFO& bonus) {
  return month.accumulateDay >= bonus.countDay && month.rewardID < bonus.id;
}

bool IsCompleteByAttendBonusInfo(const USER_MONTH_STAMP_ATTEND_BONUS& month, const ATTEND_BONUS_INFO& bonus) {
  return month.accumulateDay >= bonus.countDay && month.rewardID >= bonus.id;
}

}  // namespace ExtensionDefine

bool util::IsCheckAttendanceTime() {
  constexpr int daysOfWeek = 7;  // the table's Sunday is 7, the clock's 0
  const STAMP_ALIGN& check = *tables()._stampAlign;
  const int64_t now = ::now();
  return TimeManager::NowDayOfWeek() == check.limitDayOfWeek % daysOfWeek &&
         TimeManager::ToUTCTime(check.limitStartTime.view()) <= now &&
         now <= TimeManager::ToUTCTime(check.limitEndTime.view());
}

Refusal util::whyNoStamps() {
  return IsCheckAttendanceTime() ? Refusal::toast("Attend_check_alert") : Refusal();
}
