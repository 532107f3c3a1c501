#include "rules/content_rules.h"

#include "app/all_mall.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/mission_link.h"
#include "app/schedules.h"
#include "app/web_data_manager.h"
#include "core/time_window.h"
#include "data/records/rows_item.h"
#include "data/records/stepping_stones.h"
#include "data/tables/data_manager.h"

namespace util {

namespace {

bool isOpen(int64_t start, int64_t end) { return TimeWindow{start, end}.isOpen(TimeWindow::withEnd); }

using Guide = Define::USER_GUIDE_POPUP;

// A bound below 1 is none.
const USER_GUIDE_POPUP* openGuide(int32_t naviType) {
  const auto& guides = WebDataManager::instance()._lstUserGuidePopup;
  const auto guide = std::ranges::find(guides, naviType, &USER_GUIDE_POPUP::naviType);
  const int64_t now = ::now();
  if (guide == guides.end() || now < guide->startDate) return nullptr;
  return guide->endDate < 1 || now < guide->endDate ? &*guide : nullptr;
}

}  // namespace

bool CanMatchingCard() {
  const auto& schedule = global().MatchingCardSchedule;
  return isOpen(schedule.startTime, schedule.endTime);
}

bool CanSteppingStone() {
  const auto& schedule = global().SteppingStoneSchedule;
  return isOpen(schedule._startTime, schedule._endTime);
}

bool CanTrialMode() {
  const auto& schedule = global().TrialScheduleInfo;
  return TimeWindow{schedule.startTime, schedule.endTime}.isOpen(TimeWindow::withoutEnd);
}

bool CanRPS() { return openGuide(Guide::ROCK_PAPER_SCISSORS) != nullptr; }
bool CanGpGacha() { return openGuide(Guide::GP_GACHA) != nullptr; }

bool CanUpDown() {
  const USER_GUIDE_POPUP* guide = openGuide(Guide::UPDOWN);
  return guide && guide->endDate >= 1;
}

bool IsValidLadderScheduleTime(const LADDER_SCHEDULE_INFO* info) { return info && info->endTime > now(); }

bool IsClearSteppingStone() { return global().UserSteppingStoneInfo._curStep == steppingGoal; }

bool IsNewSteppingStone() {
  return global().UserSteppingStoneInfo._remainCount >= 1 && !IsClearSteppingStone();
}

bool IsShowIngameAd() {
  return global()._ads.GetUserAdvertisingInfoOrNull(ADVERTISING_TYPE::AD_TUTORIAL_CHAR) != nullptr;
}

bool IsNetError() {
  if (setting(GLOBAL_DATA::NET_ERROR_ENABLE) < 1) return false;
  if (WebDataManager::instance().EscalationMallInfoCount() <=
      setting(GLOBAL_DATA::NET_ERROR_ESCALATION_MALL_INFO_COUNT))
    return true;
  if (MissionLink::get().count() <= setting(GLOBAL_DATA::NET_ERROR_MISSION_INFO_COUNT)) return true;
  return std::ssize(allMall()._lstMallInfo) <= setting(GLOBAL_DATA::NET_ERROR_MALL_INFO_COUNT);
}

}  // namespace util
