// A tournament's screen is gone back to only while the tournament is in the phase that it shows.
#include "app/scene_flow.h"
#include "app/tournament_state.h"
#include "tournament/shared/lobby_states.h"

namespace {

using enum SceneFlow::SCENE::Type;
using enum Define::TOURNAMENT_STATE::Type;

int32_t phaseOfCup() { return cup().state(); }
int32_t phaseOfLeague() { return league().state(); }

// Both ends belong to the range, so the phases' values must rise in the order in which a
// tournament goes through them. The phase comes as a function because it has to be read at each
// call of backTo; a value would stay as it was when the table below was built.
SceneRegistration during(SceneKind scene, int32_t (*phase)(), int32_t first, int32_t last) {
  return {scene, {.backTo = [=] { return first <= phase() && phase() <= last ? scene : SCENE_LOBBY; }}};
}

// No plain range will do, as loadouts may also be changed in a phase outside these two.
SceneKind toRegistration() {
  const bool stays = phaseOfCup() == TST_DOING_REGISTRATION || phaseOfCup() == TST_PREPARE_DOING_TOURNAMENT ||
                     canChangeCupLoadouts();
  return stays ? SCENE_TOURNAMENT_LOBBY : SCENE_LOBBY;
}

// During the final it would only lead on to the final's screen.
SceneKind toLeagueBracket() {
  // The phase can still be one of these two while the final is on, so the stage has to be asked as
  // well.
  const bool stays = (phaseOfLeague() == TST_DOING_TOURNAMENT || phaseOfLeague() == TST_PREPARE_RESULTING) &&
                     !league().IsFinalStage();
  return stays ? SCENE_LEAGUE_TOURNAMENT_MATCH : SCENE_LOBBY;
}

const SceneRegistration rules[] = {
    {SCENE_TOURNAMENT_LOBBY, {.backTo = toRegistration}},
    during(SCENE_TOURNAMENT_MATCH, phaseOfCup, TST_DOING_TOURNAMENT, TST_PREPARE_RESULTING),
    during(SCENE_TOURNAMENT_REWARD, phaseOfCup, TST_RESULTING, TST_RESULTING),
    during(SCENE_LEAGUE_TOURNAMENT_LOBBY, phaseOfLeague, TST_DOING_REGISTRATION,
           TST_PREPARE_DOING_TOURNAMENT),
    {SCENE_LEAGUE_TOURNAMENT_MATCH, {.backTo = toLeagueBracket}},
    during(SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH, phaseOfLeague, TST_DOING_TOURNAMENT, TST_RESULTING),
    during(SCENE_LEAGUE_TOURNAMENT_REWARD, phaseOfLeague, TST_RESULTING, TST_RESULTING),
};

}  // namespace
