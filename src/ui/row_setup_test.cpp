#include "ui/row_setup.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "widgets/label.h"
#include "widgets/test_screen.h"

namespace {

using engine::Object;
using engine::Ref;

struct RowSetup : testing::Test, widget::TestScreen {};

TEST_F(RowSetup, BlanksWhatIsThere) {
  auto& name = Object::create("name", &anchor).add<widget::Label>();
  name.setText("Fox");
  util::SetEmpty(Ref<widget::Label>(name), Ref<widget::Label>());
  EXPECT_EQ(name.text(), "");
}

TEST_F(RowSetup, TheNewMarkIsHiddenFromReviewers) {
  Object& mark = Object::create("new", &anchor);
  const auto& count = Object::create("label", &mark).add<widget::Label>();
  util::SetActiveNew(anchor, false);
  EXPECT_FALSE(mark.active());
  util::SetActiveNew(anchor, true, 3), util::SetActiveNew(anchor, true);
  EXPECT_TRUE(mark.active());
  EXPECT_EQ(count.text(), "3");
  global()._versionServerType = VERSION_SERVER_TYPE::REVIEW;
  util::SetActiveNew(anchor, true, 4);
  EXPECT_FALSE(mark.active());
  EXPECT_EQ(count.text(), "4");
}

}  // namespace
