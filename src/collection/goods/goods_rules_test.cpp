#include "collection/goods/goods_rules.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "data/records/rows_mall.h"
#include "data/tables/test_tables.h"
#include "data/tables/ui_define.h"
#include "items/owned/goods_order.h"
#include "items/owned/inventory.h"

namespace {

using enum GOODS_STATE;
using Order = UIDefine::SORT_STATE;
using testing::ElementsAre;
using Seqs = std::vector<int64_t>;

struct GoodsRules : TablesTest {
  enum Id { plain = 1, fine, best, last, forATerm, mould, seal, stone, polish = 20000 };
  static constexpr int64_t full = 1000;

  GoodsRules() {
    tables.put(
        "Item_Goods",
        "itemInfoID | group | type | grade | equipFlag | levelIndex | smelt_probIndex | isTranscendMaterial "
        "| "
        "fixedSmeltGrade | rate[0] | rate[1] | rate[2]",
        {"1 | 1 | 1 | 0 | 1 | 1 | 0 | 0 | 0 | 1 | 1 | 1", "2 | 2 | 2 | 3 | 1 | 1 | 0 | 0 | 0 | 1 | 1 | 1",
         "3 | 3 | 3 | 4 | 1 | 1 | 0 | 1 | 0 | 1 | 1 | 1", "4 | 4 | 4 | 4 | 1 | 1 | -1 | 1 | 0 | 1 | 1 | 1",
         "5 | 5 | 5 | 4 | 1 | 1 | 0 | 1 | 0 | 1 | 1 | 1", "6 | 1 | 1 | 0 | 0 | 1 | -1 | 0 | 0 | 1 | 1 | 1",
         "7 | 7 | 7 | 0 | 2 | 1 | -1 | 0 | 0 | 1 | 1 | 1", "8 | 8 | 8 | 4 | 0 | 1 | -1 | 1 | 0 | 1 | 1 | 1",
         "20000 | 9 | 9 | 0 | 0 | 1 | -1 | 0 | 0 | 1 | 1 | 1"});
    tables.put("GoodsLevel_1", "limitExp | enchantExp | sellItemType",
               {"0 | 143 | 3", "200 | 500 | 3", "1000 | 600 | 3"});
    tables.put("GoodsData", "enchant_pricevalue | enchantRate[2].value", {"7 | 50"});
    tables.put("Item_Goods_Limit", "id", {"5"});
    tables.put("transcend_info", "grade | request_rate", {"1 | 1000"});
    tables.put("transcend_cons_rate", "grade | request_rate", {"4 | 455"});
    tables.put("transcend_fixed_cons_rate", "item_id | request_rate", {"8 | 445"});
    tables.put("imprint_const", "type | minGrade | minEditionNum | maxEditionNum", {"1 | 4 | 0 | 9"});
    tables.put("Mastery_Items", "_masteryType | _masteryId | _itemType | _openDate",
               {"0 | 1 | 3 | -1", "1 | 2 | 4 | -1"});
  }

  GoodsPtr own(int32_t id, int64_t exp = 0) {
    const int64_t seq = std::ssize(inventory()._lstGoods) + 1;
    inventory().AddOrUpdateGoods({.seq = seq, .iteminfo_ID = id, .exp = exp}, false);
    return inventory().GetGoods(seq);
  }
  static GoodsList all() { return {inventory()._lstGoods.begin(), inventory()._lstGoods.end()}; }
  static Seqs seqs(const GoodsList& list) {
    Seqs numbers;
    for (const GoodsPtr& goods : list) numbers.push_back(goods->_seq());
    return numbers;
  }
  static void wear(const GoodsPtr& goods, int slot) {
    global().ownRecords().EquipInfo.goodsList.goodsList[slot] = goods->_userItemGoods;
  }
};

TEST_F(GoodsRules, EachStepOffersWhatItCanUse) {
  const GoodsPtr grown = own(plain, full), master = own(best, full);  // serial numbers 1 and 2
  own(best);
  own(last, full);
  own(forATerm, full);
  own(mould);
  own(seal);
  own(stone);  // 3 to 8
  own(best, full)->setLock(true);
  wear(own(best, full), 0);  // 9, 10
  const std::pair<GoodsStep, Seqs> cases[] = {
      {{EQUIP}, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}},
      {{EQUIP_LOCK}, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}},
      {{EQUIP_SELECT}, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}},
      {{ENCHANT_SELECT}, {1, 2, 3, 9, 10}},
      {{ENCHANT_SELECT_MATERIAL, grown}, {2, 3, 4, 5, 6, 8}},
      {{SMELT, grown}, {6}},
      {{SMELT, master}, {7}},
      {{TRANSCEND_SELECT}, {2, 9, 10}},
      {{TRANSCEND, master}, {4, 8}},
      {{TRANSCEND_FULL, master}, {4, 8}},
      {{IMPRINT_SELECT}, {2, 4, 5, 9, 10}},
      {{SELL}, {1, 2, 3, 4, 5, 6, 8}},
      {{DECOMPOSITION}, {2, 3}},
      {{.state = DECOMPOSITION_DETAIL, ._selectGoodsType = 4}, {4}},
  };
  for (const auto& [step, offered] : cases) {
    GoodsList list = all();
    std::erase_if(list, [&](const GoodsPtr& goods) { return !step.offers(*goods); });
    EXPECT_EQ(seqs(list), offered) << int(step.state);
  }
}

TEST_F(GoodsRules, WhatIsWornOrAwayStandsApartInEveryOrder) {
  own(fine);
  own(plain);
  own(fine);
  wear(own(plain), 2);
  wear(own(best), 1);
  own(polish);
  own(best)->_userItemGoods.expeditionLock = true;
  const auto sorted = [](GOODS_STATE state, int32_t order, bool kitsFirst = false) {
    GoodsList list = all();
    GoodsStep{state}.sort(list, order, kitsFirst);
    return seqs(list);
  };
  EXPECT_THAT(sorted(EQUIP, Order::GRADE_DESCENDING), ElementsAre(1, 3, 2, 6, 7, 5, 4));
  EXPECT_THAT(sorted(EQUIP, Order::GRADE_ASCENDING), ElementsAre(2, 6, 1, 3, 7, 5, 4));
  EXPECT_THAT(sorted(ENCHANT_SELECT, Order::NEW_DESCENDING), ElementsAre(5, 4, 6, 3, 2, 1, 7));
  EXPECT_THAT(sorted(ENCHANT_SELECT_MATERIAL, Order::NEW_ASCENDING, true), ElementsAre(6, 5, 4, 1, 2, 3, 7));
  EXPECT_EQ(GoodsStep{EQUIP}.whyNotTap(*inventory().GetGoods(7)).key, "s_error_expedition_lock");
  EXPECT_THAT(seqs(util::GetGoodsSortedList(all())), ElementsAre(5, 7, 1, 3, 6, 2, 4));
}

TEST_F(GoodsRules, AnEnchantmentPromisesItsLevelsAndTakesItsDiscount) {
  Enchantment work{own(plain), {own(plain)}};
  EXPECT_EQ(work.levelsAfter(), "1~2");
  EXPECT_EQ(work.price(), 1001);
  VIP_INFO vip;
  vip.discountEnchant_goods = 15;
  global().ownRecords().curUserVipInfo = &vip;
  EXPECT_EQ(work.price(), 850);
  global().ownRecords().curUserVipInfo = nullptr;
}

TEST_F(GoodsRules, AnEnchantmentTakesNoMoreOnceItsGaugeOrItsSlotsAreFull) {
  Enchantment work{own(plain, full - 10), {}};
  EXPECT_FALSE(work.whyNoMore());
  work.materials = {own(plain, 200)};
  EXPECT_EQ(work.whyNoMore().key, "GOODS_ENCHANT_SLOT_EXP_MAX");
  EXPECT_EQ(work.levelsAfter(), "3");
  work.materials.resize(20, work.materials.front());
  EXPECT_EQ(work.whyNoMore().key, "GOODS_ENCHANT_SLOT_MAX");
}

TEST_F(GoodsRules, TheChanceToTranscendIsRoundedUpAndNeverCertain) {
  const GoodsPtr target = own(best, full), piece = own(best, full), fixed = own(stone);
  const std::pair<GoodsList, int32_t> cases[] = {
      {{}, 0}, {{piece}, 46}, {{fixed}, 45}, {{piece, fixed}, 90}, {{piece, piece, piece}, 90}};
  for (const auto& [materials, chance] : cases)
    EXPECT_EQ((Transcendence{target, materials}.chance()), chance);
}

TEST_F(GoodsRules, AChangeNeverBringsTheSameAbility) {
  const std::pair<int32_t, int64_t> weights[] = {{1, 10}, {2, 50}, {3, 0}, {4, 20}, {1, 10}};
  EXPECT_EQ(abilityChances(weights, 2), (std::map<int32_t, double>{{1, 0.25}, {4, 0.5}}));
}

TEST_F(GoodsRules, AQuickChoiceTakesKitsOnlyWhenAsked) {
  using enum SellItemSortType;
  EXPECT_FALSE(isPickedBy(Goods_5Star, *own(polish), false));
  EXPECT_TRUE(isPickedBy(Goods_5Star, *own(polish), true));
  EXPECT_FALSE(isPickedBy(Goods_5Star, *own(mould), true));
  EXPECT_TRUE(isPickedBy(Goods_3Star, *own(mould), true));
  EXPECT_FALSE(isPickedBy(Goods_4Star, *own(fine), true));
  EXPECT_FALSE(isPickedBy(Goods_5Star, *own(best), true));
}

}  // namespace
