#include "tournament/shared/stage_watch.h"

#include "app/game_global.h"
#include "app/tournament_state.h"
#include "core/singleton_obj.h"
#include "core/time_manager.h"
#include "net/game/wire.h"
#include "session/disconnect.h"

namespace {

// Who has won goes on from the match to the next one. Who has lost is still told so.
void forgetResult(auto& bracket) {
  using Result = Define::TOURNAMENT_MATCH_RESULT;
  if (!global().isIn(SCENE::SCENE_GAME) || bracket._tournamentResult != Result::TMR_LOSE)
    bracket._tournamentResult = Result::TMR_NONE;
}

void beginCupStage() {
  if (!global().isIn(SCENE::SCENE_TOURNAMENT_MATCH, SCENE::SCENE_TOURNAMENT_ROOM))  // these ask by themselves
    NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_INFO(cup().stage());
  forgetResult(cup());
}

void beginLeagueStage() {
  if (!global().isIn(SCENE::SCENE_LEAGUE_TOURNAMENT_MATCH, SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM))
    NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO(league().stage());
  forgetResult(league());
}

std::optional<int64_t> cupBegin(int32_t stage) {
  const auto& info = cup().info;
  return info ? std::optional(info->timestampForStageBegin[stage]) : std::nullopt;
}

std::optional<int64_t> leagueBegin(int32_t stage) {
  return league().info && league().timeInfo ? std::optional(league().timeInfo->stageStartTime[stage])
                                            : std::nullopt;
}

// A match stays on the screen while its connection is restored, and the servers take no question before the login.
bool isLoggedIn() {
  return net::isConnected() && !connection().useDirectReconnectGame &&
         !global().isIn(SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE);
}

struct StageWatch : SingletonObj<StageWatch> {
  static engine::Routine follow(int32_t stage, std::optional<int64_t> (*beginOf)(int32_t),
                                void (*beginStage)()) {
    while (stage >= 0) {
      const auto begin = beginOf(stage);
      if (!begin) co_return;
      if (*begin < now() && isLoggedIn()) {
        beginStage();
        --stage;
      }
      co_await engine::seconds(0.5);
    }
  }
};
const engine::ComponentClass<StageWatch> registered{"TournamentStageWatch"};

}  // namespace

void CheckStageUpdate() {
  if (!cup().info) return;
  StageWatch& watch = StageWatch::Instance();
  watch.restart(StageWatch::follow(cup().stageIndex(), cupBegin, beginCupStage), "CheckStage");
}

void CheckLeagueTournamentStageUpdate() {
  if (!league().info) return;
  StageWatch& watch = StageWatch::Instance();
  watch.restart(StageWatch::follow(league().stageIndex(), leagueBegin, beginLeagueStage),
                "CheckLeagueTournamentStage");
}
