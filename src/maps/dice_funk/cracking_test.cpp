#include "match/script/test_script.h"

namespace {

using Cracks = ScriptedMatch;

TEST_F(Cracks, RunWhileACardActsButNotAfterTheDice) {
  begin("room mapID=138");
  play(
      "GIVE_TURN toId=1 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\n"
      "SET_CRACKING_DATA playerID=1 crackingId=2\nwait 2");
  main().CurTurnPhase = ingame_main::TURN_PHASE::DICE_PHASE;
  pass(0.2);
  tap("btn_theme");
  pass(0.4);
  EXPECT_FALSE(shown("INGAME_POPUP_USE_CRACKING", "window"));

  main().CurTurnPhase = ingame_main::TURN_PHASE::SKILL_PHASE;
  pass(0.2);
  tap("btn_theme");
  pass(0.4);
  tap("INGAME_POPUP_USE_CRACKING", "window/main/btn_use");
  pass(1);
  EXPECT_THAT(requests(), testing::Contains(testing::HasSubstr("USE_CRACKING_DATA")));
}

TEST_F(Cracks, RunOnceUntilTheServerHasAnswered) {
  begin(
      "room mapID=138\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\n"
      "SET_CRACKING_DATA playerID=1 crackingId=2\nwait 2");
  const auto opens = [this] {
    tap("btn_theme");
    pass(0.4);
    return bool(shown("INGAME_POPUP_USE_CRACKING", "window"));
  };
  send("DELAY_TIME time=2\nDELAY_TIME time=2");  // as while a card acts
  EXPECT_TRUE(opens());
  tap("INGAME_POPUP_USE_CRACKING", "window/main/btn_use");
  pass(5);
  play("SHARED_STATUS playerID=2 status=CLOSE_TOY\nwait 0.2");
  EXPECT_FALSE(opens()) << "none of this was an answer";
  play("DELAY_TIME time=0.1\nwait 0.2");
  EXPECT_TRUE(opens());
}

TEST_F(Cracks, AreTakenThoughTheWalkToThemWasMissed) {
  begin("room mapID=138\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2");
  play("SET_CRACKING_DATA playerID=1 byPassStart=1 currentBlockID=2 crackingId=2\nsnapshot\nwait 1");
  EXPECT_TRUE(shown("THEME_BUTTON", "face/on"));
}

}  // namespace
