/*
 * Checks how successes and the server's records move the counts of recipes and chains. The tests
 * work on the shared manager and change its groups, steps and rows in place, so they depend on the
 * data that the fixture brings. Records are handed in directly, and the results are read from the
 * same objects that the manager keeps.
 */
#include "tuning/craft/complete_items.h"

#include "data/tables/test_rows.h"
#include "testing/playing.h"

namespace {

struct CraftingData : Playing {
  // Looks the chain up at each call and needs at least one endless chain in the data.
  static CompleteItemManager::Chain chain() { return completeItems().endlessChains().at(0); }
};

TEST_F(CraftingData, WhatWasMadeCountsInEveryGroupThatHasTheRecipe) {
  const auto& first = completeItems().groups().at(0);
  const COMPLETE_ITEM_INFO& row = *first._listCompleteInfo.at(0)->_complete_item_info;
  auto& other = edit(completeItems().groups().back());
  const auto twin = other._listCompleteInfo.emplace_back(std::make_shared<CompleteInfo>(row));
  // Within a single group only the first of the two would be counted, and the twin would stay at
  // 0.
  ASSERT_NE(&first, &other);
  completeItems().SuccessCompleteData(row.index);
  EXPECT_EQ(twin->_success_count, 1);
  EXPECT_EQ(first._listCompleteInfo[0]->_success_count, 1);
}

TEST_F(CraftingData, TheStepsOfAChainFollowTheServer) {
  USER_MAKE_ITEM_INFO record;
  record.mission_index = chain()->_makeItemInfo->index;
  struct {
    // The steps have the indexes 1 to 3: after 3 there is none left, and 7 is unknown, so both
    // give 0.
    int32_t made, next;
  } cases[] = {{0, 1}, {1, 2}, {2, 3}, {3, 0}, {7, 0}};
  for (const auto& [made, next] : cases) {
    record.order_index = made;
    completeItems().SetMakeItemFromServer(record);
    EXPECT_EQ(chain()->_nextOrderIndex, next) << made;
  }
  auto& steps = chain()->_makeItemDetailList;
  steps.erase(steps.begin() + 1, steps.end());
  // Now 0 is both the index of the only step and the sign that none is made. The expected 0 is
  // that step's index; taking it as made would read past the list.
  edit(*steps[0]._makeItemDetailInfo).index = record.order_index = 0;
  completeItems().SetMakeItemFromServer(record);
  EXPECT_EQ(chain()->_nextOrderIndex, 0) << "a table may count from 0, and none is made yet";
}

TEST_F(CraftingData, ALimitedChainGoesWhenItWasMadeOftenEnough) {
  const auto limited = completeItems().limitedChains().at(0);
  USER_MAKE_ITEM_INFO record;
  record.mission_index = limited->_makeItemInfo->index;
  // One below the limit the chain must stay. The local pointer keeps it alive when the next record
  // removes it.
  record.success_value = limited->_makeItemInfo->limitCount - 1;
  completeItems().SetMakeItemFromServer(record);
  EXPECT_EQ(completeItems().limitedChains().size(), 1u);
  ++record.success_value;
  completeItems().SetMakeItemFromServer(record);
  EXPECT_TRUE(completeItems().limitedChains().empty());
}

TEST_F(CraftingData, RecipesAreOverOnceTheirLimitIsReached) {
  CompleteItemManager& items = completeItems();
  const auto recipe = items.groups().front()._listCompleteInfo.front();
  USER_MISSION_COMPLETE_ITEM_INFO record;
  record.mission_index = recipe->_complete_item_info->index;
  // The server brings the count to one below the limit, and the local success adds the last: with
  // a limit of 3, first 2 and then 3.
  record.success_value = recipe->_complete_item_info->limitCount - 1;
  items.SetCompleteItemFromServer(record);
  EXPECT_FALSE(recipe->_isClear);
  items.SuccessCompleteData(recipe->_complete_item_info->index);
  EXPECT_TRUE(recipe->_isClear);
  EXPECT_FALSE(recipe->canBeClaimed());
}

}  // namespace
