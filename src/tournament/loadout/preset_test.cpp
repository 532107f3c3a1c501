/*
 * Checks the rules of a single loadout against a player's inventory: which items put turns away,
 * which exchanges swap allows and which places whyNotFill keeps closed. A Refusal is true when
 * something was refused, so EXPECT_TRUE on put expects a refusal, while on swap it expects
 * success.
 */
#include "tournament/loadout/preset.h"

#include "app/game_global.h"
#include "testing/playing.h"
#include "tournament/loadout/test_preset.h"

namespace {

using preset::Preset;
using Kind = TournamentItem;

struct Presets : Playing {};

TEST_F(Presets, APlaceTakesNoSecondItemOfASort) {
  Preset one = filledPreset();
  const LoadoutItem first{Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, one.skillcardSeq[0]};
  // The card still lies in place 0, so place 1 may not take it; place 0 itself may, as the place
  // being filled is passed over.
  EXPECT_TRUE(preset::put(one, {Kind::SkillCard, 1}, first));
  EXPECT_FALSE(preset::put(one, {Kind::SkillCard, 0}, first));
  const LoadoutItem worn{Define::ITEM_TYPE::ITEM_TYPE_GOODS, one.goodsSeq[0]};
  EXPECT_TRUE(preset::put(one, {Kind::Goods, 0}, worn)) << "not even in its own place";

  one.characterSubSeq = {5, 6, 7};
  EXPECT_FALSE(
      preset::put(one, {Kind::Character}, {Define::ITEM_TYPE::ITEM_TYPE_CHARACTER, one.characterSeq}));
  EXPECT_EQ(one.characterSubSeq[0], 0) << "helpers belong to the character before";
}

TEST_F(Presets, EquipmentMovesOnlyBetweenPlacesThatCanHoldIt) {
  Preset one = filledPreset();
  const auto seqs = one.goodsSeq;
  EXPECT_TRUE(preset::swap(one, {Kind::Goods, 0}, {Kind::Goods, 5}));
  EXPECT_EQ(one.goodsSeq[5], seqs[0]);
  // Places 0 and 1 are filled, 2 to 6 empty and 7 locked, which gives each refusal below its own
  // cause.
  one.goodsSeq = {seqs[0], seqs[1], 0, 0, 0, 0, 0, -1};
  EXPECT_FALSE(preset::swap(one, {Kind::Goods, 4}, {Kind::Goods, 0})) << "its main place would be empty";
  EXPECT_FALSE(preset::swap(one, {Kind::Goods, 6}, {Kind::Goods, 0})) << "its main place is empty";
  EXPECT_FALSE(preset::swap(one, {Kind::Goods, 7}, {Kind::Goods, 0})) << "it is locked";
  EXPECT_TRUE(preset::swap(one, {Kind::Goods, 4}, {Kind::Goods, 1}));
  EXPECT_TRUE(preset::swap(one, {Kind::SkillCard, 8}, {Kind::SkillCard, 0}));
  Preset sold;  // the main piece of place 4
  sold.goodsSeq = {0, seqs[0], seqs[1], 0, seqs[2], 0, 0, 0};
  EXPECT_TRUE(preset::swap(sold, {Kind::Goods, 2}, {Kind::Goods, 1}));

  auto& own = global().ownRecords().EquipInfo.goodsList.goodsList;
  // Locks are read from the player's own equipment and not from the loadout: 0 leaves place 6
  // open, so that its empty main place 2 is what refuses.
  own[6].seq = 0;
  own[7].seq = -1;
  EXPECT_EQ(preset::whyNotFill(one, {Kind::Goods, 7}).key, "goods_slot_noti_01");
  EXPECT_EQ(preset::whyNotFill(one, {Kind::Goods, 6}).key, "must_set_main_slot_first");
  EXPECT_FALSE(preset::whyNotFill(one, {Kind::Goods, 2}));
}

}  // namespace
