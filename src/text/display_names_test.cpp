/*
 * Checks the sprite names that toys get from their kind, their team and a prefix, including a kind
 * whose name ignores both and an id without a name.
 */
#include "text/display_names.h"

#include <gtest/gtest.h>

#include "data/records/define.h"

namespace {

TEST(DisplayNames, OfToysFollowKindAndTeam) {
  using enum Define::ToyType::Type;
  using enum Define::TEAM_TYPE::Type;
  EXPECT_EQ(util::GetToySpriteName(util::ToyIdToType(1234), TEAM_BLUE), "icon_toy_doll_blue");
  EXPECT_EQ(util::GetToySpriteName(DOLL, TEAM_NONE), "icon_toy_doll_");
  EXPECT_EQ(util::GetToySpriteName(MESS, TEAM_RED, "icon_toy_"), "mess");
  EXPECT_EQ(util::GetToySpriteName(util::ToyIdToType(7), TEAM_RED, "icon_toy_"), "");
}

}  // namespace
