/*
 * Lays out the three kinds of rows on the current screen and checks their texts, their taps and
 * the hidden row. All of them are made from their real prefabs, so the test also covers the paths
 * of the children that the rows bind to.
 */
#include "items/small_rows/small_rows.h"

#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "items/owned/inventory.h"
#include "testing/playing.h"
#include "ui/gui_manager.h"

namespace {

struct SmallRows : Playing {
  // Puts a row on the current screen, in that screen's layer. The row gets a panel with depth 50
  // of its own, and the component is added if the prefab does not carry it.
  template <class Row>
  Row& make(const char* path, engine::Vec3 place) {
    const auto row = engine::assets::instantiate(path);
    engine::Object& screen = *GUIManager::Instance()->_goCurrentRootUI;
    row->setParent(&screen, false);
    row->setLayer(screen.layer(), true);
    row->setPosition(place);
    row->getOrAdd<widget::Panel>().setDepth(50);
    return row->getOrAdd<Row>();
  }
};

TEST_F(SmallRows, ShowDustFlagsAndRewards) {
  allowFlaw("Sprite.png");  // the sample countries have no flags
  auto& dust = make<ITEM_dice_dust_item>("Prefab/GUI/Dice/DICE_DUST_ITEM", {-420, 0, 0});
  dust.Initialize(*tables()._itemDiceDustMap.find(1));
  ASSERT_TRUE(inventory().IsOwnDice(1));
  // The row shows what the next grade takes, hence the current grade plus one.
  const int64_t need = tables().GetDiceEnchantDustNeedValue(1, inventory().GetDiceEnchantGrade(1) + 1);
  ASSERT_GT(need, 0);

  auto& flag = make<ITEM_national_flag_setting>("Prefab/NATIONAL_FLAG_ITEM", {100, 80, 0});
  std::vector<int32_t> chosen;
  flag.Initialize(*tables()._dicNationalFlag.find(3), false, [&](auto& row) { chosen.push_back(row.MCC()); });

  constexpr auto rewardRow = "Prefab/minigame/MINIGAME_POPUP_SCORE_REWARD_LIST";
  MINIGAME_FINAL_REWARD_INFO prize;
  prize.limitFinalStep = 50;
  prize.rewardItem.reward_ItemType = Define::ITEM_TYPE::ITEM_TYPE_GOLD;
  prize.rewardItem.reward_iteminfo_value = 300;
  auto& reward = make<ITEM_minigame_score_reward>(rewardRow, {100, -40, 0});
  // The row keeps a pointer, so `prize` has to be filled before `Initialize` reads it and must
  // live as long as the row may use it.
  reward._minigameFinalRewardInfo = &prize;
  reward.Initialize();
  auto& none = make<ITEM_minigame_score_reward>(rewardRow, {100, -160, 0});
  // No reward was set here, so the row has to hide itself.
  none.Initialize();

  const engine::Ref<engine::Object> flagRow = flag.object();
  // The first tap chooses the row and reports its code, 440. The second finds it chosen already
  // and must add nothing.
  tap(flagRow);
  tap(flagRow);
  picture("small_rows");
  EXPECT_THAT(chosen, testing::ElementsAre(440)) << "the chosen row takes no second tap";
  EXPECT_TRUE(shows("@country_jp"));
  EXPECT_THAT(textOf("DiceDustCount/label"), testing::EndsWith(" / " + std::to_string(need)));
  EXPECT_THAT(textOf("label_name"), testing::HasSubstr("300"));
  EXPECT_FALSE(none.object().active());
}

}  // namespace
