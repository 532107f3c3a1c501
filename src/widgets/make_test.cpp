#include "widgets/make.h"

#include "widgets/test_widgets.h"
#include "widgets/texture.h"

namespace widget {
namespace {

using engine::Object;
using engine::Screen;
using MakeTest = WidgetTest;

TEST_F(MakeTest, CopiesShowTheSame) {
  constexpr uint32_t green = 0x00FF00;
  Object& row = Object::create("row", &root);
  Texture& block = add<Texture>("a", &row);
  block.setTexture(picture(1, 1, {green}));
  block.setSize(20, 20);
  row.setActive(false);
  Object& copy = addCopy(root, row);
  copy.setActive(true);
  EXPECT_EQ(copy.name(), "row");
  EXPECT_EQ(pixel(Screen::draw(), 5, 5), green);
}

}  // namespace
}  // namespace widget
