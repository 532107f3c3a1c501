/*
 * Takes one slot through its life on the goods screen: a worn piece is put in and taken off, then
 * two records that aren't looked up in the inventory are shown.
 */
#include "items/goods_rows/hexa_goods.h"

#include "app/game_global.h"
#include "core/saved.h"
#include "items/owned/inventory.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "widgets/make.h"
#include "widgets/panel.h"

namespace {

using HexaGoods = Playing;

TEST_F(HexaGoods, ShowsAWornPieceUntilItIsTakenOff) {
  constexpr int32_t lantern = 12;
  Saved<std::string>("GoodsEquip").set("GoodsEquip");  // no guide opens over the screen
  go(SCENE_GOODS);
  auto& hexa = widget::addTemplate(*DirectMoveManager::currentScreen(), "Prefab/GUI/Goods/ITEM_GOODS_HEXA")
                   ->add<ITEM_GoodsHexa>();
  hexa.object().add<widget::Panel>().setDepth(10);
  // Without a callback a tap does nothing.
  hexa.Initialize({});
  hexa.SetGoods(inventory().GetGoods(global().EquipInfo.goodsList.goodsList[3].seq));
  hexa.SetGachaBack(4);
  hexa.PlayEquipAnimation();
  pass(0.5);
  picture("goods_hexagon");
  EXPECT_TRUE(sees("ITEM_GOODS_HEXA/ico_limited"));
  hexa.PlayUnEquipAnimation([&] { hexa.SetFillState(ITEM_GoodsHexa::FILL_STATE::EMPTY); });
  // The piece goes only when the callback sets EMPTY, so this waits for the whole motion and for
  // the callback.
  waitUntil([&] { return !hexa._goods(); });
  EXPECT_FALSE(sees("ITEM_GOODS_HEXA/ico_limited"));
  hexa.SetGoods(USER_ITEM_GOODS{.iteminfo_ID = lantern, .grade = 1, .exp = Goods::MaxExp(lantern)});
  EXPECT_EQ(textOf("ITEM_GOODS_HEXA/equip/name"), text::of("goods_lantern"));
  // The same kind of piece again, but with a trial time, which takes the other branch for the
  // hologram.
  hexa.SetGoods(USER_ITEM_GOODS{.iteminfo_ID = lantern, .grade = 1, .trialtime = 5});
  EXPECT_TRUE(shows(text::of("goods_play_limit", 5)));
}

}  // namespace
