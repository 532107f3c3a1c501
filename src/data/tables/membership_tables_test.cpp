/*
 * Checks the look-ups of membership benefits and of the stamp board against small tables. Each
 * test puts in its rows as text, sets the class and group in the player's own record, and compares
 * what the look-ups give.
 */
#include "data/tables/membership_tables.h"

#include "app/game_global.h"
#include "data/records/rows_membership.h"
#include "data/tables/test_tables.h"

namespace {

struct MembershipTablesTest : TablesTest {
  USER_MEMBERSHIP_INFO& own = global().ownRecords().UserMembershipInfo;
};

TEST_F(MembershipTablesTest, ClassesHaveTheirOwnBenefits) {
  tables.put("membership_benefits",
             "groupId | contentsType | classValue[0] | classValue[1] | classValue[2] | classValue[3] | "
             "classValue[4]",
             {"1 | 3 | -1 | 0 | 5 | -1 | 7", "1 | 3 | -1 | -1 | 6 | -1 | -1", "2 | 4 | 1 | 1 | 1 | 1 | 1"});
  // Group 1 has two rows, with 5 and 6 for class 2. Class 3 has -1 in both, which counts as no
  // benefit.
  EXPECT_EQ(store.GetMembershipBenefitsList(1, 2).size(), 2u);
  EXPECT_TRUE(store.GetMembershipBenefitsList(1, 3).empty());
  EXPECT_TRUE(store.GetMembershipBenefitsList(3, 2).empty());

  own.groupID = 1;
  EXPECT_EQ(own.GetBenefits(3), nullptr) << "not a member";
  own.classType = 2;
  // Both rows of group 1 are of kind 3, and the first one wins.
  EXPECT_EQ(own.GetBenefits(3)->classValue, 5);
  EXPECT_EQ(own.GetBenefits(4), nullptr);
}

TEST_F(MembershipTablesTest, TheBoardOfStampsIsInTheOrderOfItsDays) {
  tables.put("membership_stamp", "classType | groupId | day",
             {"1 | 2 | 3", "1 | 2 | 1", "1 | 3 | 0", "2 | 2 | 4", "1 | 2 | 2"});
  own.classType = 1;
  own.groupID = 2;
  std::vector<int> days;
  for (const auto* stamp : store.GetMembershipStampInfoNow()) days.push_back(stamp->day);
  EXPECT_EQ(days, (std::vector{1, 2, 3}));
}

}  // namespace
