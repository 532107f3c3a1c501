#include "data/records/user_items.h"

#include <gtest/gtest.h>

#include "data/records/rows_skillcard_upgrade.h"

namespace {

TEST(UserItems, TranscendedSkillCardsHaveALevelByTheirExperience) {
  const std::vector<SKILLCARD_TRANSCEND_REQUIRE_EXP_INFO> steps = {
      {1, 100, false}, {2, 300, false}, {3, 600, true}};
  const std::pair<int32_t, int32_t> cases[] = {{99, 0}, {100, 1}, {299, 1}, {600, 3}, {10000, 3}};
  for (auto [exp, level] : cases) {
    USER_ITEM_SKILL card;
    card.transcendExp = exp;
    EXPECT_EQ(card.GetTranscendLevel(steps), level) << exp;
  }
}

}  // namespace
