#include "data/records/team_tag_records.h"

#include <gtest/gtest.h>

namespace {

TEST(TeamTagRecords, OpenTheMatchByTheClock) {
  TEAM_TAG_INFO info;
  info._teamTagTournament._teamTagStartTime = 1000;
  info._teamTagTournament._rewardEndTime = 9000;
  const std::pair<int64_t, bool> open[] = {{939, false}, {940, true}, {9059, true}, {9060, false}};
  for (auto [now, isOpen] : open) EXPECT_EQ(info.IsOpen(now), isOpen) << now;

  // The second day's registration ends the first day.
  info._matchTimeInfos.fill({9999, 9999, 9999, 9999, 9999, 9999});
  info._matchTimeInfos[0] = {100, 200, 200, 300, 300, 400};
  info._matchTimeInfos[1] = {350, 500, 500, 600, 600, 700};
  const std::pair<int64_t, bool> match[] = {
      {203, false}, {204, true}, {354, true}, {355, false}, {504, true}};
  for (auto [now, isTime] : match) EXPECT_EQ(info.IsMatchTime(now), isTime) << now;

  info.Release();
  EXPECT_FALSE(info.IsOpen(2000));
  EXPECT_FALSE(info.IsMatchTime(204));
}

TEST(TeamTagRecords, DecideAGroupByThreeWins) {
  const std::pair<std::array<int32_t, 6>, bool> cases[] = {
      {{1, 1, 1, 0, 0, 0}, true}, {{0, 0, 1, 1, 1, 1}, true}, {{1, 1, 0, 1, 1, 0}, false}};
  for (const auto& [states, isEnd] : cases) {
    TEAM_TAG_TOURNAMENT_GROUP_INFO group;
    for (int i = 0; i < 6; ++i) group._players[i]._winState = states[i];
    EXPECT_EQ(group.IsMatchEnd(), isEnd);
  }
  const TEAM_TAG_TOURNAMENT_GROUP_INFO empty;
  EXPECT_FALSE(empty.IsMatchEnd());
  int32_t blue = 5, red = 5;
  empty.GetMatchResult(blue, red);
  EXPECT_EQ(std::pair(blue, red), std::pair(0, 0));
}

}  // namespace
