#include "tournament/loadout/best_items.h"

#include "app/game_global.h"
#include "items/owned/inventory.h"
#include "testing/playing.h"
#include "tournament/loadout/preset.h"
#include "tournament/shared/loadout_rules.h"

namespace {

using preset::Preset;
using Kind = TournamentItem;
constexpr int64_t never = std::numeric_limits<int64_t>::max();

// Against the sample account's many items.
struct BestItemsTest : Playing {
  Preset filled(const std::vector<Preset>& others) {
    std::vector<Preset> all = others;
    Preset& one = all.emplace_back();
    const BestItems cards = GetBestSkillCardAutoEquip(never), goods = GetBestGoodsAutoEquip(never);
    for (int64_t& seq : one.skillcardSeq) seq = cards.first(all);
    for (int64_t& seq : one.goodsSeq) seq = goods.first(all);
    one.characterSeq = GetBestCharacter().first(all);
    one.diceSeq = GetBestDice().first(all);
    return one;
  }
};

TEST_F(BestItemsTest, NoItemAndNoTypeIsOfferedTwice) {
  const Preset first = filled({}), second = filled({first});
  EXPECT_TRUE(isLoadoutComplete(first));
  EXPECT_TRUE(isLoadoutComplete(second));
  std::set<int32_t> types;
  for (const Preset& one : {first, second})
    for (const int64_t seq : one.skillcardSeq)
      types.insert(inventory().GetSkillCard(seq)->skillCardInfo()->type);
  EXPECT_EQ(types.size(), 18u);
  EXPECT_NE(first.characterSeq, second.characterSeq);
  EXPECT_NE(first.diceSeq, second.diceSeq);

  const std::vector<Preset> both{first, second};
  for (const int64_t seq : GetBestGoods(never).all(both))
    EXPECT_FALSE(first.IsExistItem(Kind::Goods, seq) || second.IsExistItem(Kind::Goods, seq));
  for (const int64_t seq : GetBestSkillCard().all(both))
    EXPECT_FALSE(types.contains(inventory().GetSkillCard(seq)->skillCardInfo()->type));
}

TEST_F(BestItemsTest, AHelperIsNeitherTheCharacterNorAnotherStagesOwn) {
  Preset one = filled({});
  const auto main = inventory().GetCharacter(one.characterSeq, true);
  const std::vector<int64_t> helpers = GetBestSubCharacter(one.characterSeq).all({&one, 1});
  ASSERT_FALSE(helpers.empty());
  for (const int64_t seq : helpers) {
    const auto helper = inventory().GetCharacter(seq, true);
    EXPECT_NE(helper->iteminfo_char_ID(), main->iteminfo_char_ID());
    EXPECT_GT(helper->_skillID(), 0);
  }
  one.characterSubSeq[0] = helpers[0];
  EXPECT_EQ(std::ranges::count(GetBestCharacter().all({&one, 1}), helpers[0]), 0);
  EXPECT_EQ(std::ranges::count(GetBestSubCharacter(one.characterSeq).all({&one, 1}), helpers[0]), 0);
  EXPECT_TRUE(GetBestSubCharacter(0).all({&one, 1}).empty());
}

TEST_F(BestItemsTest, WhatEndsBeforeTheTournamentDoesNotFillAGap) {
  USER_ITEM_SKILL card =
      inventory().GetSkillCard(GetBestSkillCardAutoEquip(never).first({}))->UserItemSkill();
  card.limittime = 1000;
  inventory().UpdateUserItemSkill(card);
  EXPECT_EQ(std::ranges::count(GetBestSkillCardAutoEquip(1000).all({}), card.seq), 0);
  EXPECT_EQ(std::ranges::count(GetBestSkillCardAutoEquip(999).all({}), card.seq), 1);
  EXPECT_EQ(std::ranges::count(GetBestSkillCard().all({}), card.seq), 1) << "the player may still choose it";
}

TEST_F(BestItemsTest, LentCardsAreTakenOutOfTheirPoolTheBestFirst) {
  std::vector<int32_t> pool{1, 30, 15};
  Preset one;
  for (size_t i = 0; i < 4; ++i) one.skillcardID[i] = GetBestListLimitSkillCardAutoEquip(one, pool);
  EXPECT_THAT(one.skillcardID, testing::ElementsAre(30, 15, 1, 0, 0, 0, 0, 0, 0));
  EXPECT_TRUE(pool.empty());
}

// --- the places of a loadout

TEST_F(BestItemsTest, APlaceTakesNoSecondItemOfASort) {
  Preset one = filled({});
  const LoadoutItem first{Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, one.skillcardSeq[0]};
  EXPECT_TRUE(preset::put(one, {Kind::SkillCard, 1}, first));
  EXPECT_FALSE(preset::put(one, {Kind::SkillCard, 0}, first));
  const LoadoutItem worn{Define::ITEM_TYPE::ITEM_TYPE_GOODS, one.goodsSeq[0]};
  EXPECT_TRUE(preset::put(one, {Kind::Goods, 0}, worn)) << "not even in its own place";

  one.characterSubSeq = {5, 6, 7};
  EXPECT_FALSE(
      preset::put(one, {Kind::Character}, {Define::ITEM_TYPE::ITEM_TYPE_CHARACTER, one.characterSeq}));
  EXPECT_EQ(one.characterSubSeq[0], 0) << "helpers belong to the character before";
}

TEST_F(BestItemsTest, EquipmentMovesOnlyBetweenPlacesThatCanHoldIt) {
  Preset one = filled({});
  const auto seqs = one.goodsSeq;
  EXPECT_TRUE(preset::swap(one, {Kind::Goods, 0}, {Kind::Goods, 5}));
  EXPECT_EQ(one.goodsSeq[5], seqs[0]);
  one.goodsSeq = {seqs[0], seqs[1], 0, 0, 0, 0, 0, -1};
  EXPECT_FALSE(preset::swap(one, {Kind::Goods, 4}, {Kind::Goods, 0})) << "its main place would be empty";
  EXPECT_FALSE(preset::swap(one, {Kind::Goods, 6}, {Kind::Goods, 0})) << "its main place is empty";
  EXPECT_FALSE(preset::swap(one, {Kind::Goods, 7}, {Kind::Goods, 0})) << "it is locked";
  EXPECT_TRUE(preset::swap(one, {Kind::Goods, 4}, {Kind::Goods, 1}));
  EXPECT_TRUE(preset::swap(one, {Kind::SkillCard, 8}, {Kind::SkillCard, 0}));

  auto& own = global().EquipInfo.goodsList.goodsList;
  own[6].seq = 0, own[7].seq = -1;
  EXPECT_EQ(preset::whyNotFill(one, {Kind::Goods, 7}).key, "goods_slot_noti_01");
  EXPECT_EQ(preset::whyNotFill(one, {Kind::Goods, 6}).key, "must_set_main_slot_first");
  EXPECT_FALSE(preset::whyNotFill(one, {Kind::Goods, 2}));
}

}  // namespace
