/*
 * Feeds scripted server messages to a match on map 160 and checks what reaches the model, the
 * screen and the outgoing requests. Each test begins its own room, then plays further messages or
 * taps buttons, and passes time so that the routines behind them can run. The cases cover values
 * outside the known ranges, the turn phase in which an item may be used, and the order of a gauge
 * update and an open decision.
 */
#include "maps/drx/drx_model.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"
#include "widgets/label.h"

namespace {

using Laboratory = ScriptedMatch;

TEST_F(Laboratory, WhatFitsNothingIsLoggedAndTheMatchGoesOn) {
  begin("room seats=2 mapID=160\nUPDATE_RAGE_GAUGE rageGauges=30,0 curRageStep=0");
  for (const auto& [message, error] :
       {std::pair("UPDATE_RAGE_GAUGE rageGauges=30,0 curRageStep=7", "no step of rage 7"),
        {"SHOW_POPUP popupType=15 arg1=1 arg2=3", "no step of rage 3"},
        {"SHOW_POPUP popupType=15 arg1=9", "Unknown alert type: 9"},
        {"USE_REST_AREA_ITEM playerID=2 useRestAreaItemType=4", "no item 4"},
        {"EFFECT_SCRIPT _effectType=45 addValues=77,100", "targetblock id 77 null"}}) {
    // The expected error is announced before the message is played, because playing it is what
    // logs the error.
    expectError(error);
    play(message);
    EXPECT_FALSE(shown("INGAME_POPUP_ALERT_DRX")) << message;
  }
  // The opening message set step 0, which is RageStep_1; the refused step 7 must not have replaced
  // it.
  EXPECT_EQ(main().state<DrXModel>().RageStep, DrX::RageStep_1);
}

TEST_F(Laboratory, AnItemWorksWhileACardActsButNotAfterTheDice) {
  using Phase = ingame_main::TURN_PHASE;
  begin(R"(room seats=2 mapID=160
           GIVE_TURN toId=1 remainedCycle=20 diceNum=2
           PAUSE_TURN playerID=1 bIs=false
           GET_REST_AREA_ITEM playerID=1 restAreaItemType=1,0,0,0
           SKILL_STATE playerID=1 useGameMapItemRestriction=0 useGameMapItemRestrictionList=0,0,0,0
           wait 2)");
  // Returns the running total of requests, so 0 and then 1 means that the second tap alone sent
  // something.
  const auto uses = [this] {
    tap("INGAME_POPUP_DRX_REST_AREA_ITEM", "window/main/btn_use");
    pass(1);
    return script->requestsSinceEntry().size();
  };
  main().CurTurnPhase = Phase::DICE_PHASE;
  tap("HUD_01", "scroll_btn_point_badge");
  pass(0.5);
  EXPECT_EQ(uses(), 0u);
  main().CurTurnPhase = Phase::SKILL_PHASE;
  EXPECT_EQ(uses(), 1u);
}

TEST_F(Laboratory, TheGaugeWaitsForADecision) {
  begin("room seats=2 mapID=160\nblock 8 owner=1 grade=3\nGIVE_TURN toId=1 remainedCycle=20");
  send("BETTING playerID=1 blockId=8 enable=true\nUPDATE_RAGE_GAUGE rageGauges=10,0 curRageStep=3");
  auto& popups = ingame_popup_manager::of(main());
  ASSERT_TRUE(passUntil([&] { return popups.IsWaitingDecision(); }));
  const auto red = [this] {
    return shown("INGAME_GAUGE_DRX", "popup/red/value")->get<widget::Label>()->text();
  };
  pass(2);
  // The decision is still unanswered, so the bar must show its old value although the message has
  // arrived.
  EXPECT_EQ(red(), "0%");
  EXPECT_TRUE(passUntil([&] { return red() == "10%"; }, 30));
}

}  // namespace
