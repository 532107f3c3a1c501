#include "collection/cards/skill_editions.h"

#include "collection/cards/test_upgrades.h"
#include "data/tables/data_manager.h"
#include "rules/alert_marks.h"
#include "testing/log_watch.h"

namespace {

using SkillEditionsTest = CardUpgrades;

constexpr int32_t marketDay = 9, portal = 42;

TEST_F(SkillEditionsTest, TwoSlotsForOneCardNeedTwoThatCanBeSpared) {
  const auto isComplete = [](std::string_view parts) {
    skillEditions().load(
        R"([{"index": "176722560002skilledition", "_editionSkillId": 38, "_listPartSkillInfo": )" +
        std::string(parts) + "}]");
    return isMarked(Mark::skillCard);
  };
  ASSERT_EQ(owned(portal), 1u);
  EXPECT_FALSE(isComplete(R"({"0": [42], "1": [42]})"));
  EXPECT_TRUE(isComplete(R"({"0": [42], "1": [42, 9]})"));
  auto& end = edit(*data::firstWhere(tables()._skillCardEdition, [](const auto& row) {
                return row.index == "176722560002skilledition";
              })).startEnd;
  const auto before = std::exchange(end, 1);
  EXPECT_FALSE(isMarked(Mark::skillCard)) << "it is over";
  end = before;
  EXPECT_FALSE(isComplete(R"({"0": [42]})"));
  for (const cards::Card& card : inventory()._skillCardList)
    card->setLock(card->iteminfo_skill_ID() == marketDay);
  EXPECT_FALSE(isComplete(R"({"0": [42], "1": [42, 9]})"));
  expectError("EditionSkillInfo can't be read");
  EXPECT_FALSE(isComplete("{"));
}

TEST_F(SkillEditionsTest, ATransformationOffersACardThatMayBeGivenUp) {
  TRANSFORM_SKILL_SCHEDULE_INFO row;
  row._id = 7;
  row._itemID = row._rewardItemID = portal;
  auto& list = skillTransforms()._listTransformSkill = {{&row}};
  P_GC_TRANSFORM_SKILL_INFO_LIST page;
  page.itemList[0] = {.id = 99};
  page.itemList[1] = {.id = 7, .gauge = 100, .rewarded = 1};
  page.maxPageNum = 1;
  player().send(page);
  pass(1);
  skillTransforms().RefreshSkillTransformCount();
  EXPECT_EQ(servers().heard<P_CG_TRANSFORM_SKILL_INFO_LIST>().back().reqPageNum, 1);
  EXPECT_TRUE(list[0]._isComplete());
  inventory().GetSkillCard(list[0]._targetSeq)->setLock(true);
  skillTransforms().RefreshSkillTransformCount();
  EXPECT_TRUE(list[0]._isEnable);
  EXPECT_EQ(list[0]._targetSeq, -1);
  list.clear();
}

}  // namespace
