#include "rules/content_rules.h"

#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/mission_link.h"
#include "app/schedules.h"
#include "app/web_data_manager.h"
#include "core/time_window.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"

namespace util {

bool CanTrialMode() {
  const auto& schedule = global().TrialScheduleInfo;
  return TimeWindow{schedule.startTime, schedule.endTime}.isOpen(TimeWindow::withoutEnd);
}

bool IsValidLadderScheduleTime(const LADDER_SCHEDULE_INFO* info) { return info && info->endTime > now(); }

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
