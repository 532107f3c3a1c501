#include "data/records/rows_mode.h"

#include "core/time_manager.h"
#include "data/records/row_registry.h"

TABLE_ROWS(TESTMODE_SKILLCARD, TESTMODE_GOODS, EXPEDITION_INFO_DATA, EXPEDITION_POWER_POINT_INFO,
           EXPEDITION_SHOP_RESET_INFO, EXPEDITION_SHOP_INFO, MATCHUP_ARENA_ITEM_INFO, HARDCORE_CONFIG,
           HARDCORE_SLOT_ENHANCE, HARDCORE_DEFAULT_ITEM, HARDCORE_REWARD_DATA, TRIAL_INFO, TRIAL_BUFF_DATA,
           WAR_RESTRICT_INFO)

namespace {

constexpr int64_t day = TimeManager::DAY_SEC;

int64_t midnight(int64_t now) { return now - now % day; }

}  // namespace

bool HARDCORE_CONFIG::IsPlayDayOfWeek(int dayOfWeek) const {
  if (endDay < startDay) return dayOfWeek >= startDay || dayOfWeek <= endDay;
  return startDay <= dayOfWeek && dayOfWeek <= endDay;
}

std::pair<int64_t, int64_t> HARDCORE_CONFIG::GetPlayTime(int64_t now) const {
  return {midnight(now) + startSecond, midnight(now) + endSecond};
}

int64_t HARDCORE_CONFIG::FindNextPlayStartTime(int64_t now) const {
  int64_t next = midnight(now) + day;
  for (int i = 0; i < TimeManager::WEEK_DAY && !IsPlayDayOfWeek(TimeManager::ToDayOfWeek(next)); ++i)
    next += day;
  return next + startSecond;
}
