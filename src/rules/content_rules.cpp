#include "rules/content_rules.h"

#include "app/game_global.h"
#include "core/time_window.h"

namespace util {

namespace {

bool isOpen(int64_t start, int64_t end) { return TimeWindow{start, end}.isOpen(TimeWindow::withEnd); }

}  // namespace

bool CanMatchingCard() {
  const auto& schedule = GameGlobal::Instance().MatchingCardSchedule;
  return isOpen(schedule.startTime, schedule.endTime);
}

bool CanLuckyDraw() {
  const auto& schedule = GameGlobal::Instance().LuckyDrawSchedule;
  return isOpen(schedule._startTime, schedule._endTime);
}

bool CanSteppingStone() {
  const auto& schedule = GameGlobal::Instance().SteppingStoneSchedule;
  return isOpen(schedule._startTime, schedule._endTime);
}

bool CanTrialMode() {
  const auto& schedule = GameGlobal::Instance().TrialSchduleInfo;
  return isOpen(schedule.startTime, schedule.endTime) && TimeManager::GetCurrntUTCTime() < schedule.endTime;
}

bool IsValidLadderScheduleTime(const LADDER_SCHEDULE_INFO* info) {
  return info && info->endTime > TimeManager::GetCurrntUTCTime();
}

bool IsClearSteppingStone() {
  constexpr int32_t lastStep = 13;
  return GameGlobal::Instance().UserSteppingStoneInfo._curStep == lastStep;
}

bool IsNewSteppingStone() {
  return GameGlobal::Instance().UserSteppingStoneInfo._remainCount >= 1 && !IsClearSteppingStone();
}

bool IsPlacementUser() {
  constexpr int32_t placementLadder = 2, placementMatches = 5;
  const USER_GAME_RECORD& record = GameGlobal::Instance().gameRecordInfo;
  return record.ladderType == placementLadder && record.ladderPlayCount < placementMatches;
}

}  // namespace util
