#include "widgets/sprite.h"

#include "widgets/test_store.h"

namespace widget {
namespace {

using SpriteTest = StoreTest;

TEST_F(SpriteTest, AnUnknownSpriteDrawsNothing) {
  Sprite& sprite = add<Sprite>("sprite");
  sprite.set("money/plate");
  EXPECT_TRUE(sprite.valid());
  sprite.set("nothing");
  EXPECT_FALSE(sprite.valid());
  EXPECT_EQ(pixel(engine::Screen::draw(), 0, 0), 0u);
  sprite.setName("");
  EXPECT_FALSE(sprite.valid());
}

}  // namespace
}  // namespace widget
