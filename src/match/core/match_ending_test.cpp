#include "app/match_entry.h"
#include "app/test_room.h"
#include "core/game_state.h"
#include "data/records/jackpot_data.h"
#include "items/owned/inventory.h"
#include "match/core/leaving.h"
#include "match/core/test_handlers.h"
#include "match/core/test_model.h"
#include "net/messages/match_turn.h"
#include "net/messages/packet_ids.h"

namespace {

using MatchEndingTest = Handlers;
using LeavingMessages = MatchModel;
using Type = Define::PLAY_TYPE;

TEST_F(MatchEndingTest, OfNewMatchesOnlyAPracticeThatBreaksUpLeadsOut) {
  const std::string broken = "MATCHING_NOTICE cause=3";
  begin("room views=0 playType=" + std::to_string(Type::PLAY_TYPE_AI_2) + "\nMATCHING_NOTICE cause=1");
  EXPECT_FALSE(global().Users.empty());
  testRoom().playType = Type::PLAY_TYPE_FREE_INDIVIDUAL_2;
  play(broken);
  EXPECT_FALSE(global().Users.empty());
  testRoom().playType = Type::PLAY_TYPE_AI_2;
  send(broken);
  frame();
  EXPECT_TRUE(global().Users.empty());
  EXPECT_EQ(global()._nextScene, GameGlobal::SCENE::SCENE_LOBBY);
}

TEST_F(MatchEndingTest, WhoComesBackToAMatchThatBreaksUpIsLedOut) {
  begin("room views=0 playType=" + std::to_string(Type::PLAY_TYPE_FREE_INDIVIDUAL_2));
  gameState<MatchEntry>().isContinueGame = true;
  send("MATCHING_NOTICE cause=3");
  frame();
  EXPECT_TRUE(global().Users.empty());
  EXPECT_EQ(global()._nextScene, GameGlobal::SCENE::SCENE_LOBBY);
}

TEST_F(LeavingMessages, WhoLeavesIsGoneAtOnceAndTheOthersSeeItInTime) {
  P_GC_EXIT_PLAY exit;
  exit.userId = 2;
  receive(exit);
  EXPECT_FALSE(player(2).IsExitPlayer);
  playAll();
  EXPECT_TRUE(player(2).IsExitPlayer);
  EXPECT_FALSE(global().Users.empty());

  exit.userId = 1;
  exit.playResult._exp = 30;
  receive(exit);
  EXPECT_EQ(global().OwnerInfo.exp, 30);
  EXPECT_TRUE(global().Users.empty());
  EXPECT_EQ(global()._nextScene, GameGlobal::SCENE::SCENE_LOBBY);
}

TEST_F(MatchEndingTest, TheEndBooksWhatTheMatchHasBrought) {
  open();
  play(
      "GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=2 playResultInfoList[0]._exp=9 "
      "playResultInfoList[1]._playerId=1 playResultInfoList[1]._exp=40 "
      "playResultInfoList[1]._useSecondDiceBoostBonusCount=2 playResultInfoList[1]._jackpotAccumedVey=777");
  EXPECT_EQ(global().OwnerInfo.exp, 40);
  EXPECT_EQ(global().EquipInfo.boostBonusTotalCount, 1);
  EXPECT_EQ(gameState<JACKPOT_DATA>().AccumedVey(), 777);
}

TEST_F(MatchEndingTest, TheEndTellsHowManyMatchesGoodsOnTrialHaveLeft) {
  open();
  USER_ITEM_GOODS goods;
  goods.iteminfo_ID = 1;
  goods.trialtime = 5;
  for (goods.seq = 71; goods.seq <= 72; ++goods.seq) inventory().AddOrUpdateGoods(goods, false);
  ASSERT_TRUE(inventory().GetGoods(71));
  play(
      "GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=1 "
      "playResultInfoList[0]._goodsSeqs=71,72,73 playResultInfoList[0]._goodsUseCount=0,-1,2");
  EXPECT_EQ(inventory().GetGoods(71)->_userItemGoods.trialtime, 0);
  EXPECT_EQ(inventory().GetGoods(72)->_userItemGoods.trialtime, 5);
}

TEST_F(MatchEndingTest, AnExitWaitsUntilTheBankruptHasTheWayOutButNotBeyondTheEnd) {
  begin("room seats=4\nseat 1 _playMoney=0");
  send("BANKRUPT playerID=1\nEXIT_PLAY userId=3");
  pass(0.15);
  EXPECT_TRUE(player(1).Bankruptcy);
  EXPECT_FALSE(player(3).IsExitPlayer);
  send("GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=1");
  settle();
  EXPECT_TRUE(player(3).IsExitPlayer);
}

TEST_F(MatchEndingTest, WhoMayNotLeaveHasNoNextMatchYet) {
  begin();
  main().notes<NextMatch>().asked.emplace();
  send("ERROR errorCode=" + std::to_string(PACKET_ERROR_CODE::ERROR_EXIT_PLAY));
  frame();
  EXPECT_FALSE(main().notes<NextMatch>().asked);
}

TEST_F(MatchEndingTest, WhoLeavesAfterAWishForAnotherMatchWentUnansweredGoesToTheLobby) {
  begin();
  main().notes<NextMatch>().asked.emplace();
  main().GiveUp(false);
  EXPECT_FALSE(main().notes<NextMatch>().asked);
}

}  // namespace
