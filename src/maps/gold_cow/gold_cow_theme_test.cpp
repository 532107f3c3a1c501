#include "match/core/gold_cow.h"
#include "match/script/test_script.h"

namespace {

using GoldCowTest = ScriptedMatch;

TEST_F(GoldCowTest, OnlyWhoLosesItToAnOpponentIsTold) {
  begin("room teams=1\nblock 3 type=16");
  for (const auto& [to, isTold] : {std::pair{1, false},
                                   {1, false},
                                   {2, false},
                                   {3, false},
                                   {1, false},
                                   {-1, false},
                                   {1, false},
                                   {4, true}}) {
    giveGoldCow(main(), to);
    pass(0.4);
    EXPECT_EQ(shown("gold_cow_lose_alert").alive(), isTold) << to;
  }
  picture("match_gold_cow_lost");
  pass(2);
  EXPECT_FALSE(shown("gold_cow_lose_alert"));
}

}  // namespace
