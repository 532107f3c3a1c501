#include "match/core/test_handlers.h"

namespace {

using testing::ElementsAre;
using MoveHandlers = Handlers;
using enum BUFF_TYPE::Type;

TEST_F(MoveHandlers, CitiesGrowAtTheStartAsFarAsBuffsLetThem) {
  open("block 1 owner=1 grade=1\nblock 2 owner=1 grade=2\nblock 4 owner=1 grade=1\nblock 3 owner=1 grade=1");
  put(2, BFT_FIX_BLOCK_GRADE, 2, 1);  // an opponent's buff holds the grade, even below what stands there
  put(4, BFT_FIX_BLOCK_GRADE, 1, 1);  // a buff of the owner does not
  const auto passStart = [&] {
    player(1).OverwriteCurrentBlock(23);
    play("PASS_START playerID=1 blockId=0 increaseGrade=1");
    walk(1, 2);
    return std::vector{block(1).Grade(), block(2).Grade(), block(4).Grade(), block(3).Grade()};
  };
  carry(1, BFT_LIMIT_UPGRADE_BLOCK);
  EXPECT_THAT(passStart(), ElementsAre(1, 2, 1, 1));
  carry(1, BFT_WANTED_UNTIL_PASS_START);
  EXPECT_THAT(passStart(), ElementsAre(2, 1, 2, 1));
  EXPECT_EQ(player(1).GetBuffInfo().buffType, BFT_NONE);
  carry(1, BFT_MOVE_TO_BLOCK_PASS_START);
  passStart();
  EXPECT_EQ(player(1).GetBuffInfo().buffType, BFT_NONE);
  EXPECT_EQ(player(1).PlayInfo()._countOfPassStartBlock, 3);
}

TEST_F(MoveHandlers, WhatWaitsOnABlockHappensWhereThePieceReallyGoes) {
  open();
  std::vector<int32_t> met;
  for (const int32_t id : {2, 4, 8}) block(id).AddBlockAction(1, [&met, id] { met.push_back(id); });
  walk(1, 3, "fakeStep=5");
  EXPECT_THAT(met, ElementsAre(2));
  walk(1, 5, "fakeStep=0");
  EXPECT_THAT(met, ElementsAre(2, 4, 8));
}

TEST_F(MoveHandlers, ABlessingRaisesTheCitiesThatArePassedButNotTheLast) {
  open("block 1 owner=2 grade=1\nblock 3 owner=2 grade=1\nblock 4 owner=1 grade=1");
  carry(1, BFT_MOVE_THE_BLESSING, 1);
  walk(1, 4);
  EXPECT_THAT((std::vector{block(1).Grade(), block(2).Grade(), block(3).Grade(), block(4).Grade()}),
              ElementsAre(2, 0, 1, 1));
}

TEST_F(MoveHandlers, OneSnakeTakesTheGrowthAtTheStartForItsMasterAndOneSharesIt) {
  open("block 1 owner=1 grade=1\nblock 2 owner=2 grade=1");
  for (const auto& [snake, own] : {std::pair{BFT_TRICK_EYES_SNAKE, 1}, {BFT_BLIND_EYES_SNAKE, 2}}) {
    play("ADD_TAME_TO_CHAR targetPlayerID=1 triggerPlayerID=2 turnCount=3 buffType=" + std::to_string(snake) +
         "\nPASS_START playerID=1 blockId=0 increaseGrade=1");
    block(0).CastBlockAction(1);
    EXPECT_EQ(block(1).Grade(), own) << snake;
    EXPECT_EQ(block(2).Grade(), 2) << snake;
    player(1).TameBuff.RemoveTameBuff(snake);
    block(2).SetGrade(1, false);
  }
}

}  // namespace
