/*
 * Sends a story mode start through the encoder and back, and checks which AI users survive the way
 * by seat.
 */
#include "net/messages/matching.h"

TEST(StoryMessages, OnlyEmptySeatsAreLeftOut) {
  P_GC_STORYMODE_GAME_START sent, read;
  const int64_t accounts[] = {7, 0, -1, -1};
  for (size_t seat = 0; seat < std::size(accounts); ++seat) sent.userInfo[seat].accountSeq = accounts[seat];
  sent.mapStoryModeAiUserSeq = {{7, 1}, {0, 2}, {-1, 3}};
  data::decode(read, data::encode(sent));
  // The 2 of account 0 is gone, and the two seats of -1 have become one entry again.
  EXPECT_THAT(read.mapStoryModeAiUserSeq, testing::ElementsAre(testing::Pair(-1, 3), testing::Pair(7, 1)));
}
