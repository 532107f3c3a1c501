#include "session/scene_catalogue.h"

#include "app/tournament_state.h"
#include "data/records/define.h"
#include "net/messages/friends.h"
#include "net/messages/login.h"
#include "testing/playing.h"

namespace {

struct SceneCatalogue : Playing {};

TEST_F(SceneCatalogue, ABracketsSceneAsksForTheTimeAndForgetsItsOwnResult) {
  struct LeagueBracket : CataloguedScene {
    LeagueBracket() : CataloguedScene(SCENE_LEAGUE_TOURNAMENT_MATCH) {}
  };
  static const engine::ComponentClass<LeagueBracket> registered{"LeagueBracket"};
  // The lobby has come to the last requests of its start.
  waitUntil([this] { return !servers().heard<P_CG_USER_RECOMMEND_INFO>().empty(); }, 40);
  using Result = Define::TOURNAMENT_MATCH_RESULT;
  cup()._tournamentResult = Result::TMR_WIN;
  league()._tournamentResult = Result::TMR_WIN;
  const size_t before = servers().heard<P_CG_SERVER_TIME>().size();
  engine::Object::create("bracket").add<LeagueBracket>(), pass(1);
  EXPECT_EQ(servers().heard<P_CG_SERVER_TIME>().size(), before + 1);
  EXPECT_EQ(league()._tournamentResult, Result::TMR_NONE);
  EXPECT_EQ(cup()._tournamentResult, Result::TMR_WIN);
}

}  // namespace
