/*
 * Checks what a ladder grade becomes on its way through encode and decode.
 */
#include "data/records/match_history.h"

#include <gtest/gtest.h>

namespace {

TEST(GameRecords, CountAMissingLadderGradeAsTheLowest) {
  // Pairs of the sent and the kept grade; 8 is bronze.
  const std::pair<int32_t, int32_t> cases[] = {{0, 8}, {-3, 8}, {3, 3}};
  for (auto [sent, kept] : cases) {
    USER_GAME_RECORD from, to;
    from.ladder_grade = sent;
    data::decode(to, data::encode(from));
    EXPECT_EQ(to.ladder_grade, kept);
  }
}

}  // namespace
