/*
 * Fills raid teams from the test player's inventory and checks what is kept out of them. One test
 * fills a team before and after a subscription and compares the types of its cards; the other
 * changes one field of lasting goods at a time and expects a refusal.
 */
#include "guild/shared/raid_teams.h"

#include "app/privileges.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "testing/playing.h"

namespace {

struct RaidTeams : Playing {
  static raid::Team filled() {
    raid::Team team;
    raid::fillUp(team);
    return team;
  }
  static std::multiset<int32_t> cardTypes(const raid::Team& team) {
    std::multiset<int32_t> types;
    for (const int64_t seq : team.skillcardSeq)
      if (const auto card = inventory().GetSkillCard(seq)) types.insert(card->skillCardInfo()->type);
    return types;
  }
};

TEST_F(RaidTeams, TheSubscribedTypeOfCardsFillsNoPlace) {
  const raid::Team usual = filled();
  ASSERT_TRUE(usual.IsValidate());
  const ITEM_SKILLCARD& best = *inventory().GetSkillCard(usual.skillcardSeq[0])->skillCardInfo();
  // A different row of the same type, so that the check is on the type and not on the id.
  const ITEM_SKILLCARD* sibling =
      data::firstWhere(tables()._itemSkillCardMap,
                       [&](const ITEM_SKILLCARD& row) { return row.type == best.type && row.id != best.id; });
  ASSERT_TRUE(sibling);
  global().ownRecords().privilegeInfo.subscribe_skillEquipID = sibling->id;
  const raid::Team other = filled();
  EXPECT_TRUE(other.IsValidate());
  EXPECT_EQ(cardTypes(usual).count(best.type), 1u);
  EXPECT_EQ(cardTypes(other).count(best.type), 0u);
}

TEST_F(RaidTeams, EquipmentThatEndsIsLeftAtHome) {
  const std::vector<int64_t> offered = raid::offers({}, Define::ITEM_TYPE::ITEM_TYPE_GOODS);
  ASSERT_FALSE(offered.empty());
  const USER_ITEM_GOODS lasting = inventory().GetGoods(offered[0])->_userItemGoods;
  EXPECT_TRUE(raid::admits(*Goods::Create(lasting)));
  // 0 has to be refused too, as a count of matches like the others.
  for (const int64_t matches : {0, 5, 10'000}) {
    USER_ITEM_GOODS onTrial = lasting;
    onTrial.trialtime = matches;
    EXPECT_FALSE(raid::admits(*Goods::Create(onTrial))) << matches;
  }
  USER_ITEM_GOODS limited = lasting;
  // The trial time stays as in the lasting goods, so the date alone causes the refusal.
  limited.limittime = 1;
  EXPECT_FALSE(raid::admits(*Goods::Create(limited)));
}

}  // namespace
