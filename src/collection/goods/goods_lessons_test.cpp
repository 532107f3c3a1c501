/*
 * Plays the enchanting lesson on the real screen: placeholders are made, the first is tapped, and
 * the improvement is faked by a lesson command. It then checks that the screen moves on to
 * smelting, that the materials are gone and that skipping the lesson removes the taught piece too.
 */
#include "collection/goods/gui_goods.h"
#include "core/saved.h"
#include "items/owned/inventory.h"
#include "testing/playing.h"
#include "tutorial/lessons/test_lessons.h"

namespace {

using GoodsLessons = Playing;

TEST_F(GoodsLessons, ALessonImprovesAPieceThatNobodyOwns) {
  constexpr int64_t taught = INT64_MAX, firstMaterial = INT64_MAX - 1;
  for (const char* guide : {"GoodsEquip", "GoodsEnchantSmelt"}) Saved<std::string>(guide).set(guide);
  go(SCENE_GOODS);
  tap("btn_tab_enchant");
  GUIgoods& screen = *world().findComponent<GUIgoods>();
  actInLesson(SCENE_GOODS, {"CLIENT_MAKE_GOODS_5EA", "1", "2", "3", "4"});
  screen.RefreshGoods();
  pass(1);
  picture("lesson_goods");
  ASSERT_EQ(screen._lstGoods().at(0)->_seq(), taught);
  EXPECT_FALSE(inventory().GetGoods(taught)->IsMaxExp());
  tap(engine::Ref<engine::Object>(screen._guiGoodsRight().rows.row(0)->object()));
  // The chosen piece has left the list, so the first material, one serial number lower, moves up
  // to the front.
  EXPECT_EQ(screen._lstGoods().at(0)->_seq(), firstMaterial);
  actInLesson(SCENE_GOODS, {"CLINET_ENCHANT_GOODS_5EA"});
  waitUntil([&] { return screen._State() == GOODS_STATE::SMELT; });
  picture("lesson_goods_enchanted");
  EXPECT_TRUE(inventory().GetGoods(taught)->IsMaxExp());
  EXPECT_FALSE(inventory().GetGoods(firstMaterial));
  // The improved piece is still a placeholder here, so the skip has something to remove.
  SceneActs::tellSkipped("tutorial_goods_enchant");
  EXPECT_FALSE(inventory().GetGoods(taught));
}

}  // namespace
