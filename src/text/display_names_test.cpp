#include "text/display_names.h"

#include <gtest/gtest.h>

#include "data/records/define.h"

namespace {

TEST(DisplayNames, OfToysFollowKindAndTeam) {
  using enum Define::ToyType::Type;
  EXPECT_EQ(util::GetToySpriteName(util::ToyIdToType(1234), 2), "icon_toy_doll_blue");
  EXPECT_EQ(util::GetToySpriteName(DOLL, 0), "icon_toy_doll_");
  EXPECT_EQ(util::GetToySpriteName(MESS, 1, "icon_toy_"), "mess");
  EXPECT_EQ(util::GetToySpriteName(util::ToyIdToType(7), 1, "icon_toy_"), "");
}

}  // namespace
