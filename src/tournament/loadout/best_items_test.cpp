#include "tournament/loadout/best_items.h"

#include "core/time_manager.h"
#include "items/owned/inventory.h"
#include "testing/playing.h"
#include "tournament/loadout/test_preset.h"
#include "tournament/shared/loadout_rules.h"

namespace {

using preset::Preset;
using Kind = TournamentItem;

// Against the sample account's many items.
struct BestItemsTest : Playing {};

TEST_F(BestItemsTest, NoItemAndNoTypeIsOfferedTwice) {
  const Preset first = filledPreset(), second = filledPreset({first});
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
  Preset one = filledPreset();
  const auto main = inventory().GetCharacter(one.characterSeq, true);
  const std::vector<int64_t> helpers = GetBestSubCharacter(one.characterSeq).all({&one, 1});
  ASSERT_FALSE(helpers.empty());
  for (const int64_t seq : helpers) {
    const auto helper = inventory().GetCharacter(seq, true);
    EXPECT_NE(helper->iteminfo_char_ID(), main->iteminfo_char_ID());
    EXPECT_GT(helper->_skillID(), 0);
  }
  Preset other;
  other.characterSeq = helpers[0];
  const std::vector<Preset> both{one, other};
  EXPECT_EQ(std::ranges::count(GetBestSubCharacter(one.characterSeq).all(both), helpers[0]), 0);
  one.characterSubSeq[0] = helpers[0];
  EXPECT_EQ(std::ranges::count(GetBestCharacter().all({&one, 1}), helpers[0]), 0);
  EXPECT_EQ(std::ranges::count(GetBestSubCharacter(one.characterSeq).all({&one, 1}), helpers[0]), 0);
  EXPECT_TRUE(GetBestSubCharacter(0).all({&one, 1}).empty());
}

TEST_F(BestItemsTest, WhatEndsBeforeTheTournamentDoesNotFillAGap) {
  USER_ITEM_SKILL card =
      inventory().GetSkillCard(GetBestSkillCardAutoEquip(never).first({}))->UserItemSkill();
  const int64_t end = card.limittime = now() + 1000;
  inventory().UpdateUserItemSkill(card);
  EXPECT_EQ(std::ranges::count(GetBestSkillCardAutoEquip(end).all({}), card.seq), 0);
  EXPECT_EQ(std::ranges::count(GetBestSkillCardAutoEquip(end - 1).all({}), card.seq), 1);
  EXPECT_EQ(std::ranges::count(GetBestSkillCard().all({}), card.seq), 1) << "the player may still choose it";
  card.limittime = now() - 1;
  inventory().UpdateUserItemSkill(card);
  EXPECT_EQ(std::ranges::count(GetBestSkillCard().all({}), card.seq), 0);
}

TEST_F(BestItemsTest, TheHigherLevelOfTwoAlikeFillsAGapUnlessItIsAway) {
  USER_ITEM_GOODS low = inventory().GetGoods(GetBestGoodsAutoEquip(never).first({}))->_userItemGoods;
  USER_ITEM_GOODS high = low;
  low.exp = 0;
  high.seq = 987654;
  high.exp = Goods::MaxExp(high.iteminfo_ID);
  for (const USER_ITEM_GOODS& one : {low, high}) inventory().AddOrUpdateGoods(one, false);
  const auto goods = [] { return GetBestGoodsAutoEquip(never).first({}); };
  EXPECT_EQ(goods(), high.seq);
  inventory().GetGoods(high.seq)->_userItemGoods.expeditionLock = true;
  EXPECT_EQ(goods(), low.seq);

  USER_ITEM_SKILL plain =
      inventory().GetSkillCard(GetBestSkillCardAutoEquip(never).first({}))->UserItemSkill();
  USER_ITEM_SKILL enchanted = plain;
  plain.enchantCount = 0;
  enchanted.seq = 987654;
  enchanted.enchantCount = 5;
  inventory().UpdateUserItemSkill(plain);
  inventory().AddSkillCard(enchanted);
  EXPECT_EQ(GetBestSkillCardAutoEquip(never).first({}), enchanted.seq);
}

TEST_F(BestItemsTest, LentCardsAreTakenOutOfTheirPoolTheBestFirst) {
  std::vector<int32_t> pool{1, 30, 15};
  Preset one;
  for (size_t i = 0; i < 4; ++i) one.skillcardID[i] = GetBestListLimitSkillCardAutoEquip(one, pool);
  EXPECT_THAT(one.skillcardID, testing::ElementsAre(30, 15, 1, 0, 0, 0, 0, 0, 0));
  EXPECT_TRUE(pool.empty());
}

}  // namespace
