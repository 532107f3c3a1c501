#include "commerce/shared/mall_rules.h"

#include "core/time_manager.h"
#include "data/records/rows_ads.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "pets/shared/pet_manager.h"
#include "testing/playing.h"
#include "text/text_of.h"

namespace {

using testing::Field;

struct MallRules : Playing {};

void fillPetHouse() {
  USER_PET_INFO pet;
  pet.id = 1;
  for (pet.seq = 900'000; pets().AllPetCount() < tables().PetConfig->inventoryCnt; ++pet.seq)
    pets().AddOrUpdate(pet);
}

TEST_F(MallRules, WhatKeepsAProductFromBeingBoughtIsTold) {
  const int64_t now = ::now();
  const struct {
    std::function<void(MALL_INFO&, ALL_MALL_INFO&)> change;
    const char* refusal;
  } cases[] = {
      {[](auto&, auto& row) { row.vipGrade = 99; }, "s_VIP_level"},
      {[](auto&, auto& row) { row.lp_limit[11] = 9'000'000; }, "RIZOduv_LP_Buy"},
      {[](auto& mall, auto&) { mall.buyLimit = 12; }, "buy_count_error"},
      {[&](auto& mall, auto&) { mall.endDate = now - 1; }, "shop_0980"},
      {[&](auto& mall, auto&) { mall.endDate = now; }, nullptr},
      {[](auto&, auto& row) {
         fillPetHouse();
         row.rewardItemInfo.reward_ItemType = Define::ITEM_TYPE::ITEM_TYPE_PET_EGG;
       },
       "petinventory_full"},
      {[](auto& mall, auto& row) {
         mall.buyLimit = 12;
         row.refresh = 1;
       },
       nullptr},
      {[](auto&, auto& row) { row.lp_limit[10] = 9'000'000; }, nullptr},
  };
  allMall().UpdateUserMallInfo({.seq = 1, .mallSeq = 900, .buyCount = 12});
  for (const auto& one : cases) {
    MALL_INFO mall{.seq = 900};
    ALL_MALL_INFO row = tables()._mileageOldMallMap.find(0)[0];
    one.change(mall, row);
    EXPECT_EQ(util::ProcessCanBuyAllMall(mall, row), !one.refusal);
    if (one.refusal) waitFor(text::of(one.refusal));
  }
}

TEST_F(MallRules, AdvertsComeFirstAndWhatIsSoldOutLast) {
  constexpr std::array orders{1, 3, 2, 4};
  std::vector<ADS_MALL_INFO> page(orders.size());
  for (size_t place = 0; place < page.size(); ++place) {
    page[place].seq = 900 + static_cast<int32_t>(place);
    page[place].displayOrder = orders[place];
  }
  page[0].buyLimit = 1;
  allMall().UpdateUserMallInfo({.seq = 1, .mallSeq = 900, .buyCount = 1});
  page[3]._adsInfo = &tables()._adsInfoList[0];
  util::SortAllMall(page, 0);
  EXPECT_THAT(page, testing::ElementsAre(Field(&MALL_INFO::seq, 903), Field(&MALL_INFO::seq, 902),
                                         Field(&MALL_INFO::seq, 901), Field(&MALL_INFO::seq, 900)));
}

}  // namespace
