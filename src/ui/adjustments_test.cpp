/*
 * Checks `CenterOn` with a list of twenty rows, placed 100 apart and 30 to the side.
 */
#include "ui/adjustments.h"

#include <gtest/gtest.h>

#include "engine/assets.h"
#include "widgets/scroll_view.h"
#include "widgets/test_screen.h"

namespace {

using engine::Object;

struct Adjustments : testing::Test, widget::TestScreen {};

TEST_F(Adjustments, AListCentresOnAChildAsFarAsItsEndsAllow) {
  const auto screen = engine::assets::instantiate("Prefab/KIT_SAMPLES", &anchor);
  Object& list = *screen->find("Anchor/list");
  Object& view = *list.find("ScrollView");
  std::vector<Object*> rows;
  for (int i = 0; i < 20; ++i) {
    rows.push_back(&Object::create("row", &view));
    rows.back()->add<widget::Widget>().setSize(100, 100);
    rows.back()->setPosition({30, -100.f * i, 0});
  }
  // The sum is the row's place after scrolling: row 10 lies at -1000, so the view has to reach
  // 1000.
  const auto placeOf = [&](int row) {
    util::CenterOn(list, *rows[row]);
    return view.position() + rows[row]->position();
  };
  EXPECT_NEAR(placeOf(10).y, 0, 1);
  EXPECT_EQ(placeOf(10).x, 30) << "it scrolls only up and down";
  // Nothing follows the last row, so the bounds stop it below the middle.
  EXPECT_LT(placeOf(19).y, -100);
}

}  // namespace
