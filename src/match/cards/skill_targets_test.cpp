/*
 * Sends targets for one card type and checks that they reach the held card of the player who
 * triggers them, and nobody else's.
 */
#include "match/aiming/test_cards.h"
#include "match/core/held_cards.h"

namespace {

using SkillTargets = ScriptedCards;

TEST_F(SkillTargets, MyCardsKnowWhomTheyAreAimedAt) {
  begin("room seats=4\nseat 1 _skillCount=1 skillList.skillList[0].iteminfo_skill_ID=4");
  const HeldCard& card = *handOf(main(), 1).cards.at(0);
  const auto aim = [&](const char* who) {
    play(text::format(
        "UPDATE_SKILL_TARGETS skillType={0} triggerPlayers={1} targetPlayers=2,2,4,3 values=5,6,7,8",
        card.type(), who));
  };
  // Four entries for player 2 leave one target, and player 1's card stays untouched.
  aim("2,2,2,2");
  EXPECT_EQ(main().SkillDescriptionTargets.at(card.type()).size(), 1u);
  EXPECT_NE(card.parameter.dynamicInfo->targetValue, 8);
  // Player 1 is named first and last, so the last pair, 3 and 8, wins.
  aim("1,-1,2,1");
  EXPECT_EQ(card.parameter.dynamicInfo->targetPlayerId, 3);
  EXPECT_EQ(card.parameter.dynamicInfo->targetValue, 8);
}

}  // namespace
