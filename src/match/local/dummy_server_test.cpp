// The rules of a match on this device, on its real board:
//   0 start, 1 2 4 5 cities of one colour, 3 9 15 resorts, 6 prison, 7 8 10 11 cities, 12 reward, 18 tax
#include "match/local/dummy_server.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "engine/input.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/local/local_match.h"

namespace {

using Waiting = dummy_server::Waiting;

// The world is a member, so it exists before the constructor creates objects. The local match has
// to be set before the server and the match are added, and play() then runs on to the first roll.
struct LocalRules : testing::Test {
  LocalRules() {
    nextLocalMatch().emplace();
    engine::Object& place = engine::Object::create("MainMessage");
    server = &place.add<dummy_server>();
    main = &place.add<ingame_main>();
    main->LoadGamePlayData();
    play();
  }

  // Runs until the match has shown everything and the server is not between turns, for at most 200
  // frames or 4 seconds of game time. A timeout is reported as a failure, but the test goes on.
  void play() {
    for (int i = 0; i < 200; ++i) {
      world.frame(0.02);
      if (main->isIdle() && server->waiting() != Waiting::nextTurn) return;
    }
    ADD_FAILURE() << "the match does not go on";
  }
  // Sets the dice instead of leaving them to chance. If no roll is awaited, the assertion leaves
  // this helper but not the test that called it.
  void roll(int32_t first, int32_t second, int32_t third = 0) {
    ASSERT_EQ(server->waiting(), Waiting::roll);
    server->diceNum1 = first;
    server->diceNum2 = second;
    server->diceNum3 = third;
    server->DiceProcess();
    play();
  }
  // Walks there without doubles, around the board if need be.
  void goTo(int32_t block) {
    // Gives 1 to 24 steps, where 24 is a full round back to the same block. From 12 to 4 it is 16:
    // dice 1 and 2, and 13 on the third. For 3 steps or fewer a round is added, so 3 steps become
    // 1 + 2 + 24 = 27.
    const int32_t steps = (block - now().CurrentBlockId() + 24 - 1) % 24 + 1;
    roll(1, 2, steps > 3 ? steps - 3 : steps + 24 - 3);
  }
  Player& player(int64_t id) { return main->ExpectPlayer(id); }
  Player& now() { return player(server->CurrentPlayerID()); }
  // Changes the server and the match together, so that both start the next payment from the same
  // amount.
  void setMoney(int64_t id, int64_t money) { player(id).PlayMoney = server->infoOf(id)._playMoney = money; }

  engine::World world;
  dummy_server* server = nullptr;
  ingame_main* main = nullptr;
};

// The toll on block 4 is 500'000, taken from 10'000'000. The take-over uses up the single one that
// player 1 has.
TEST_F(LocalRules, WhoComesFirstOwnsAndWhoComesLaterPaysAndMayTakeOver) {
  ASSERT_EQ(server->CurrentPlayerID(), 2);
  goTo(4);
  EXPECT_EQ(main->ExpectBlock(4).Owner(), 2);
  ASSERT_EQ(server->CurrentPlayerID(), 1);
  goTo(4);
  EXPECT_EQ(player(1).PlayMoney, 9'500'000);
  EXPECT_EQ(player(2).PlayMoney, 10'500'000);

  ASSERT_EQ(server->waiting(), Waiting::buyout);
  server->BuyoutResultProcess(true, 4);
  play();
  EXPECT_EQ(main->ExpectBlock(4).Owner(), 1);
  EXPECT_EQ(player(1).GetBuyoutCount(), 0);
  EXPECT_EQ(server->CurrentPlayerID(), 2);
}

// Each of the three calls fails a different check: the wrong question, the right question about
// the wrong block, and a roll while an answer is due.
TEST_F(LocalRules, AnswersThatNobodyWaitsForChangeNothing) {
  goTo(4);
  goTo(4);
  ASSERT_EQ(server->waiting(), Waiting::buyout);
  server->LoanResultProcess(false);
  server->BuyoutResultProcess(true, 5);
  server->DiceProcess();
  play();
  EXPECT_EQ(server->waiting(), Waiting::buyout);
  EXPECT_EQ(player(1).PlayMoney, 9'500'000);
}

TEST_F(LocalRules, DoublesRollAgainAndTheThirdLeadsToPrison) {
  roll(2, 2);
  EXPECT_EQ(server->CurrentPlayerID(), 2);
  roll(2, 2);
  EXPECT_EQ(server->CurrentPlayerID(), 2);
  // From block 8 this would lead to block 10, but the third doubles put the player on 6 and end
  // the turn.
  roll(1, 1);
  EXPECT_EQ(player(2).CurrentBlockId(), 6);
  EXPECT_EQ(player(2).PrisonRemainedCount(), 3);
  EXPECT_EQ(server->CurrentPlayerID(), 1);
}

TEST_F(LocalRules, PrisonHoldsWhoNeitherPaysNorRollsDoubles) {
  roll(2, 2);
  roll(2, 2);
  roll(1, 1);
  goTo(12);
  ASSERT_EQ(server->waiting(), Waiting::prison);
  server->PrisonBreakResultProcess(false);
  // No doubles, so the roll uses up one of the three turns and the player stays put.
  roll(1, 2);
  EXPECT_EQ(player(2).CurrentBlockId(), 6);
  EXPECT_EQ(player(2).PrisonRemainedCount(), 2);
  // Player 1 already stands on 12 and walks a full round of 24.
  goTo(12);
  server->PrisonBreakResultProcess(true);
  play();
  EXPECT_EQ(player(2).PlayMoney, 9'000'000);
  goTo(12);
  EXPECT_EQ(player(2).CurrentBlockId(), 12);
}

TEST_F(LocalRules, TaxesWaitOnTheRewardBlock) {
  goTo(3);  // a resort
  goTo(13);
  // One resort in round 2 costs 1 x 100'000, and player 1 collects exactly that on block 12
  // afterwards.
  goTo(18);  // the second round
  EXPECT_EQ(player(2).PlayMoney, 9'900'000);
  goTo(12);
  EXPECT_EQ(player(1).PlayMoney, 10'100'000);
}

// Player 1 keeps going to the reward block, so that player 2 alone takes cities. The checks inside
// the second loop show that seven cities are not enough to win.
TEST_F(LocalRules, AWholeColourDoublesItsTollsAndTwoColoursWin) {
  for (const int32_t city : {1, 2, 4, 5}) {
    goTo(city);
    goTo(12);
  }
  for (const int32_t city : {1, 2, 4, 5}) {
    const BoardBlock& block = *main->GetBlock(city);
    EXPECT_EQ(main->GetBlockCurrentToll(&block), 2 * block.GetToll(block.Grade())) << city;
  }
  for (const int32_t city : {7, 8, 10, 11}) {
    EXPECT_FALSE(server->IsOver());
    goTo(city);
    // After the winning city no roll is awaited, and goTo would fail.
    if (!server->IsOver()) goTo(12);
  }
  EXPECT_EQ(server->Winner(), 2);
  EXPECT_TRUE(main->_isGameEnd);
}

// Each visit costs 500'000 with 100'000 at hand, so a loan is needed. The first two are granted,
// and the third time player 1 goes bankrupt without being asked.
TEST_F(LocalRules, LoansHelpUntilThereAreNoneAndThenSomebodyHasWon) {
  goTo(4);
  for (int loan = 0; loan < 2; ++loan) {
    setMoney(1, 100'000);
    goTo(4);
    EXPECT_EQ(player(1).PlayMoney, 0);
    ASSERT_EQ(server->waiting(), Waiting::loan);
    server->LoanResultProcess(true);
    play();
    EXPECT_EQ(player(1).PlayMoney, 5'000'000);
    goTo(12);
  }
  setMoney(1, 100'000);
  goTo(4);
  EXPECT_TRUE(player(1).Bankruptcy);
  EXPECT_EQ(server->Winner(), 2);
}

TEST_F(LocalRules, TheKeyTPassesTheTurnOn) {
  engine::Input::get().press('t');
  world.frame(0.02);
  engine::Input::get().endFrame();
  play();
  // The turn passes without a roll, so player 2 is still on the start block.
  EXPECT_EQ(server->CurrentPlayerID(), 1);
  EXPECT_EQ(player(2).CurrentBlockId(), 0);
}

// The role and the owner's id are set before the match is created, which reads its seats from
// them. Unlike LocalRules, this doesn't run ahead to a roll.
struct LocalTutorial : testing::Test {
  LocalTutorial() {
    global().takeRole({.learns = true});
    global().ownRecords().OwnerInfo.accountSeq = global().ownRecords().account_Seq = newcomer;
    engine::Object& place = engine::Object::create("MainMessage");
    server = &place.add<dummy_server>();
    main = &place.add<ingame_main>();
    main->LoadGamePlayData();
  }

  static constexpr int64_t newcomer = 70, tutor = 71;
  engine::World world;
  dummy_server* server;
  ingame_main* main;
};

TEST_F(LocalTutorial, SeatsTheOwnerSecondAndLeavesTheDiceToItsPhases) {
  const Player& owner = main->ExpectPlayer(newcomer);
  EXPECT_EQ(owner.SlotIndex, 1);
  EXPECT_EQ(owner.PlayMoney, 0);
  EXPECT_EQ(owner.VeyMoney, 260'000'000);
  EXPECT_FALSE(main->IsLocalPlayer(tutor));
  server->giveFirstTurn();
  // The button is pressed during the first turn, yet the server still waits for the roll
  // afterwards.
  main->OnDiceButton(50, false);
  EXPECT_EQ(server->waiting(), Waiting::roll);
}

// The lesson's phases only say what is offered.
TEST_F(LocalTutorial, DoesWhatTheNewcomerAnswers) {
  // Lets 5 seconds of game time pass without checking for idleness.
  const auto pass = [&] {
    for (int i = 0; i < 100; ++i) world.frame(0.05);
  };
  pass();
  server->takeTurn(dummy_server::pupilSlot);
  // Gives the city to the tutor on the server directly, so that there is something to take over
  // without playing up to it.
  server->blockAt(4).SetOwner(tutor);
  server->blockAt(4).SetGrade(1);
  main->OnUseBuyout(true, 4);
  pass();
  EXPECT_EQ(main->ExpectBlock(4).Owner(), newcomer);
  main->OnUseBetting(2, 4);
  pass();
  EXPECT_TRUE(server->blockAt(4).GetBuff(BUFF_TYPE::BFT_BETTING_TYPE_2));
  // The server and the match work out the toll separately, so this shows that the bet reached
  // both.
  EXPECT_EQ(main->GetBlockCurrentToll(main->GetBlock(4)), server->blockAt(4).CurrentToll());
}

}  // namespace
