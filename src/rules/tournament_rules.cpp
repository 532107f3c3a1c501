#include "rules/tournament_rules.h"

#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"

bool util::IsTournamentApplicant() {
  using Result = Define::TOURNAMENT_MATCH_RESULT;
  constexpr int64_t soon = 10 * TimeManager::MIN_SEC;
  const TOURNAMENT_INFO& tournament = tournaments().tournamentInfo;
  const int32_t stage = tournament.stageIndex();
  if (!tournament.takesPart() || stage < 1) return false;

  const int64_t now = TimeManager::GetCurrentUTCTime();
  const auto& begins = tournament.info->timestampForStageBegin;
  if (now < begins[stage]) return now > begins[stage] - soon && tournament.IsCurrentRoundApplicant();
  return now > tournament.info->timestampForStageEnd[stage] && now > begins[stage - 1] - soon &&
         tournament._tournamentPlayInfo->matchResult == Result::TMR_WIN;
}

int64_t util::GetFTLimitTime() {
  using enum Define::TOURNAMENT_STATE::Type;
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  if (!times) return 0;
  const FinalTournamentInfo& theFinal = tournaments()._finalTournamentInfo;
  const bool plays = theFinal.IsApplicantPlayer();
  const int64_t now = TimeManager::GetCurrentUTCTime();
  const auto& begins = times->timestampForStageBegin;

  // Spectators wait a little longer, until the match that they can watch has begun.
  const auto nextOfGames = [&]() -> int64_t {
    for (size_t game = 0; game < begins.size(); ++game) {
      const int64_t joinsEnd =
          begins[game] + times->timeForWaiting[game] + (plays ? 0 : Define::MAX_FINAL_TOURNAMENT_WAIT_TIME);
      const int64_t next = game + 1 < begins.size() ? begins[game + 1] : times->timestampForShowResultBegin;
      if (begins[game] < now && now <= joinsEnd) return joinsEnd;
      if (joinsEnd <= now && now < next) return next;
    }
    return 0;
  };
  const auto limit = [&]() -> int64_t {
    switch (theFinal.State()) {
      case TST_DOING_REGISTRATION:
        return times->timestampForRegistrationEnd;
      case TST_PREPARE_DOING_TOURNAMENT:
        return begins[0] + (plays ? 0 : times->timeForWaiting[0]);
      case TST_DOING_TOURNAMENT:
        return nextOfGames();
      case TST_PREPARE_RESULTING:
        return times->timestampForShowResultBegin;
      case TST_RESULTING:
        return times->timestampForShowResultEnd;
      default:
        return 0;
    }
  }();
  if (limit != 0) return limit;
  return now < times->timestampForRegistrationBegin ? times->timestampForRegistrationBegin : 0;
}
