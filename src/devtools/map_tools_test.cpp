/*
 * Plays scripted matches and uses the map tools in them through inspector lines, as a map maker
 * would, then checks the answers, the popup and the heights of blocks. The last test runs against
 * test servers instead and checks the command that reaches them. Each test adds its component
 * after the match has begun, because the tools refuse to work without a loaded one.
 */
#include "devtools/map_tools.h"

#include <gmock/gmock.h>

#include "data/records/rows_map.h"
#include "devtools/inspector.h"
#include "devtools/practice_command.h"
#include "match/entry/test_online.h"
#include "match/script/test_script.h"
#include "net/messages/lobby.h"

namespace {

using devtools::inspect;
using testing::AllOf;
using testing::HasSubstr;

struct MapTools : ScriptedMatch {};

TEST_F(MapTools, TellOfTheMatchAndItsBlocks) {
  begin("room seats=2\nblock 2 owner=2 grade=3");
  inspect("add MapTestController");
  inspect("MapTestController.InitMapData");
  // The call is repeated on purpose: the size of 2 below shows that the list is rebuilt and
  // doesn't grow.
  EXPECT_THAT(inspect("MapTestController.InitMapData"),
              AllOf(HasSubstr("player 1: Ada"), HasSubstr("Bruno")));
  EXPECT_EQ(devtools::MapTestController::Instance()->playerList().size(), 2u);
  EXPECT_THAT(inspect("MapTestController.InitMap4thBuffData"), HasSubstr("buff.buffID:1"));

  inspect("add MapBlockInfoController");
  const std::string told = inspect("MapBlockInfoController.Init 2");
  EXPECT_THAT(told, AllOf(HasSubstr("등급:3"), HasSubstr("owner:2"), HasSubstr("룸이주는배수:1")));
  // The expected toll comes from the match itself, so the test holds for any toll table.
  EXPECT_THAT(told, HasSubstr("최종값:" + std::to_string(main().GetBlockCurrentToll(&block(2)))));
  EXPECT_THAT(told, testing::Not(HasSubstr("버프타입")));
  BUFF_INFO buff;
  buff.buffType = 7;
  buff.value = 1.5;
  block(2).GetBuffControl().AddBuff(buff, false);
  // No new `Init` is needed, since the buffs are read from the block each time.
  EXPECT_THAT(inspect("MapBlockInfoController"), HasSubstr("버프타입:7 값:1.5"));
}

TEST_F(MapTools, OpenTheGuideOfAnyMap) {
  begin("room seats=2");
  inspect("add MapTestController");
  inspect("MapTestController.mapID=2");
  inspect("MapTestController.ShowMapGuide");
  pass(1);
  picture("map_guide_in_match");
  EXPECT_TRUE(shown("MAP_POPUP_GUIDE"));
}

TEST_F(MapTools, LetBlocksSinkUnderPlayersAndRiseAgain) {
  begin("room seats=2");
  const auto region = stage().GetRegion(player(1).CurrentBlockId());
  const float start = region->worldPosition().y;
  inspect("add BlockDownTest");
  inspect("BlockDownTest.Initialize");
  frame();
  EXPECT_NEAR(region->worldPosition().y, start - 0.02f, 1e-4);
  pass(2);
  // At 0.02 a frame the full depth of 0.5 takes 25 frames, and further ones must not sink the
  // block deeper.
  EXPECT_NEAR(region->worldPosition().y, start - 0.5f, 1e-4);
  picture("sunken_block");
  // Both players move, because a block rises only when no player stands on it.
  for (const int64_t id : {1, 2}) player(id).OverwriteCurrentBlock(5);
  pass(2);
  EXPECT_NEAR(region->worldPosition().y, start, 1e-4);
}

struct MapToolsOnline : testing::Test, OnlineClient {};

TEST_F(MapToolsOnline, AskForTheDiceThatATesterWants) {
  devtools::beginPracticeMatch();
  // `main()` can be null until the match exists, hence the check before the loading flag.
  passUntil([this] { return main() && main()->_isLoadEnd; });
  inspect("add MapTestController");
  inspect("MapTestController.dice.y=5");
  inspect("MapTestController.RollDice");
  pass(1);
  ASSERT_EQ(servers.heard<P_CG_CHEAT_COMMAND>().size(), 1u);
  // Only y was set, so x goes out with its default of 1.
  EXPECT_EQ(servers.heard<P_CG_CHEAT_COMMAND>()[0].command.view(), "fd 1 5");
}

}  // namespace
