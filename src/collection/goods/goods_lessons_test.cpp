#include "items/owned/inventory.h"
#include "testing/playing.h"
#include "tutorial/lessons/test_lessons.h"

namespace {

using GoodsLessons = Playing;

TEST_F(GoodsLessons, ALessonImprovesAPieceThatNobodyOwns) {
  constexpr int64_t taught = INT64_MAX, firstMaterial = INT64_MAX - 1;
  go(SCENE_GOODS), pass(1);
  actInLesson(SCENE_GOODS, {"CLIENT_MAKE_GOODS_5EA", "1", "2", "3", "4"}), pass(1), picture("lesson_goods");
  EXPECT_TRUE(inventory().GetGoods(firstMaterial));
  actInLesson(SCENE_GOODS, {"CLINET_ENCHANT_GOODS_5EA"}), pass(2), picture("lesson_goods_enchanted");
  EXPECT_FALSE(inventory().GetGoods(firstMaterial));
  EXPECT_TRUE(inventory().GetGoods(taught));
  SceneActs::tellSkipped("tutorial_goods_enchant");
  EXPECT_FALSE(inventory().GetGoods(taught));
}

}  // namespace
