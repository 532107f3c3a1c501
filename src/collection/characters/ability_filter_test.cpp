/*
 * Follows a player's taps through the popup: cancelling hands back nothing, and unticking one
 * ability unticks the first row until it is ticked again.
 */
#include "collection/characters/ability_filter.h"

#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

using AbilityFilter = Playing;

TEST_F(AbilityFilter, HandsBackItsMarks) {
  AbilityFilterArg::Marks marks;
  const auto ask = [&] {
    open({.popupType = PopupType::ABILITY_CONDITIONS_POPUP_BOOK,
          .arg = AbilityFilterArg{.OnConfirmCallback = [&](const auto& chosen) { marks = chosen; }}});
  };
  ask();
  tap("list_1");
  tap("btn_cancel");
  EXPECT_TRUE(marks.empty());
  ask();
  tap("list_2");
  picture("ability_filter");
  EXPECT_FALSE(sees("list_1/checkicon"));
  tap("list_2");
  EXPECT_TRUE(sees("list_1/checkicon"));
  // Everything is ticked here, so this one tap unticks all rows before they are handed back.
  tap("list_1");
  tap("btn_ok");
  ASSERT_GE(marks.size(), 2u);
  EXPECT_EQ(marks.front(), std::pair(AbilityFilterArg::all, false));
  EXPECT_FALSE(marks[1].second);
}

}  // namespace
