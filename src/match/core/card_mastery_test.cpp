#include "match/core/card_mastery.h"

#include "match/script/test_script.h"

namespace {

using CardMastery = ScriptedMatch;

TEST_F(CardMastery, IsThatOfTheCardInTheDeck) {
  begin(
      "seat 2 skillList.skillList[1].iteminfo_skill_ID=4 masterySkill[1].increaseInfo.masteryActiveRate=300");
  USER_ITEM_SKILL card;
  for (const auto& [id, isMastered] : {std::pair{4, true}, {9, false}, {-1, false}}) {
    card.iteminfo_skill_ID = id;
    EXPECT_EQ(GetSkillCardMastery(player(2), card).has_value(), isMastered) << id;
  }
}

}  // namespace
