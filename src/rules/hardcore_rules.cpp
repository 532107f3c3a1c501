#include "rules/hardcore_rules.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "rules/content_rules.h"
#include "text/money_texts.h"

namespace {

const HARDCORE_CONFIG& config() { return *tables().HardcoreConfig; }
const USER_GAME_RECORD& record() { return global().gameRecordInfo; }
bool isInLadder() { return record().ladderType == Define::LADDER_TYPE_NORMAL; }
bool hasLevel() { return global().GetMyLevel() >= config().enterLimitLevel; }

}  // namespace

bool util::CanHardcore() { return isInLadder() && !record().isBeingPlaced() && hasLevel(); }

bool isLadderRoundRunning() { return isInLadder() && schedules().GetCurrentGeniusScheduleInfo(); }

int32_t util::CanPlayHardcoreTime() {
  if (!isInLadder()) return Define::NOT_HARDCORE_PLAY_TIME;
  if (!isLadderRoundRunning()) return Define::HARDCORE_SCHEDULE_END;
  const int64_t now = ::now();
  const auto [start, end] = config().GetPlayTime(now);
  const bool isOpen = config().IsPlayDayOfWeek(TimeManager::NowDayOfWeek()) &&
                      TimeWindow{start, end}.isOpen(TimeWindow::withEnd);
  return isOpen ? 0 : Define::NOT_HARDCORE_PLAY_TIME;
}

Refusal whyHardcoreIsLocked() {
  return util::CanHardcore() ? Refusal() : Refusal::toast("hardcore_locked", config().enterLimitLevel);
}

Refusal whyNotPlayHardcore() {
  if (hardcore().UserHardcoreInfo.actived) return {};
  if (!isInLadder()) return Refusal::silent();
  if (!isLadderRoundRunning()) return Refusal::toast("hardcore_not_playable_time");
  if (!hasLevel()) return Refusal::silent();
  if (record().ladder_point < config().enterLimitLP)
    return Refusal::toast("hardcore_not_enough_LP", MoneyTexts::GetStringFromMoney(config().enterLimitLP));
  return {};
}
