/*
 * Checks which windows count as running at time 100 and which end is reported.
 */
#include "rules/mix_hot_time.h"

#include <gtest/gtest.h>

#include "data/records/web_mall.h"

TEST(MixHotTime, RunsUntilTheEarliestEnd) {
  using Windows = std::vector<SKILLCARD_MIX_HOTTIME_INFO>;
  // Each window is an id, a start and an end. A start of -1 or exactly 100 does not run, nor does
  // an end of 100.
  const std::pair<Windows, std::optional<int64_t>> cases[] = {
      {{{1, 50, 200}}, 200},
      {{{1, -1, 200}}, {}},
      {{{1, 100, 200}}, {}},
      {{{1, 50, 100}}, {}},
      {{{1, 50, 300}, {2, 150, 200}}, 200},
      {{{1, 150, 200}, {2, 10, 20}}, {}},  // one that is over does not begin another
  };
  for (const auto& [windows, end] : cases) EXPECT_EQ(mixHotTimeEnd(windows, 100), end);
}
