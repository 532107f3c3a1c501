#include "app/game_global.h"
#include "servers/owned_items.h"
#include "testing/playing.h"

namespace {

struct ItemGuides : Playing {
  ItemGuides() { account = servers::AccountKind::returning; }
};

TEST_F(ItemGuides, WhoComesBackSeesBothPages) {
  waitFor("@guide_comeback_1");
  back();
  picture("guide_comeback");
  EXPECT_EQ(popups(), 1);
  tap("guide_01/pivot/blackcover");
  EXPECT_EQ(popups(), 1);
  tap("guide_02/pivot/blackcover");
  EXPECT_EQ(popups(), 0);
}

TEST_F(ItemGuides, WhoComesBackWearsTheNewGear) {
  const USER_EQUIP_INFO& worn = global().EquipInfo;
  for (const USER_ITEM_CHARACTER& owned : player().state<servers::Belongings>().characters)
    EXPECT_GE(worn.character.grade, owned.grade);
  EXPECT_EQ(std::ranges::count(worn.goodsList.goodsList, 0, &USER_ITEM_GOODS::seq), 0) << "an empty slot";
}

}  // namespace
