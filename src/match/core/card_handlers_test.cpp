#include "match/cards/test_hand.h"

namespace {

using testing::ElementsAre;
using CardHandlers = HandOfCards;

TEST_F(CardHandlers, WhatFitsNothingIsOneLineInTheLog) {
  sitDown();
  for (const char* message :
       {"REMOVE_SKILLCARD playerID=1 skillIdx=3", "RETURN_SKILLCARD playerID=1 skillIdx=0,7,-1",
        "TAKE_SKILLCARD playerID=77 skillID=1", "ADDED_SKILLCARD_LIST_TO_DECK targetPlayerId=77",
        "SELECT_SKILLCARD_LIST playerID=1 skillID=-1,-1,-1",
        "CHANGE_SKILLCARD playerID=1 handSkillSlot=5,-1,-1 deckSkill[0].skillID=15"}) {
    play(message);
    EXPECT_EQ(errors().size(), 1u) << message;
    EXPECT_THAT(seen(), ElementsAre(4, 9, 24)) << message;
    EXPECT_EQ(player(1).SkillCount(), 3);
  }
  // One new card for two places: the second place keeps its card.
  play("CHANGE_SKILLCARD playerID=1 handSkillSlot=0,1,-1 deckSkill[0].skillID=15");
  EXPECT_EQ(errors().size(), 1u);
  EXPECT_THAT(seen(), ElementsAre(15, 9, 24));
}

TEST_F(CardHandlers, TranscendenceComesToACardAndGoes) {
  sitDown();
  const auto bonus = [&] { return player(2).GetSkillTranscendAbilityValue(9, 6)[0]; };
  play(
      "APPLY_SKILLCARD_TRANSCEND_ABILITY _targetPlayerId=2 _skillId=9 _transcendId=1\n"
      "APPLY_SKILLCARD_TRANSCEND_ABILITY _targetPlayerId=77 _skillId=9 _transcendId=1");
  EXPECT_EQ(bonus(), 5);
  send("ACTIVE_SKILLCARD_TRANSCEND_ABILITY playerID=2 _skillId=9,0,0 _transcendId=1,0,0");
  pass(0.5);
  EXPECT_TRUE(shown("INGAME_ALERT_SKILLCARD_TRANSCEND") && !main().isIdle());
  play("REMOVE_SKILLCARD_TRANSCEND_ABILITY playerID=2 _skillId=9 _transcendAbilityType=6");
  EXPECT_EQ(bonus(), 0);
}

}  // namespace
