/*
 * Gives readMatchLog good and bad entries together and checks the order, the omissions and the
 * kinds of the used items.
 */
#include "data/records/match_log.h"

#include <gtest/gtest.h>

#include "testing/log_watch.h"

namespace {

TEST(MatchLog, PutsTheNewestFirstAndLeavesOutWhatCannotBeRead) {
  const auto matches = readMatchLog({
      R"({"room": {"mapId": 1, "roomStartTime": 300}})",  // a number where a text belongs
      R"({"room": {"mapId": 2, "roomStartTime": "100"}})",
      "",  // an entry of the service's list that was no text
      "not a match",
      R"("a text")",
      R"({"room": {"mapId": 4, "roomStartTime": "200"}, "players": [{"exp": "9007199254740993"}],
               "use_items": [{"itemType": 9, "skillId": 1234, "mastery": null},
                             {"itemType": 22, "goodsId": 5}, {"itemType": 4}]})",
  });
  std::vector<int32_t> maps;
  for (const auto& match : matches) maps.push_back(match.room.mapId);
  // The start times count as 200, 100 and 0, because the plain 300 of map 1 is not accepted.
  ASSERT_EQ(maps, (std::vector<int32_t>{4, 2, 1}));

  // This is 2^53 + 1, which a double cannot hold, so the check fails if the number passes through
  // one.
  EXPECT_EQ(matches[0].players.at(0).exp, 9007199254740993);
  const auto& uses = matches[0].use_items;
  ASSERT_EQ(uses.size(), 3u);
  EXPECT_EQ(uses[0].skillCard.value().skillId, 1234);
  EXPECT_EQ(uses[1].goods.value().goodsId, 5);
  // Kind 9 is a skill card and 22 a goods item; 4 is neither and gets no record.
  EXPECT_FALSE(uses[1].skillCard || uses[2].skillCard || uses[2].goods);
}

}  // namespace
