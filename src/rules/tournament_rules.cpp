#include "rules/tournament_rules.h"

#include "app/tournament_state.h"
#include "core/time_manager.h"

bool util::IsTournamentApplicant() {
  using Result = Define::TOURNAMENT_MATCH_RESULT;
  constexpr int64_t soon = 10 * TimeManager::MIN_SEC;
  const TOURNAMENT_INFO& tournament = tournaments().tournamentInfo;
  const int32_t stage = tournament.stageIndex();
  if (!tournament.takesPart() || stage < 1) return false;

  const int64_t now = TimeManager::GetCurrntUTCTime();
  const auto& begins = tournament.info->timestampForStageBegin;
  const P_GC_TOURNAMENT_PLAYER_INFO& own = *tournament._tournamentPlayInfo;
  if (now < begins[stage])
    return now > begins[stage] - soon && own.stage == tournament.stage() &&
           own.matchResult != Result::TMR_LOSE;
  return now > tournament.info->timestampForStageEnd[stage] && now > begins[stage - 1] - soon &&
         own.matchResult == Result::TMR_WIN;
}
