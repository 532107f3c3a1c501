#include "match/core/causes.h"
#include "match/core/gold_cow.h"
#include "match/core/test_handlers.h"
#include "match/core/test_model.h"
#include "net/messages/match_board.h"

namespace {

using testing::ElementsAre;
using BlockHandlers = Handlers;
using BlockMessages = MatchModel;
using enum BUFF_TYPE::Type;

TEST_F(BlockHandlers, AChangeOfOwnerByItsCauseAndGrade) {
  open();
  struct Case {
    const char* change;
    int64_t owner;
    int32_t grade;
    bool isGhost = false;
  };
  for (const Case& c : {Case{"newOwnerID=2 grade=1 causeType=-1", 2, 1},
                        {"newOwnerID=2 grade=3 causeType=300059", 2, 3},
                        {"newOwnerID=2 grade=1 causeType=30004", 2, 1},
                        {"newOwnerID=2 grade=1 causeType=5002", 1, 2},
                        {"newOwnerID=2 grade=0 causeType=-1", 1, 2},
                        {"newOwnerID=1 grade=1 causeType=25", 1, 2},
                        {"newOwnerID=-1 grade=0 causeType=-1", -1, 0},
                        {"newOwnerID=-1 grade=2 causeType=-1", -1, 2, true}}) {
    block(1).SetOwnerAndGrade(1, 2, false, -1);
    play(std::string("CHANGE_BLOCK_OWNER playerID=2 blockID=1 ") + c.change);
    EXPECT_EQ(block(1).Owner(), c.owner) << c.change;
    EXPECT_EQ(block(1).Grade(), c.grade) << c.change;
    EXPECT_EQ(block(1).IsGhost, c.isGhost) << c.change;
  }
  play("CHANGE_BLOCK_OWNER playerID=2 blockID=1 newOwnerID=2 grade=2 causeType=-1");
  EXPECT_TRUE(block(1).IsEnemyBlock(1)) << "the ghost is somebody's again";
}

TEST_F(BlockHandlers, WhereFreeBlocksKeepTheirGradeItAlsoFalls) {
  open("map mapAbilityID=42\nblock 1 owner=1 grade=3");
  play("CHANGE_BLOCK_OWNER playerID=2 blockID=1 newOwnerID=-1 grade=3 causeType=-1");
  play("CHANGE_BLOCK_GRADE playerID=2 blockID=1 grade=2 causeType=-1");
  EXPECT_EQ(block(1).Owner(), -1);
  EXPECT_EQ(block(1).Grade(), 2);
}

TEST_F(BlockHandlers, AnImprintsChangeOfOwnerWaitsForItsAlertAndHoldsNothingUp) {
  open();
  const engine::Completion alertOver;
  main().at<ImprintTakesBlock>(main(),
                               [&](const ImprintTakesBlock&) -> engine::Pending { return alertOver; });
  play("CHANGE_BLOCK_OWNER playerID=1 blockID=1 newOwnerID=1 grade=1 causeType=30004");
  EXPECT_EQ(block(1).Owner(), -1);
  alertOver.complete();
  frame();
  EXPECT_EQ(block(1).Owner(), 1);
}

TEST_F(BlockHandlers, AnImprintTakesItsBlockAlsoWhenItsAlertNeverEnds) {
  open();
  const engine::Completion never;
  main().at<ImprintTakesBlock>(main(), [&](const ImprintTakesBlock&) -> engine::Pending { return never; });
  play("CHANGE_BLOCK_OWNER playerID=1 blockID=1 newOwnerID=1 grade=1 causeType=30004");
  pass(9);
  EXPECT_EQ(block(1).Owner(), -1);
  pass(2);
  EXPECT_EQ(block(1).Owner(), 1);
}

TEST_F(BlockHandlers, ATakenResortLeavesTheOthersAtTheirNumber) {
  open("block 3 owner=1 grade=3\nblock 9 owner=1 grade=3\nblock 15 owner=1 grade=3");
  play("CHANGE_BLOCK_OWNER playerID=2 blockID=9 newOwnerID=2 grade=1 causeType=-1");
  EXPECT_THAT((std::vector{block(3).Grade(), block(9).Grade(), block(15).Grade()}), ElementsAre(2, 1, 2));
}

TEST_F(BlockHandlers, ThePartnerOfABankruptKeepsTheResortsButNotTheCow) {
  open(
      "seat 1 _playMoney=0\nblock 3 owner=1 grade=3\nblock 9 owner=2 grade=3\nblock 15 owner=2 grade=3\n"
      "block 1 owner=2 grade=1\nblock 2 owner=3 grade=1",
      "seats=4 teams=1");
  giveGoldCow(main(), 1);
  put(1, BFT_GOLD_COW, 2, 2);
  put(2, BFT_WALL, 1, 1);
  play("BANKRUPT playerID=1");
  EXPECT_THAT((std::vector{block(9).Grade(), block(15).Grade()}), ElementsAre(2, 2));
  EXPECT_TRUE(block(3).IsGhost);
  EXPECT_EQ(block(3).Owner(), -1);
  EXPECT_EQ(main().state<GoldCow>().GoldCowPlayerID, -1);
  EXPECT_EQ(valueOf(1, BFT_GOLD_COW), -1);
  EXPECT_EQ(valueOf(2, BFT_WALL), -1);
}

TEST_F(BlockMessages, AFreeBlockHasItsNewOwnerWhileThatIsStillAnnounced) {
  struct Listener : engine::Component {};
  auto& listener = engine::Object::create("listener").add<Listener>();
  int64_t announced = -1;
  int taken = 0;
  main.at<OwnerChanges>(listener,
                        [&](const OwnerChanges& change) { announced = block(change.blockId).Owner(); });
  block(4).msgGetResort.listen(listener, [&](const BoardBlock&, int64_t) { ++taken; });
  block(5).msgGetBuilding.listen(listener, [&](const BoardBlock&, int64_t, bool, int32_t) { ++taken; });
  for (const int32_t id : {4, 5}) {
    P_GC_CHANGE_BLOCK_OWNER change;
    change.blockID = id;
    change.newOwnerID = 2;
    change.grade = 1;
    change.causeType = -1;
    announced = -1;
    receive(change);
    playAll();
    EXPECT_EQ(announced, 2) << "block " << id;
  }
  EXPECT_EQ(taken, 2);
}

}  // namespace
