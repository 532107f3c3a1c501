#include "match/popups/block_info.h"
#include "match/script/test_script.h"
#include "widgets/panel.h"

namespace {

struct MusicalTest : ScriptedMatch {};

TEST_F(MusicalTest, BlocksAreNotReadBehindTheCurtain) {
  begin("room seats=2 mapID=128");
  const BlockInfo& card = *main().object().get<BlockInfo>();
  send("UPDATE_MUSICAL_MISSION missionId=2 playerId=1,2");
  pass(1);
  tapBlock(4);
  pass(0.5);
  EXPECT_FALSE(card.IsShowBlockInfoPopup());
  settle();
  tapBlock(4);
  pass(0.5);
  EXPECT_TRUE(card.IsShowBlockInfoPopup());
}

TEST_F(MusicalTest, TheLeadMakesRoomForTheDiceAndComesBack) {
  begin("room seats=2 mapID=128\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2 diceId=1");
  play("UPDATE_MUSICAL_MAINACTOR preActorId=-1 mainActorId=1 mainActorChangeTurn=3");
  const auto lead = shown("INGAME_PLAYER_BROADWAY")->get<widget::Panel>();
  EXPECT_FLOAT_EQ(lead->alpha(), 1);
  send("THROW_DICE playerID=1 dice1=1 dice2=3 throwDiceId=1");
  EXPECT_TRUE(passUntil([&] { return lead->alpha() < 0.1f; }, 3));
  settle();
  pass(0.5);
  EXPECT_FLOAT_EQ(lead->alpha(), 1);
}

}  // namespace
