// A tournament's screen is gone back to only while the tournament is in the phase that it shows.
#include "app/scene_flow.h"
#include "app/tournament_state.h"
#include "tournament/shared/item_ban.h"

namespace {

using enum SceneFlow::SCENE::Type;
using enum Define::TOURNAMENT_STATE::Type;

int32_t tournament() { return tournaments().tournamentInfo.state(); }
int32_t league() { return tournaments()._leagueTournamentInfo.state(); }

SceneRegistration during(int32_t scene, int32_t (*phase)(), int32_t first, int32_t last) {
  return {scene,
          {.backTo = [=] { return first <= phase() && phase() <= last ? scene : int32_t(SCENE_LOBBY); }}};
}

int32_t toRegistration() {
  const bool stays = tournament() == TST_DOING_REGISTRATION || tournament() == TST_PREPARE_DOING_TOURNAMENT ||
                     tournamentItemBan()._eCurrentContentTiming() == TournamentItemBan::BeforeT2;
  return stays ? SCENE_TOURNAMENT_LOBBY : SCENE_LOBBY;
}

const SceneRegistration rules[] = {
    {SCENE_TOURNAMENT_LOBBY, {.backTo = toRegistration}},
    during(SCENE_TOURNAMENT_MATCH, tournament, TST_DOING_TOURNAMENT, TST_PREPARE_RESULTING),
    during(SCENE_TOURNAMENT_REWARD, tournament, TST_RESULTING, TST_RESULTING),
    during(SCENE_LEAGUE_TOURNAMENT_LOBBY, league, TST_DOING_REGISTRATION, TST_PREPARE_DOING_TOURNAMENT),
    during(SCENE_LEAGUE_TOURNAMENT_MATCH, league, TST_DOING_TOURNAMENT, TST_PREPARE_RESULTING),
    during(SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH, league, TST_DOING_TOURNAMENT, TST_PREPARE_RESULTING),
    during(SCENE_LEAGUE_TOURNAMENT_REWARD, league, TST_RESULTING, TST_RESULTING),
};

}  // namespace
