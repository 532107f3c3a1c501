#include "items/owned/counted_holdings.h"

#include "data/records/define.h"
#include "items/owned/inventory.h"
#include "items/owned/test_owned.h"

namespace {

using enum Define::ITEM_TYPE::Type;

using OwnedByCount = OwnedTest;

TEST_F(OwnedByCount, ATicketKeepsItsGradeUntilTheLastIsUsed) {
  tables.put("Item_Skill_Card_Ticket", "itemInfoID | grade", {"1 | 3"});
  USER_ITEM_OTHER ticket{.seq = 5, .itemtype = ITEM_TYPE_SKILLCARD_TICKET, .iteminfo_ID = 1, .value = 2};
  EXPECT_FALSE(inventory().UpdateOtherItem(ticket));
  for (; ticket.value > 0; --ticket.value) {
    inventory().AddOrUpdateOtherItem(ticket);
    const OtherItem* held = inventory().GetOtherItemByGrade(ITEM_TYPE_SKILLCARD_TICKET, 3);
    ASSERT_TRUE(held);
    EXPECT_EQ(held->value, ticket.value);
  }
  EXPECT_TRUE(inventory().AddOrUpdateOtherItem(ticket));
  EXPECT_TRUE(inventory()._otherItemList.empty());
}

TEST_F(OwnedByCount, CountsCanLeaveOutWhatHasRunOut) {
  int64_t seq = 0;
  for (const auto [id, count, end] :
       {std::array<int64_t, 3>{1, 1, -1}, {1, 2, now() - 50}, {1, 4, now() + 50}, {2, 8, now() + 50}})
    inventory().AddOrUpdateOtherItem({++seq, ITEM_TYPE_CRAFT, int32_t(id), count, end});
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM_TYPE_CRAFT, -1), 15);
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM_TYPE_CRAFT, 1), 7);
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM_TYPE_CRAFT, 1, true), 4);
}

TEST_F(OwnedByCount, WhatIsUsedUpIsNotListed) {
  for (const int64_t seq : {1, 2})
    inventory().AddOrUpdateOtherItem({seq, ITEM_TYPE_SKILLENCHANT_TICKET, int32_t(seq), seq - 1});
  const auto listed = inventory().GetOtherItemList(ITEM_TYPE_SKILLENCHANT_TICKET);
  ASSERT_EQ(listed.size(), 1);
  EXPECT_EQ(listed[0]->iteminfo_ID, 2);
}

TEST_F(OwnedByCount, TheLowestFreeTicketThatFitsIsUsed) {
  tables.put("duelist_free_ticket", "type | rewardItem.reward_iteminfoID | targetId | grade | edition",
             {"1 | 502 | -1 | -1 | -1", "1 | 501 | 7 | 2 | 4"});
  for (const int32_t id : {502, 501}) inventory().AddOrUpdateOtherItem({id, ITEM_TYPE_FREE_ENCHANT, id, 1});
  for (const auto [type, target, grade, edition, id] : {std::array{1, 7, 2, 4, 501},
                                                        {1, 8, 2, 4, 502},
                                                        {1, 7, 3, 4, 502},
                                                        {1, 7, 2, 5, 502},
                                                        {2, 7, 2, 4, 0}}) {
    const OtherItem* ticket = inventory().GetOtherItemFreeTicket(type, target, grade, edition);
    EXPECT_EQ(ticket ? ticket->iteminfo_ID : 0, id)
        << type << ' ' << target << ' ' << grade << ' ' << edition;
  }
}

}  // namespace
