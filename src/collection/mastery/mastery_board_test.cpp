#include "collection/mastery/mastery_board.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/test_tables.h"
#include "items/owned/inventory.h"

namespace {

using TYPE = Define::MASTERY_TYPE;
using enum mastery::RewardState;
using MasteryRules = TablesTest;

USER_MASTERY_INFO boardWith(int litNodes, int32_t taken) {
  USER_MASTERY_INFO board{.rewardValue = taken};
  std::fill_n(board.slot.begin(), litNodes, 50);
  return board;
}

TEST(MasteryRewards, AreTakenInTheirOrder) {
  MASTERY_INFO row;
  row.masteryRunRewardInfos[0].masteryPoint = 5;
  row.masteryRunRewardInfos[1].masteryPoint = 15;
  row.abilityRewardPoint = 25;
  const struct {
    int lit, taken, next;
    std::vector<mastery::RewardState> states;
  } cases[] = {{0, 0, 0, {Disable, DeActive, DeActive}},       {5, 0, 0, {Active, DeActive, DeActive}},
               {25, 0, 0, {Active, DeActive, DeActive}},       {14, 5, 1, {Completed, Disable, DeActive}},
               {24, 15, 2, {Completed, Completed, Disable}},   {25, 15, 2, {Completed, Completed, Active}},
               {25, 25, -1, {Completed, Completed, Completed}}};
  for (const auto& [lit, taken, next, states] : cases) {
    const mastery::Rewards rewards(row, boardWith(lit, taken));
    EXPECT_EQ(rewards.next(), next) << lit << " lit, " << taken << " taken";
    EXPECT_EQ(rewards.states(), states) << lit << " lit, " << taken << " taken";
  }
}

TEST_F(MasteryRules, TheNewestBoardsComeFirstThenThoseWithFragments) {
  tables.put("Mastery_Items", "_masteryType | _masteryId | _openDate",
             {"0 | 1 | 2020-01-01 00:00:00", "0 | 2 | 2020-02-01 00:00:00", "0 | 3 | 2020-03-01 00:00:00",
              "0 | 4 | 2020-03-01 00:00:00", "0 | 5 | 2099-01-01 00:00:00", "1 | 6 | 2020-04-01 00:00:00"});
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
  inventory().AddOrUpdateOtherItem({1, Define::ITEM_TYPE::ITEM_TYPE_FRAGMENT, 1, 2, -1});
  std::string order;
  for (const auto& [row, isNew] : mastery::chaptersOf(TYPE::GOODS))
    order += std::to_string(row->_masteryId) + (isNew ? "! " : " ");
  EXPECT_EQ(order, "4! 3! 1 2 ");
}

}  // namespace
