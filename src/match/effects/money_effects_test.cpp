#include "match/pieces/ingame_character.h"
#include "match/script/test_effects.h"

namespace {

TEST_F(MessageEffects, AnAmbushIsSeenWhenThePieceComesBy) {
  begin("seat 1 _currentBlockId=2\nMOVE_MONEY fromId=1 toId=2 amount=5 fromBeforeMoney=9 causeType=1038");
  EXPECT_FALSE(wasStarted("eff_skill_Ambush_2"));
  play("MOVE_FORWARD playerID=2 step=3 fakeStep=7 causeType=-1");
  EXPECT_TRUE(wasStarted("eff_skill_Ambush_2"));
  EXPECT_EQ(player(1).PlayMoney, 4);
  EXPECT_EQ(stage().GetIngameCharacter(2)->CurrentBlock, 3);
}

TEST_F(MessageEffects, TheMoneyWaitsForTheBombAndTheCarWhichLeaveNothingBehind) {
  begin(
      "block 2 owner=2 grade=1\nblock 8 owner=2 grade=1\nseat 1 _currentBlockId=2 _playMoney=9\n"
      "ADD_BUFF_TO_BLOCK blockID=8 buffType=586 triggerPlayerID=2 turnCount=3 causeType=-1");
  for (const auto& [message, effect, part, left] :
       {std::tuple{"MOVE_MONEY fromId=1 toId=2 amount=1 fromBeforeMoney=9 causeType=1594 causeValue=2",
                   "eff_applebomb", "bomb", 8},
        {"PAY_TOLL playerID=1 currentBlockID=2 toId=2 amount=1 fromBeforeMoney=8 causeType=1586",
         "eff_skill_signal_car", "start", 7}}) {
    send(message);
    pass(0.5);
    picture(effect);
    EXPECT_TRUE(shown(effect, part)) << effect;
    EXPECT_EQ(player(1).PlayMoney, left + 1) << effect;
    play("wait 1");
    EXPECT_EQ(player(1).PlayMoney, left) << effect;
    EXPECT_FALSE(shown(effect, part)) << effect;
  }
  EXPECT_FALSE(shown("eff_skill_signal_car", "arrive"));
  EXPECT_TRUE(shown("eff_skill_signal", "start/body/icon"));
}

TEST_F(MessageEffects, ARaidsTaxIsDueWithoutBuildingsAndHidesItsRate) {
  allowError("map_ability_101");
  begin(
      "map mapAbilityID=101\nseat 1 _currentBlockId=18\n"
      "PAY_TAX playerID=1 originalAmount=400000 curAmount=300000 discountValue=25 "
      "fromBeforeMoney=900000\nwait 1");
  picture("raid_tax");
  EXPECT_EQ(player(1).PlayMoney, 600000);
  EXPECT_TRUE(shown("INGAME_ALERT_TAX_RAID", "question_mark"));
  EXPECT_TRUE(shown("INGAME_ALERT_TAX_RAID", "TAX_DISCOUNT"));
  EXPECT_FALSE(shown("INGAME_ALERT_TAX_RAID", "text_money_tax"));
}

}  // namespace
