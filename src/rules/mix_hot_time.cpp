/*
 * Finds when the current hot time ends, from the windows in `WebDataManager`.
 */
#include "rules/mix_hot_time.h"

#include "app/web_data_manager.h"
#include "core/time_manager.h"

std::optional<int64_t> mixHotTimeEnd(std::span<const SKILLCARD_MIX_HOTTIME_INFO> windows, int64_t now) {
  int64_t end = 0;
  bool runs = false;
  for (const SKILLCARD_MIX_HOTTIME_INFO& window : windows) {
    if (now >= window.endDate) continue;
    // A window not yet begun can also set the end: at 100, windows 50 to 300 and 150 to 200 give
    // 200.
    if (end == 0 || window.endDate < end) end = window.endDate;
    if (window.startDate != -1 && window.startDate < now) runs = true;
  }
  return runs ? std::optional(end) : std::nullopt;
}

std::optional<int64_t> mixHotTimeEnd() {
  return mixHotTimeEnd(WebDataManager::instance()._lstSkillMixHottime, now());
}
