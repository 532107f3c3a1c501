#include "app/remembered.h"
#include "app/test_room.h"
#include "match/core/test_model.h"
#include "match/script/test_script.h"

namespace {

using IngameMain = ScriptedMatch;
using MatchStart = MatchModel;

TEST_F(IngameMain, OpenChoicesEndWithTheOwnThrowAndWithAutoPlay) {
  begin("room views=0\nGIVE_TURN toId=2 remainedCycle=9");
  int ends = 0;
  main().at<OpenChoicesEnd>(main(), [&](OpenChoicesEnd) { ++ends; });
  play("THROW_DICE playerID=2 dice1=1");
  EXPECT_EQ(ends, 0);
  play(
      "GIVE_TURN playerID=2 toId=1 remainedCycle=9\nTHROW_DICE playerID=1 dice1=1\nTHROW_DICE playerID=1 "
      "dice1=1");
  EXPECT_EQ(ends, 1);
  play("AUTO_PLAY playerID=1 on=true\nAUTO_PLAY playerID=1 on=true\nAUTO_PLAY playerID=1 on=false");
  EXPECT_EQ(ends, 2);
}

struct AwaitedResult : IngameMain, testing::WithParamInterface<std::pair<Define::PLAY_TYPE::Type, bool>> {};

TEST_P(AwaitedResult, IsThatOfAMatchThatMayCostSomething) {
  const auto& [playType, isAwaited] = GetParam();
  begin("room views=0 playType=" + std::to_string(playType));
  EXPECT_EQ(remembered::awaitsResult, isAwaited);
}
INSTANTIATE_TEST_SUITE_P(
    Kinds, AwaitedResult,
    testing::Values(std::pair(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO, true),
                    std::pair(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_GUILD_MINOR, true),
                    std::pair(Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2, false)));

TEST_F(MatchStart, AMatchWithoutABoardLeadsBackToTheLobby) {
  expectError("there is no board");
  testRoom().mapID = 99;
  main.LoadGamePlayData();
  EXPECT_FALSE(main._isLoadEnd);
  EXPECT_EQ(global()._nextScene, GameGlobal::SCENE::SCENE_LOBBY);
}

}  // namespace
