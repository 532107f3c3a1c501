/*
 * Plays scripted messages into a match and checks what is seen of abilities, skills and second
 * dice, along with the records behind them. The tests with a parameter run for viewers 1, 2 and a
 * watcher, since alerts are meant for everybody; the others look at player 1's own hand or at a
 * gift on the board. Both suites borrow the fixtures for equipment under names of their own. Waits
 * within the scripts matter, as many checks ask what is on the screen at that moment.
 */
#include "match/core/drop_items.h"
#include "match/core/held_cards.h"
#include "match/core/turn_dice.h"
#include "match/goods/test_goods.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/roll_button.h"

namespace {

using AbilityAlerts = Equipment;
using AbilityAlertsSeenBy = EquipmentSeenBy;
INSTANTIATE_TEST_SUITE_P(Everybody, AbilityAlertsSeenBy, testing::Values("1", "2", "watcher"));

TEST_P(AbilityAlertsSeenBy, AnAbilityChangesItsNumberAndIsToldByItsKind) {
  openAsViewer();
  const std::string alert = "INGAME_ALERT_ITEM_STATUS_";
  const std::tuple<std::string, std::string, bool> cases[] = {
      // what is seen, waited for
      {"isSkillTarget=true isCharAbility=true targetPlayerID=3", "eff_Target_hud", true},
      {"isBossAbility=true arg=2", alert + "BOSS_SKILL", false},
      {"isBossAbility=true arg=-1", alert + "BOSS_SKILL", true},
      {"isCharAbility=true abilityType=144 arg=9", alert + "CHARACTER_ABILITY", false},
      {"isCharAbility=true abilityType=63", "eff_char_ability_takeover_fail", true},
      {"isDiceControlValue=true abilityType=94 arg=12", alert + "DICE_ABILITY", false},
      {"abilityType=34 arg=7", alert + "DICE_ABILITY", false},
      {"abilityType=22", alert + "GOLDENCOW_DOUBLE", false}};
  for (const auto& [fields, seen, isWaitedFor] : cases) {
    send("INVOKE_ABILITY playerID=2 " + fields);
    // Short enough that what the match waits for is still running, and long enough for an alert to
    // appear. The two seconds at the end of the loop clear the screen for the next case.
    pass(0.4);
    EXPECT_TRUE(shown(seen)) << fields;
    EXPECT_EQ(!main().isIdle(), isWaitedFor) << fields;
    if (fields.ends_with("63")) picture("ability");
    pass(2);
  }
  // The numbers are the args of three cases above: 9 came with type 144, 12 with type 94 and 7
  // with type 34.
  EXPECT_TRUE(player(2).ReactiveCharSkillTurn == 9 && player(2).AbilityDiceControlBuffValue == 12 &&
              player(2).DiceControlBuffValue == 7);
  // Arg 1 is the animation alone: the match is held up, but no alert appears. The earlier boss
  // alerts have gone by now.
  send("INVOKE_ABILITY playerID=2 isBossAbility=true arg=1");
  pass(0.5);
  EXPECT_FALSE(main().isIdle() || shown(alert + "BOSS_SKILL"));
  settle();
  // Chapter 20001 has no note 77, so the match is idle again; note 1 brings a toast that still
  // holds it after a second.
  for (const auto& [index, isTold] : {std::pair{77, false}, {1, true}}) {
    send(
        text::format("INVOKE_ABILITY playerID=2 isActiveResearchNote=true abilityType=20001 arg={0}", index));
    pass(1);
    EXPECT_EQ(!main().isIdle(), isTold);
  }
}

TEST_P(AbilityAlertsSeenBy, AnotherPlayersSecondDiceHaveNoSign) {
  openAsViewer();
  // None of the viewers is player 3, so this is another's turn for each of them. The turn's dice
  // stay 1 although the last message names 3.
  play(
      "GIVE_TURN toId=3 remainedCycle=18 diceNum=2 diceId=1\n"
      "ACTIVE_OTHER_SKILL playerID=3 otherSkillType=1 othrSkillState=1\n"
      "ACTIVE_OTHER_SKILL playerID=3 otherSkillType=2 othrSkillState=2\n"
      "CHANGE_DICE playerID=3 isChangeSecondDice=true enableSecond=-1 changeDiceId=3");
  EXPECT_TRUE(player(3).PlayInfo()._usedSupportSkill && main().state<TurnDice>().diceId == 1);
  EXPECT_FALSE(shown("INGAME_EFFECT_SECOND_DICE"));
}

TEST_F(AbilityAlerts, AGiftIsTakenInPassing) {
  begin(text::format("room playType={0}", int(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE)));
  play(
      "DROP_ITEM itemCount=1 itemList[0].blockID=2 itemList[0].itemID=1\n"
      "INVOKE_ABILITY playerID=2 targetPlayerID=2 abilityType=28 arg=2");
  const auto& gifts = main().notes<DroppedItems>().byBlock;
  // The announcement leaves the gift on its block; it is the move of four steps that takes it.
  // `gifts` is a reference, so the wait below sees the map change.
  EXPECT_EQ(gifts.size(), 1u);
  send("MOVE_FORWARD playerID=2 step=4 fakeStep=4 causeType=-1");
  EXPECT_TRUE(passUntil([&] { return gifts.empty() && shown("INGAME_ALERT_ITEM_STATUS_Ability_28"); }, 5));
}

TEST_F(AbilityAlerts, AUsedSkillComesBackAndGrowsAnew) {
  begin("seat 1 _usedCharSkill=true");
  player(1).ReactiveCharSkillTurn = 12;
  // Starts at 20, so that the 12 taken over from the player shows as a change.
  const auto card = handOf(main(), 1).charSkill =
      std::make_shared<HeldCard>(HeldCard{.startTurnEnhance = 20});
  // State 2 marks a skill as used and state 1 gives it back; type 1 is the character's skill, type
  // 2 the support skill.
  play(
      "ACTIVE_OTHER_SKILL playerID=1 otherSkillType=1 othrSkillState=2\n"
      "ACTIVE_OTHER_SKILL playerID=1 otherSkillType=2 othrSkillState=2");
  EXPECT_TRUE(player(1).PlayInfo()._usedCharSkill && player(1).PlayInfo()._usedSupportSkill);
  play(
      "ACTIVE_OTHER_SKILL playerID=1 otherSkillType=1 othrSkillState=1\n"
      "ACTIVE_OTHER_SKILL playerID=1 otherSkillType=2 othrSkillState=1");
  EXPECT_FALSE(player(1).PlayInfo()._usedCharSkill || player(1).PlayInfo()._usedSupportSkill);
  // The waiting 12 has moved into the card, and -1 shows that nothing waits any more.
  EXPECT_TRUE(card->startTurnEnhance == 12 && player(1).ReactiveCharSkillTurn == -1);
}

TEST_F(AbilityAlerts, TheSecondDiceStayInTheHandWhenTheMatchIsShownAnew) {
  begin(
      "room seats=4\nseat 1 dice.iteminfo_dice_ID=1 secondDice.iteminfo_dice_ID=3\n"
      "GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1 enableSecondDice=1 activeMicroDiceCtrl=2\n"
      "PAUSE_TURN playerID=1 bIs=false\nwait 2");
  // The roll button's object is named after its dice, which tells which of them are in the hand.
  const auto holdsSecond = [&] {
    return stage()._diceControl->GetUIMessageRollBTN()->object().name().find("SECOND") != std::string::npos;
  };
  const std::string second =
      "CHANGE_DICE playerID=1 isChangeSecondDice=true enableSecond=-1 changeDiceId=3\nwait 0.5";
  play(second);
  picture("second_dice_shown_anew");
  EXPECT_TRUE(holdsSecond() && shown("INGAME_ALERT_HIDDEN_UPGRADE") && shown("INGAME_EFFECT_SECOND_DICE"));
  // The waits of 0.5 and 1 second outlast the 1.3 seconds of the first notice. One seen after the
  // next change would therefore be a second notice in the same turn.
  play("CHANGE_DICE playerID=1 enableSecond=1 changeDiceId=1\nwait 1");
  EXPECT_FALSE(holdsSecond() || shown("INGAME_EFFECT_SECOND_DICE"));
  play(second);
  EXPECT_FALSE(shown("INGAME_ALERT_HIDDEN_UPGRADE")) << "once in a turn";
  // Showing the match anew drops the sign, and the listener for `loaded` has to bring it back from
  // the turn's state.
  play("anew");
  EXPECT_TRUE(holdsSecond() && shown("INGAME_EFFECT_SECOND_DICE"));
  // In automatic play changeDice() takes the sign down and returns before it could put it up, even
  // though the message calls for the second dice.
  main().IsAutoPlay = true;
  play("CHANGE_DICE playerID=1 isChangeSecondDice=true enableSecond=1 changeDiceId=1");
  EXPECT_TRUE(main().state<TurnDice>().diceId == 3 && !shown("INGAME_EFFECT_SECOND_DICE"));
}

TEST_F(AbilityAlerts, ABuffThatTakesTheSecondDiceAwayTakesTheirSignAlong) {
  begin(
      "room seats=4\nseat 1 dice.iteminfo_dice_ID=1 secondDice.iteminfo_dice_ID=3\n"
      "GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1 enableSecondDice=1\n"
      "PAUSE_TURN playerID=1 bIs=false\nwait 2");
  // A buff can end the use of the second dice when it comes and also when it goes. Each pass takes
  // them up again first, so the second message does not profit from the first.
  for (const std::string change :
       {"ADD_BUFF_TO_CHAR causeType=1001 triggerPlayerID=2 turnCount=1", "REMOVE_BUFF_FROM_CHAR"}) {
    play("CHANGE_DICE playerID=1 isChangeSecondDice=true enableSecond=-1 changeDiceId=3\nwait 0.5");
    ASSERT_TRUE(shown("INGAME_EFFECT_SECOND_DICE"));
    play(change + " playerID=1 targetPlayerID=1 buffType=33 enableSecondDice=1\nwait 0.5");
    EXPECT_FALSE(shown("INGAME_EFFECT_SECOND_DICE")) << change;
    // The sign would return here if the turn still held dice 3, so this checks the state behind
    // the picture too.
    play("anew");
    EXPECT_FALSE(shown("INGAME_EFFECT_SECOND_DICE")) << "shown anew after " << change;
  }
}

}  // namespace
