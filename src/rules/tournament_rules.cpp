#include "rules/tournament_rules.h"

#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"

namespace {

// During the games: the end of the time to join one, or the beginning of the next.
int64_t nextOfGames(const auto& times, bool plays, int64_t now) {
  const auto& begins = times.timestampForStageBegin;
  for (size_t game = 0; game < begins.size(); ++game) {
    const int64_t joinsEnd = util::finalJoinsEnd(times, game, plays);
    const int64_t next = game + 1 < begins.size() ? begins[game + 1] : times.timestampForShowResultBegin;
    if (begins[game] < now && now <= joinsEnd) return joinsEnd;
    if (joinsEnd <= now && now < next) return next;
  }
  return 0;
}

// When the present state is over for the player; 0 for one without an end.
int64_t endOf(auto state, const auto& times, bool plays, int64_t now) {
  using enum Define::TOURNAMENT_STATE::Type;
  switch (state) {
    case TST_DOING_REGISTRATION:
      return times.timestampForRegistrationEnd;
    case TST_PREPARE_DOING_TOURNAMENT:
      return times.timestampForStageBegin[0] + (plays ? 0 : times.timeForWaiting[0]);
    case TST_DOING_TOURNAMENT:
      return nextOfGames(times, plays, now);
    case TST_PREPARE_RESULTING:
      return times.timestampForShowResultBegin;
    case TST_RESULTING:
      return times.timestampForShowResultEnd;
    default:
      return 0;
  }
}

}  // namespace

bool util::IsTournamentApplicant() {
  using Result = Define::TOURNAMENT_MATCH_RESULT;
  constexpr int64_t soon = 10 * TimeManager::MIN_SEC;
  const int32_t stage = cup().stageIndex();
  if (!cup().takesPart() || stage < 1) return false;

  const int64_t now = ::now();
  const auto& begins = cup().info->timestampForStageBegin;
  if (now < begins[stage]) return now > begins[stage] - soon && cup().IsCurrentRoundApplicant();
  return now > cup().info->timestampForStageEnd[stage] && now > begins[stage - 1] - soon &&
         cup()._tournamentPlayInfo->matchResult == Result::TMR_WIN;
}

int64_t util::finalJoinsEnd(const SCHEDULE_FINAL_TOURNAMENT_TIME_INFO& times, size_t game, bool plays) {
  return times.timestampForStageBegin[game] + times.timeForWaiting[game] +
         (plays ? 0 : Define::MAX_FINAL_TOURNAMENT_WAIT_TIME);
}

int64_t util::GetFTLimitTime() {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  if (!times) return 0;
  const FinalTournamentInfo& theFinal = finals();
  const int64_t now = ::now();
  const int64_t end = endOf(theFinal.State(), *times, theFinal.IsApplicantPlayer(), now);
  if (end != 0) return end;
  return now < times->timestampForRegistrationBegin ? times->timestampForRegistrationBegin : 0;
}
