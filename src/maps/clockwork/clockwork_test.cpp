#include "engine/sprite_renderer.h"
#include "match/board/stage_parts.h"
#include "match/script/test_script.h"
#include "widgets/sprite.h"

namespace {

struct ClockworkHall : ScriptedMatch {
  // The first mat is the second player's.
  ClockworkHall() {
    begin(
        "room seats=2 mapID=144\nUPDATE_CLOCKWORK_INFO clockworkAbilityIds=101,111,121,131\n"
        "UPDATE_MAT_INFO matId=24,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1 matOwnerId[0]=2");
  }
};

TEST_F(ClockworkHall, MatsGlowOnlyAtTheEndOfTheirOwnersTurn) {
  play("EFFECT_SCRIPT playerID=1 _effectType=24\nEFFECT_SCRIPT playerID=2 _effectType=25");
  EXPECT_FALSE(shown("eff_8th_block_glow"));
  play("EFFECT_SCRIPT playerID=2 _effectType=24");
  EXPECT_TRUE(shown("eff_8th_block_glow"));
}

TEST_F(ClockworkHall, AUsedWeaponIsToldWithItsPicture) {
  for (const auto& [weapon, picture] : {std::pair("111", "icon_sword_8th"), {"101", "shoe"}}) {
    send("SHOW_POPUP playerID=1 popupType=10 arg2=-1 arg3=31 arg1=" + std::string(weapon));
    pass(0.3);
    EXPECT_EQ(shown("get_item", "icon")->get<widget::Sprite>()->name(), picture);
    settle();
  }
}

TEST_F(ClockworkHall, BothTowersSwayWhenTheirCommonWeaponIsUsed) {
  play(
      "UPDATE_MAT_ABILITY matAbilityData[0].playerId=1 matAbilityData[0].abilityIds=0,0,0,131 "
      "matAbilityData[0].abilityIdCount=0,0,0,1\n"
      "GIVE_TURN toId=1 remainedCycle=20 diceNum=2 isEnableClockWork=0,0,0,0\nPAUSE_TURN playerID=1 "
      "bIs=false\nwait 2");
  const auto topOf = [this](int32_t tower) {
    return partOfBlock(stage(), tower, "block_ani/sprite/figure")->angles().z;
  };
  tap("btn_theme");
  pass(0.5);
  tap("INGAME_POPUP_CLOCKWORK", "window/main/btn_use");
  EXPECT_TRUE(passUntil([&] { return topOf(33) != 0 && topOf(34) != 0; }, 3));
  EXPECT_THAT(requests(), testing::Contains(testing::HasSubstr("abilityId=131")));
}

TEST_F(ClockworkHall, AWeaponIsForTheOpenTurnAlsoWhileACardActs) {
  play(
      "UPDATE_MAT_ABILITY matAbilityData[0].playerId=1 matAbilityData[0].abilityIds=0,0,0,131 "
      "matAbilityData[0].abilityIdCount=0,0,0,1\n"
      "GIVE_TURN toId=1 remainedCycle=20 diceNum=2 isEnableClockWork=0,0,0,0\nwait 2");
  tap("btn_theme");
  pass(0.5);
  const auto isRefused = [this] {
    return shown("INGAME_POPUP_CLOCKWORK", "window/main/btn_use/use_off").alive();
  };
  EXPECT_TRUE(isRefused()) << "the server has not opened the turn yet";
  play("PAUSE_TURN playerID=1 bIs=false\nwait 0.1");
  EXPECT_FALSE(isRefused());
  main().CurTurnPhase = ingame_main::TURN_PHASE::SKILL_PHASE;
  pass(0.1);
  EXPECT_FALSE(isRefused());
}

struct ClockworkTeams : ScriptedMatch {
  ClockworkTeams() {
    begin("room seats=4 teams=1 mapID=145\nUPDATE_CLOCKWORK_INFO clockworkAbilityIds=201,211,221,231");
  }
  engine::Color colorAfterItGoesTo(int64_t player) {
    play("UPDATE_MAT_INFO matId=24,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1 matOwnerId[0]=" +
         std::to_string(player));
    pass(0.5);
    const auto mat = partOfBlock(stage(), 24, "block_ani/sprite/block_white");
    return mat->get<engine::SpriteRenderer>()->color;
  }
};

TEST_F(ClockworkTeams, AMatKeepsItsColourWhenItGoesToAMate) {
  const engine::Color red = colorAfterItGoesTo(1);
  EXPECT_TRUE(colorAfterItGoesTo(2) == red);
  EXPECT_FALSE(colorAfterItGoesTo(3) == red);
}

TEST_F(ClockworkTeams, AWeaponThatMatesFindTogetherIsToldOnce) {
  send(
      "UPDATE_MAT_ABILITY matAbilityData[0].playerId=3 matAbilityData[0].isGain=0,0,1,0 "
      "matAbilityData[0].abilityIds=0,0,221,0 matAbilityData[1].playerId=4 "
      "matAbilityData[1].isGain=0,0,1,0 matAbilityData[1].abilityIds=0,0,221,0 "
      "matAbilityData[2].playerId=2 matAbilityData[2].isGain=0,1,0,0 matAbilityData[2].abilityIds=0,211,0,0");
  int told = 0;
  bool wasShown = false;
  const auto count = [&] {
    const bool isShown = bool(shown("get_item"));
    if (isShown && !wasShown) ++told;
    wasShown = isShown;
    return false;
  };
  passUntil(count, 15);
  EXPECT_EQ(told, 2) << "one for each side";
}

}  // namespace
