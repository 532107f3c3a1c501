#include "match/core/player_abilities.h"

#include "match/script/test_script.h"

namespace {

using AbilitiesOfPlayers = ScriptedMatch;

TEST_F(AbilitiesOfPlayers, OfMapsAndLandmarksAreKeptButNoImprintWithoutAValue) {
  begin(
      "room seats=2 views=0\nMAP_ABILITY targetPlayerId=2 abilityType=237 addAbilityValue=5\n"
      "MAP_ABILITY targetPlayerId=2 abilityType=237 addAbilityValue=-2\n"
      "UPDATE_ENHANCED_LANDMARK_BUILD_CONDITION_COUNT playerID=2 currentBlockID=4 buildConditionCnt=6\n"
      "UPDATE_ENHANCED_LANDMARK_ACTIVE_RATE_BONUS playerID=2 currentBlockID=5 activeRateBonus=7\n"
      "RUN_IMPRINT playerID=1 targetPlayerId=2 abilityType=56 abilityValue=0\n"
      "RUN_IMPRINT playerID=1 targetPlayerId=2 abilityType=56 abilityValue=8\n"
      "RUN_IMPRINT playerID=1 targetPlayerId=2 abilityType=56 abilityValue=-9");
  EXPECT_EQ(player(2)._mapAbility.GetMapAbilityValue(237), 3);
  EXPECT_EQ(player(2).GetEnhancedLandmarkConditionValue(4), 6);
  EXPECT_EQ(player(2).GetEnhancedLandmarkActiveRate(4), 0);
  EXPECT_EQ(player(2).GetEnhancedLandmarkActiveRate(5), 7);
  const auto& raised = player(2).imprintPlusGoodsRateValues;
  const auto& lowered = player(2).imprintMinusGoodsRateValues;
  ASSERT_TRUE(raised.size() == 1 && lowered.size() == 1);
  EXPECT_TRUE(raised[0].abilityValue == 8 && lowered[0].abilityValue == -9);
}

}  // namespace
