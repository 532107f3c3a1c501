#include "match/script/test_script.h"

namespace {

struct FourGuardians : ScriptedMatch {
  bool comes(std::string_view name, double within) {
    return passUntil([&] { return shown(name).alive(); }, within);
  }
};

TEST_F(FourGuardians, OnlyAKnownAbilityHasACircleAndTheCurrentOneSaysWhichGoes) {
  begin("room seats=2 mapID=146\nUPDATE_GUARDIAN_ABILITY currentAbilityId=112 nextAbilityId=131");
  EXPECT_FALSE(shown("suzaku_01")) << "it was told without a show";
  play("EFFECT_SCRIPT playerID=1 _effectType=27 addValues[0]=119");
  EXPECT_FALSE(shown("suzaku_01") || shown("suzaku_02")) << "there is no such ability";
  play("EFFECT_SCRIPT playerID=1 _effectType=27 addValues[0]=112");
  EXPECT_TRUE(shown("suzaku_01"));
  play("EFFECT_SCRIPT playerID=1 _effectType=26 addValues[0]=111");  // 111 is not rare, 112 is
  EXPECT_FALSE(shown("suzaku_01") || shown("suzaku_02"));
}

TEST_F(FourGuardians, AnOpponentsPointIsNotShownAndThatOfTheStartWaitsForThePiece) {
  begin("room seats=2 mapID=146\nseat 1 _currentBlockId=23");
  send(
      "EFFECT_SCRIPT playerID=2 _effectType=25 addValues=5,4,1\n"
      "EFFECT_SCRIPT playerID=1 _effectType=25 addValues=0,4,3");
  EXPECT_FALSE(comes("eff_4guardians_power_get", 1));
  send("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1");
  EXPECT_TRUE(comes("eff_4guardians_power_get", 6));
  EXPECT_TRUE(comes("ingame_4guardians_power_font", 6));
}

TEST_F(FourGuardians, AnAbilityMayBeUsedAsLongAsTheDiceMayBeThrown) {
  using Phase = ingame_main::TURN_PHASE;
  begin(R"(room seats=2 mapID=146
           UPDATE_GUARDIAN_ABILITY currentAbilityId=112 nextAbilityId=131
           UPDATE_USER_GUARDIAN_POINT playerID=1 guardianPoints=20,0,0,0
           GIVE_TURN toId=1 remainedCycle=20 diceNum=2
           wait 2)");
  tap("btn_theme");
  pass(0.5);
  const auto isRefused = [this] {
    return shown("INGAME_POPUP_GUARDIAN", "window/main/btn_use/use_off").alive();
  };
  EXPECT_TRUE(isRefused()) << "there are no dice yet";
  play("PAUSE_TURN playerID=1 bIs=false\nwait 0.1");
  EXPECT_FALSE(isRefused());
  main().CurTurnPhase = Phase::SKILL_PHASE;
  pass(0.1);
  EXPECT_FALSE(isRefused()) << "a card is no hindrance";
  main().CurTurnPhase = Phase::DICE_PHASE;
  pass(0.1);
  EXPECT_FALSE(shown("INGAME_POPUP_GUARDIAN", "window"));
}

}  // namespace
