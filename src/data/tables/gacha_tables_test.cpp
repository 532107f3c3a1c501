#include "data/tables/gacha_tables.h"

#include "core/time_manager.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_popup_store.h"
#include "data/tables/test_tables.h"

namespace {

struct GachaTablesTest : TablesTest {
  void at(std::string_view time) { TimeManager::SetUTCStandard(TimeManager::ToUTCTime(time)); }
};

TEST_F(GachaTablesTest, TheShopOpensWithTheNewestTab) {
  tables.put("GachaMall_info", "tabType | startTime", {"1 | 2024-01-01", "3 | 2024-03-01", "2 | 2024-02-01"});
  const std::pair<const char*, int> cases[] = {
      {"2023-12-31", 0}, {"2024-02-01", 1}, {"2024-02-02", 2}, {"2025-01-01", 3}};
  for (const auto& [time, tab] : cases) {
    at(time);
    EXPECT_EQ(store._gachaShopDefaultTab(), tab) << time;
  }
}

TEST_F(GachaTablesTest, PeriodsLeaveTheirEndsOut) {
  tables.put("select_gacha_reset_info", "id | startDate | endDate", {"7 | 2024-01-01 | 2024-01-03"});
  const std::pair<const char*, bool> cases[] = {
      {"2024-01-01", false}, {"2024-01-02", true}, {"2024-01-03", false}};
  for (const auto& [time, runs] : cases) {
    at(time);
    EXPECT_EQ(store.GetSelectGachaResetInfo() != nullptr, runs) << time;
  }
}

TEST_F(GachaTablesTest, MileageByKindAndGroup) {
  tables.put("GachaMileage", "gachaType | group | need_mileage",
             {"1 | 1 | 10", "2 | 1 | 5", "1 | 2 | 7", "1 | 1 | 20"});
  const auto steps = store.GetGachaMileageList(1, 1);
  ASSERT_EQ(steps.size(), 2u);
  EXPECT_EQ(steps[1]->need_mileage, 20);
  EXPECT_TRUE(store.GetGachaMileageList(1, 3).empty());
}

TEST_F(GachaTablesTest, TheCardPackThatEndsNextIsSold) {
  tables.put("mycard_pack", "id | endtime",
             {"1 | 2024-01-09", "2 | 2024-01-05", "3 | 2024-01-05", "4 | 2024-01-01", "5 | never"});
  at("2024-01-01");
  EXPECT_EQ(store.GetCurrentMyCardPack()->id, 2);
  at("2024-01-09");
  EXPECT_EQ(store.GetCurrentMyCardPack(), nullptr);
}

TEST_F(GachaTablesTest, CardPacksKnowTheirNewCards) {
  tables.put("mycard_pack_prob_1", "skillcardId", {"50", "51"});
  tables.put("mycard_pack_prob_2", "skillcardId", {"50"});
  tables.put("mycard_pack_new", "skillcardId", {"51"});
  EXPECT_TRUE(store.HasNewCardInMyCardPack(1));
  EXPECT_FALSE(store.HasNewCardInMyCardPack(2));
  EXPECT_FALSE(store.HasNewCardInMyCardPack(3));
}

}  // namespace
