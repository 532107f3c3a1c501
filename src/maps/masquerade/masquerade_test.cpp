/*
 * Plays scripted matches of two seats on the masquerade map and checks what the picking leaves on
 * the screen and in the model. The scripts send the server's messages by name, so each test also
 * fixes an order of messages that the theme and the model must bear: a pick that fits no slot, all
 * picks in a row, a return before the first pick, and an end in the middle.
 */
#include "maps/masquerade/masquerade_model.h"
#include "match/cards/skill_card_hud.h"
#include "match/cards/skill_card_view.h"
#include "match/script/test_script.h"
#include "text/format.h"
#include "text/string_manager.h"

namespace {

using MaskedBall = ScriptedMatch;

// The start gives player 1 both slots of the first team, so only the indexes 0 and 1 exist for
// that player.
TEST_F(MaskedBall, APickThatFitsNothingLeavesTheCardsAndTheNextCanBeMade) {
  StringManager::Instance().LoadData("kr", true);
  begin(
      "room seats=2 mapID=139\nSTART_MASQUERADE playerID=1 conditionIds=1,2,3,4 abilityIds=119,120,121,122 "
      "secondPlayerID=2 thirdPlayerID=1 fourthPlayerID=2\n"
      "STATE_MASQUERADE playerID=2 turn=2 selectedConditionId=2 selectedAbilityId=119");
  // Has to be announced before the script that causes it is played.
  expectError("player 1 has no mask 2");
  // Turn 77 is meant to be missing from the turn table; the pick must be announced and possible
  // all the same.
  play(
      "STATE_MASQUERADE playerID=1 turn=3 abilityinfoIndex=2 selectedConditionId=1\n"
      "SELECT_MASQUERADE playerID=1 turn=77 canSelectCondition=1 waitTime=now+9000\nwait 1.2");
  picture("masquerade_korean");
  EXPECT_FALSE(main().state<MasqueradeModel>().offers[MasqueradeModel::condition].cards[0].isSelected);
  // Conditions may be picked and effects may not, since canSelectAbility is not given. So card 1,
  // which the refused pick left free, has its arrow and the free effect card 2 has none.
  EXPECT_TRUE(shown("condition_list_group", "card_1/card/img_arrow"));
  EXPECT_FALSE(shown("effect_list_group", "card_2/card/img_arrow"));

  play("SELECT_MASQUERADE playerID=2 turn=78 canSelectCondition=1 waitTime=now+9000\nwait 1.2");
  picture("masquerade_others_turn");
  EXPECT_TRUE(shown("loading_group", "portrait_pos_1/img_portrait"));
  EXPECT_FALSE(shown("loading_group", "portrait_pos_1/img_outline"));
}

// Auto play is on during the picking, and the hand must stay hidden after it until auto play is
// switched off.
TEST_F(MaskedBall, AfterThePickingTheHandComesBackOnlyToWhoPlays) {
  begin(
      "room seats=2 mapID=139\nseat 1 _skillCount=1 skillList.skillList[0].iteminfo_skill_ID=4\n"
      "START_MASQUERADE playerID=1 conditionIds=1,2,3,4 abilityIds=119,120,121,122 secondPlayerID=2 "
      "thirdPlayerID=1 fourthPlayerID=2\nAUTO_PLAY playerID=1 on=1\nwait 2");
  EXPECT_TRUE(shown("INGAME_POPUP_MASQUERADE"));
  // Turn 1 is player 1 with slot 0, condition 1 and effect 119; turn 2 is player 2 with slot 0, 2
  // and 120; turns 3 and 4 fill slot 1 of each. All eight cards are then taken, which closes the
  // popup.
  for (int turn = 1; turn <= 4; ++turn)
    play(
        text::format("STATE_MASQUERADE playerID={0} turn={1} abilityinfoIndex={2} selectedConditionId={1} "
                     "selectedAbilityId={3}",
                     2 - turn % 2, turn, (turn - 1) / 2, 118 + turn));
  pass(2);
  EXPECT_FALSE(shown("INGAME_POPUP_MASQUERADE"));
  const auto isHandShown = [this] {
    return SkillCardHud::of(main())->cards().at(0)->object().activeInHierarchy();
  };
  EXPECT_FALSE(isHandShown());
  main().IsAutoPlay = false;
  pass(2);
  EXPECT_TRUE(isHandShown());
}

// The update names nobody as picker, so the model and the theme both pass over it and the popup
// stays shut. The select message must then open it from the offers already known.
TEST_F(MaskedBall, WhoComesBackBeforeTheFirstPickSeesIt) {
  begin(
      "room seats=2 mapID=139\nSTART_MASQUERADE playerID=1 conditionIds=1,2,3,4 abilityIds=119,120,121,122 "
      "secondPlayerID=2 thirdPlayerID=1 fourthPlayerID=2\nsnapshot\n"
      "UPDATE_MASQUERADE playerID=1 currentTurnPlayerId=-1\nwait 1");
  EXPECT_FALSE(shown("INGAME_POPUP_MASQUERADE"));
  play("SELECT_MASQUERADE playerID=2 turn=1 canSelectCondition=1 waitTime=now+9000\nwait 1.2");
  EXPECT_TRUE(shown("condition_list_group", "card_4/card/icon_mask"));
  EXPECT_TRUE(shown("loading_group", "portrait_pos_1/img_portrait"));
}

TEST_F(MaskedBall, ThePickingEndsWithTheMatch) {
  begin(
      "room seats=2 mapID=139\nSTART_MASQUERADE playerID=1 conditionIds=1,2,3,4 abilityIds=119,120,121,122 "
      "secondPlayerID=2 thirdPlayerID=1 fourthPlayerID=2");
  EXPECT_TRUE(shown("INGAME_POPUP_MASQUERADE"));
  // No card was picked, so only the end of the match can close the popup.
  send("GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=1");
  pass(2);
  EXPECT_FALSE(shown("INGAME_POPUP_MASQUERADE"));
}

}  // namespace
