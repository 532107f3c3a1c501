#include "tournament/shared/lobby_states.h"

#include "app/game_global.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "rules/tournament_rules.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/item_ban.h"
#include "ui/popup_manager.h"

namespace {

using enum Define::TOURNAMENT_LOBBY_STATE::Type;
using enum Define::FINAL_TOURNAMENT_LOBBY_STATE::Type;
using enum Define::TOURNAMENT_STATE::Type;

void to(SceneKind scene) { global().ChangeScene(scene); }

Define::TOURNAMENT_LOBBY_STATE::Type stateOf(const auto& bracket,
                                             Define::TOURNAMENT_LOBBY_STATE::Type withoutTable) {
  switch (bracket.state()) {
    case TST_DOING_REGISTRATION:
      return TOURNAMENT_REGIST;
    case TST_PREPARE_DOING_TOURNAMENT:
      return TOURNAMENT_WAIT_OPEN;
    case TST_DOING_TOURNAMENT: {
      const auto times = bracket.stageTimes();
      const bool plays = bracket.IsCurrentRoundApplicant();
      if (bracket.hasMatch() && times && times->canJoin(now())) return TOURNAMENT_MATCH_JOIN;
      if (!bracket.matchTableInfo) return plays ? TOURNAMENT_MATCH_MAP : withoutTable;
      return bracket.matchTableInfo->isPlayingGame ? TOURNAMENT_MATCH_WATCH : TOURNAMENT_MATCH_MAP;
    }
    case TST_PREPARE_RESULTING:
      return TOURNAMENT_MATCH_MAP;
    case TST_RESULTING:
      return TOURNAMENT_REWARD;
    default:
      return TOURNAMENT_NONE;
  }
}

// During one of the final's three games, counted from 0; FT_NONE at other times.
Define::FINAL_TOURNAMENT_LOBBY_STATE::Type stateOfGame(const SCHEDULE_FINAL_TOURNAMENT_TIME_INFO& times,
                                                       size_t game, const FinalTournamentInfo& theFinal) {
  const bool plays = theFinal.IsApplicantPlayer(),
             isDecided = theFinal.ClientScore() > static_cast<int32_t>(game);
  const auto& begins = times.timestampForStageBegin;
  const int64_t now = ::now(), begin = begins[game], end = times.timestampForStageEnd[game];
  const int64_t joinsEnd = util::finalJoinsEnd(times, game, plays);
  const int64_t afterLast = plays ? times.timestampForDoingMatchEnd : end;
  const int64_t next = game + 1 < begins.size() ? begins[game + 1] : afterLast;
  if (begin <= now && now < next && plays && isDecided) return FT_WAIT_NEXT;
  if (begin <= now && now < joinsEnd) return plays ? FT_MATCH_JOIN : FT_MATCH_PLAY_WAIT;
  if (joinsEnd <= now && now < end) return FT_MATCH_PLAY;
  return end <= now && now < next ? FT_WAIT_NEXT : FT_NONE;
}

Define::FINAL_TOURNAMENT_LOBBY_STATE::Type stateOfGames(const SCHEDULE_FINAL_TOURNAMENT_TIME_INFO& times,
                                                        const FinalTournamentInfo& theFinal) {
  const size_t last = times.timestampForStageBegin.size() - 1;
  for (size_t game = 0; game < last; ++game)
    if (const auto state = stateOfGame(times, game, theFinal); state != FT_NONE) return state;
  const bool areAllDecided = theFinal.IsFinalStage();
  return areAllDecided ? FT_WAIT_RESULT : stateOfGame(times, last, theFinal);
}

}  // namespace

Define::TOURNAMENT_LOBBY_STATE::Type tournamentLobbyStateNow() { return stateOf(cup(), TOURNAMENT_NONE); }

Define::TOURNAMENT_LOBBY_STATE::Type leagueTournamentLobbyStateNow() {
  return stateOf(league(), TOURNAMENT_MATCH_MAP);
}

Define::FINAL_TOURNAMENT_LOBBY_STATE::Type CurFinalTournamentLobbyState() {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  const FinalTournamentInfo& theFinal = finals();
  if (!times) return FT_NONE;
  switch (theFinal.State()) {
    case TST_DOING_REGISTRATION:
      return FT_PRESET;
    case TST_PREPARE_DOING_TOURNAMENT:
      return FT_BEFORE_MATCH;
    case TST_DOING_TOURNAMENT:
      return stateOfGames(*times, theFinal);
    case TST_PREPARE_RESULTING:
      return FT_WAIT_RESULT;
    case TST_RESULTING:
      return FT_RESULT;
    default:
      return FT_NONE;
  }
}

bool canChangeCupLoadouts() {
  const auto timing = TournamentItemBan::GetContentTiming(TournamentItemBan::Tournament);
  const auto& own = cup()._tournamentPlayInfo;
  return own && own->isApplyed &&
         (timing == TournamentItemBan::PresetT1 ||
          (timing == TournamentItemBan::PresetT2 && cup().isStillIn()));
}

void ChangeSceneTournament() {
  switch (cup().state()) {
    case TST_NONE:
      return to(SCENE::SCENE_LOBBY);
    case TST_DOING_REGISTRATION:
    case TST_PREPARE_DOING_TOURNAMENT:
      return to(SCENE::SCENE_TOURNAMENT_LOBBY);
    case TST_DOING_TOURNAMENT:
    case TST_PREPARE_RESULTING:
      return to(canChangeCupLoadouts() ? SCENE::SCENE_TOURNAMENT_LOBBY : SCENE::SCENE_TOURNAMENT_MATCH);
    case TST_RESULTING:
      NetworkProcess::Send_CG_TOURNAMENT_WINNER();
      return;
    default:
      return;
  }
}

void ChangeSceneLeagueTournament() {
  const int32_t state = league().state();
  if (state == TST_DOING_REGISTRATION || state == TST_PREPARE_DOING_TOURNAMENT)
    return to(SCENE::SCENE_LEAGUE_TOURNAMENT_LOBBY);
  PopupManager::CloseAllPopup();
  if (state == TST_NONE) return to(SCENE::SCENE_LOBBY);
  to(state == TST_RESULTING ? SCENE::SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH : leagueBracketScene());
}

SceneKind leagueBracketScene() {
  return league().IsFinalStage() ? SCENE::SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH
                                 : SCENE::SCENE_LEAGUE_TOURNAMENT_MATCH;
}
