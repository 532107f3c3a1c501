/*
 * Plays scripted server messages into a running match and checks which effects and labels they
 * leave on pieces, blocks and panels. A test sets up its seats with begin, sends more messages
 * with play or send, and lets time pass before it asks shown or textOf. Where a passing moment
 * matters, passUntil steps on until its condition holds or its time is up. Several tests go round
 * the messages: they set a buff on the player directly, or drive the effect control of a piece, to
 * see what comes back without a new message.
 */
#include "match/buffs/character_buff_effects.h"

#include "engine/particles.h"
#include "match/buffs/status_marks.h"
#include "match/buffs/test_buffs.h"
#include "match/core/turn_dice.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/direction_player.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_effects.h"

namespace {

using enum BUFF_TYPE::Type;
using text::format;

TEST_F(Buffs, ABuffBreaksTheOneBeforeIt) {
  begin(
      "room seats=4\nseat 1 _currentBlockId=4\nseat 2 _currentBlockId=10\nseat 3 _currentBlockId=16\nseat 4 "
      "_currentBlockId=22");
  // Every buff given here has the same value, cause and length, so only the piece and the type
  // differ between the calls.
  const auto give = [](int64_t id, int32_t type) {
    return format(
        "ADD_BUFF_TO_CHAR targetPlayerID={0} triggerPlayerID=2 buffType={1} buffValue=20 additionalData=5 "
        "turnCount=3 causeType=1001\n",
        id, type);
  };
  play(
      "ADD_ABILITY_BUFF_TO_CHAR targetPlayerID=4 abilityType=1 causeType=1\nADD_ABILITY_BUFF_TO_CHAR "
      "targetPlayerID=1 abilityType=1 causeType=1");
  // Each of the four pieces gets a buff of another kind, and three seconds are enough for the
  // lasting effects to take over from those of the arrival.
  play(give(1, BFT_FREEZE) + give(2, BFT_BAN_PASS_BY) + give(3, BFT_PENALTY) + give(4, BFT_DOLL) + "wait 3");
  picture("four_buffs");
  EXPECT_TRUE(shown("eff_skill_Freeze_2") && shown("eff_skill_YourStop_1") && shown("eff_skill_Doll_2"));
  // Piece 1 is still frozen when the next buff comes. The checks look at it twice: after 0.2
  // seconds, when the alert of the break stands and the ice has gone, and two seconds later, when
  // the alert has given way to the new buff's effect.
  play(give(1, BFT_POWER_BUILD) + "wait 0.2");
  picture("broken");
  EXPECT_TRUE(shown("INGAME_STATUS_ALERT_SKILL_DEBUFF_DESTROY") && !shown("eff_skill_Freeze_2"));
  pass(2);
  EXPECT_TRUE(shown("eff_skill_PowerBuild1") && !shown("INGAME_STATUS_ALERT_SKILL_DEBUFF_DESTROY"));
}

TEST_F(Buffs, WhatStaysOnAPieceIsStillSeenAfterAWhileAndAnew) {
  begin("room seats=4\nblock 1 owner=2 grade=1");
  std::set<std::string> lasting;
  // The step of four matches the four players, so no type is left out: the first round gives types
  // 30 to 33, the last one, with type 302, gives 302 to 305.
  for (int32_t type = 30; type < 304; type += 4) {
    for (const int64_t id : {1, 2, 3, 4}) {
      BUFF_INFO buff;
      buff.buffType = type + id - 1;
      buff.value = 7;
      buff.triggerPlayerId = 2;
      buff.causeType = 1000;
      player(id).SetBuff(buff, 1000);
    }
    // Six frames of 0.6 make 3.6 seconds, so an effect that plays only once has had time to die
    // before its particles are asked.
    for (int i = 0; i < 6; ++i) world.frame(0.6);
    for (const int64_t id : {1, 2, 3, 4})
      if (const auto effect = stage().GetCharEffect(id)->CurBuffEffect()) {
        // Not every type leaves something on the piece. Those that do must have living particles,
        // or the piece would carry an effect that nobody sees.
        EXPECT_TRUE(effect->inChildren<engine::ParticleSystem>()->alive())
            << effect->name() << " has died away";
        const std::string name = effect->name();
        lasting.insert(name);
        // The effect is taken away while the player keeps the buff, so showState has to find the
        // same effect again from the player's state alone.
        stage().GetCharEffect(id)->ClearBuffEffect();
        main().object().get<CharacterBuffEffects>()->showState(player(id));
        EXPECT_TRUE(stage().GetCharEffect(id)->IsShown(0, name)) << name;
      }
  }
  // The checks in the loop run only for pieces that have an effect. Without this one the test
  // would also pass if no buff left anything.
  EXPECT_THAT(lasting,
              testing::IsSupersetOf({"eff_skill_Slow", "eff_skill_PowerBuild1", "eff_skill_Doll_2"}));
}

TEST_F(Buffs, TheNumberThatTheDiceAreHeldToStandsAtThePiece) {
  begin();
  const auto hold = [](int number) {
    return format(
        "ADD_BUFF_TO_CHAR targetPlayerID=1 buffType=62 buffValue={0} turnCount=1 causeType=4001\nwait 1.1",
        number);
  };
  play(hold(7));
  EXPECT_TRUE(shown("number_7"));
  // The second number comes while the first still stands, and must replace it instead of standing
  // beside it.
  play(hold(11));
  EXPECT_TRUE(shown("number_11") && !shown("number_7") && shown("eff_Target_hud"));
  picture("dice_number");
}

TEST_F(Buffs, ATheftThatIsOverLeavesNoMark) {
  begin();
  // Each pair names a type and the effect by which its arrival is recognised. The removal is sent
  // only once that effect is seen, so that there is a mark to clear.
  for (const auto& [type, first] : {std::pair{32, "eff_skill_Robbery_1"}, {274, "eff_skill_MapOfNavy_2"}}) {
    send(text::format("ADD_BUFF_TO_CHAR targetPlayerID=1 buffType={0} turnCount=1 causeType=1001", type));
    EXPECT_TRUE(passUntil([&] { return bool(shown(first)); }, 5)) << type;
    play("REMOVE_BUFF_FROM_CHAR targetPlayerID=1\nwait 4");
    // The second robbery effect is asked for too, since a mark that follows the first one would
    // otherwise go unnoticed.
    EXPECT_FALSE(shown(first) || shown("eff_skill_Robbery_1") || shown("eff_skill_Robbery_2")) << type;
  }
}

TEST_F(Buffs, APowerThatIsUsedUpAtArrivalLeavesNoMark) {
  begin(
      "room seats=2\nGIVE_TURN toId=1 remainedCycle=9\n"
      "ADD_BUFF_TO_CHAR targetPlayerID=1 buffType=48 turnCount=3 causeType=1001\nwait 2");
  EXPECT_TRUE(shown("eff_skill_PowerBuild1"));
  send("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1");
  // The second effect comes only in the course of the move, so the test waits for it and removes
  // the buff while it is there.
  EXPECT_TRUE(passUntil([&] { return bool(shown("eff_skill_PowerBuild2")); }, 9));
  play("REMOVE_BUFF_FROM_CHAR targetPlayerID=1\nwait 4");
  EXPECT_FALSE(shown("eff_skill_PowerBuild1") || shown("eff_skill_PowerBuild2"));
}

TEST_F(Buffs, GatheringLeavesTheDiceAsTheyAreAndIsNotTold) {
  // The turn is given with three dice before the buff comes. The count must still be three
  // afterwards, although the buff message names no number of dice.
  begin("GIVE_TURN toId=1 remainedCycle=9 diceNum=3\nADD_BUFF_TO_CHAR targetPlayerID=1 buffType=83");
  EXPECT_EQ(main().state<TurnDice>().count, 3);
  EXPECT_FALSE(shown("skill_status_infomation"));
}

TEST_F(Buffs, APieceSpendsItsBuffOnceAtTheBlockThatWasNamed) {
  // Block 2 is named twice and block 9 once. The walk of four steps passes the first but leaves
  // the second unspent.
  begin(
      "REMOVE_CHAR_BUFF_BY_PASS_BLOCK playerID=1 blockID=2\nREMOVE_CHAR_BUFF_BY_PASS_BLOCK playerID=1 "
      "blockID=2\n"
      "REMOVE_CHAR_BUFF_BY_PASS_BLOCK playerID=1 blockID=9");
  send("MOVE_FORWARD playerID=1 step=4 fakeStep=4 causeType=-1\nwait 1");
  const auto piece = stage().GetIngameCharacter(1);
  std::set<int32_t> winces;
  // The condition doubles as a probe: each time it is asked it notes the next block of the piece
  // if the clip of spending is playing, and it ends with the script.
  passUntil([&] {
    for (const auto& root : world.roots())
      for (const auto& walker : root->allInChildren<direction_player>())
        if (walker->object().get<engine::ClipPlayer>()->playing("ingame_direction_spend_last"))
          winces.insert(piece->NextBlock);
    return script->isDone();
  });
  EXPECT_THAT(winces, testing::ElementsAre(2));
  // Block 2 gives -1 because nothing is left to spend there, in spite of the second message. Block
  // 9 still answers with its own number.
  EXPECT_EQ(piece->RemoveCharBuffByPassBlockId(2), -1);
  EXPECT_EQ(piece->RemoveCharBuffByPassBlockId(9), 9);
}

TEST_F(Buffs, TheBuffsOfOurCardsComeCountDownAndGo) {
  begin(
      "room seats=4\nseat 1 _currentBlockId=4\nblock 8 owner=1 grade=2\nGIVE_TURN toId=1 "
      "remainedCycle=20\nPAUSE_TURN playerID=1 bIs=false\nwait 2\n"
      "ADD_BUFF_TO_CHAR playerID=1 targetPlayerID=1 triggerPlayerID=1 buffType=31 buffValue=50 turnCount=2 "
      "causeType=907 enableSecondDice=-1\n"
      "ADD_BUFF_TO_BLOCK playerID=1 blockID=8 triggerPlayerID=1 buffType=4 buffValue=60 turnCount=2 "
      "causeType=921\nwait 0.3");
  EXPECT_TRUE(shown("eff_skill_Draw_Tollup") && shown("eff_skill_Discount_Coupon_1"));
  pass(2);
  picture("our_cards");
  EXPECT_EQ(textOf("skill_status_infomation", "window/scroll_text"), "Pays 50% less toll");
  EXPECT_EQ(textOf("INGAME_STATUS_ALERT_SKILL_BUFF", "main/skill_name"),
            strings().GetString("card_toll_shield"));
  // Joins the turns left on the piece's alert with those on the block's, so that one comparison
  // shows both counting down together.
  const auto turns = [&] {
    return textOf("INGAME_STATUS_ALERT_SKILL_BUFF", "main/skill_turn") + ", " +
           textOf("INGAME_ALERT_SKILL_TURNCOUNT_TOLL_INCREASE", "main/turns/text_num");
  };
  EXPECT_EQ(turns(), "2 turns, 2");
  // The turn goes to player 2 and back, which takes one turn off both buffs: from 2 to 1.
  play("GIVE_TURN playerID=1 toId=2\nGIVE_TURN playerID=2 toId=1\nwait 0.5");
  EXPECT_EQ(turns(), "1 turn, 1");
  play(
      "GIVE_TURN playerID=1 toId=2\nREMOVE_BUFF_FROM_CHAR targetPlayerID=1 buffType=31 "
      "enableSecondDice=-1\nGIVE_TURN playerID=2 toId=1\n" +
      remove(8, 4) + "wait 0.5");
  EXPECT_EQ(turns(), "(hidden), (hidden)");
  EXPECT_EQ(block(8).GetMultiplyValue(), 1);
}

TEST_F(MessageEffects, ABuffsLastingEffectComesBackWhenTheMatchIsShownAnew) {
  engine::assets::recordMissing(false);
  begin("ADD_BUFF_TO_CHAR targetPlayerID=2 triggerPlayerID=1 buffType=57 causeType=1001\nwait 2");
  engine::assets::recordMissing(true);
  play("anew\nwait 1");
  EXPECT_TRUE(wasStarted("eff_skill_Slow"));
}

TEST_F(Buffs, WhatStaysOnAPieceComesBackAfterAnotherEffect) {
  begin("room seats=3");
  play("ADD_BUFF_TO_CHAR targetPlayerID=1 triggerPlayerID=2 buffType=" + std::to_string(BFT_FREEZE) +
       " turnCount=3 causeType=1001\nwait 3");
  ASSERT_TRUE(shown("eff_skill_Freeze_2"));
  // Another effect on the same control pushes the ice aside for a while. The buff has not ended,
  // so the ice must return without a new message.
  stage().GetCharEffect(1)->StartBuffEffect("eff_skill_target_character");
  pass(0.2);
  EXPECT_FALSE(shown("eff_skill_Freeze_2"));
  pass(4);
  EXPECT_TRUE(shown("eff_skill_Freeze_2"));
}

TEST_F(Buffs, OnePlayersMarksStayWhenThoseOfAnotherGo) {
  begin("room seats=3\nblock 2 owner=3 grade=1\nblock 4 owner=3 grade=1");
  for (const char* id : {"1", "2"})
    play(
        format(
            "ADD_BUFF_TO_CHAR targetPlayerID={0} triggerPlayerID={0} buffType={1} turnCount=3 causeType=1001",
            id, int{BFT_BET_WINNIG_MOVE}) +
        "\nwait 2");
  ASSERT_TRUE(shown(BetMarks::onCity));
  // The cities belong to player 3 and their marks serve both buffs. They may go only when the last
  // player with such a buff loses it.
  player(1).SetBuff({}, -1);
  pass(0.5);
  EXPECT_TRUE(shown(BetMarks::onCity) && shown(BetMarks::onPiece));
  player(2).SetBuff({}, -1);
  pass(0.5);
  EXPECT_FALSE(shown(BetMarks::onCity) || shown(BetMarks::onPiece));
}

}  // namespace
