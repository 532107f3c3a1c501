#include "session/scene_catalogue.h"

#include "app/tournament_state.h"
#include "data/records/define.h"
#include "lobby/start_up/test_visits.h"
#include "net/messages/login.h"

namespace {

using SceneCatalogue = LobbyVisits;

TEST_F(SceneCatalogue, ABracketsSceneAsksForTheTimeAndForgetsItsOwnResult) {
  struct LeagueBracket : CataloguedScene {
    LeagueBracket() : CataloguedScene(SCENE_LEAGUE_TOURNAMENT_MATCH) {}
  };
  static const engine::ComponentClass<LeagueBracket> registered{"LeagueBracket"};
  start(), waitForStart();
  using Result = Define::TOURNAMENT_MATCH_RESULT;
  cup()._tournamentResult = Result::TMR_WIN;
  league()._tournamentResult = Result::TMR_WIN;
  const size_t before = asked<P_CG_SERVER_TIME>();
  engine::Object::create("bracket").add<LeagueBracket>(), pass(1);
  EXPECT_EQ(asked<P_CG_SERVER_TIME>(), before + 1);
  EXPECT_EQ(league()._tournamentResult, Result::TMR_NONE);
  EXPECT_EQ(cup()._tournamentResult, Result::TMR_WIN);
}

}  // namespace
