/*
 * Drives the panel's buff lines and the sign over the piece from outside, by setting buffs on a
 * player or playing server messages, and reads back the texts and places that result. The first
 * test builds a buff by hand and follows its count down to removal. The next walks the table of
 * buffs and looks for texts that were left unfilled. The last two cover which of two sources the
 * ability line tells, and whether the sign stands near enough to its own piece at several screen
 * shapes.
 */
#include "match/hud/buff_line.h"

#include "data/tables/data_manager.h"
#include "match/buffs/test_buffs.h"
#include "match/hud/test_hud.h"
#include "match/pieces/ingame_character.h"
#include "net/messages/match_buffs.h"
#include "text/format.h"
#include "widgets/measure.h"

namespace {

// Follows one buff from its arrival to its removal, both on the panel and in the sign.
TEST_F(MatchHudTest, TellsWhichBuffThePieceCarries) {
  Player& player = main->ExpectPlayer(1);
  // Looked up by template name on each call, since the sign may not exist before a buff has needed
  // it.
  const auto sign = [&](std::string_view alert) {
    return world.find("MatchUIRoot/INGAME_UI_ROOT/Anchor/Panel/alert_mount/" + std::string(alert));
  };
  BUFF_INFO slow;
  slow.buffType = BUFF_TYPE::BFT_SLOW;
  slow.buffEffectType = BUFF_EFFECT_TYPE::BET_DEBUFF;
  slow.buffName = "Slow";
  // The panel must show this with {0} replaced by the value, so 3 gives "3 steps less".
  slow.buffDesc = "{0} steps less";
  slow.value = 3;
  slow.remainTurnCount = 2;
  player.SetBuff(slow, 57);
  pass(0.5);
  EXPECT_EQ(shown(1, "skill_status_infomation/window/scroll_text"), "3 steps less");
  // The effect type BET_DEBUFF decides on this template; a buff would have its sign under another
  // name.
  const auto alert = sign("INGAME_STATUS_ALERT_SKILL_DEBUFF");
  ASSERT_TRUE(alert && alert->active());
  EXPECT_EQ(alert->find("main/skill_name")->get<widget::Label>()->text(), "Slow");
  const auto turns = alert->find("main/skill_turn")->get<widget::Label>();
  EXPECT_EQ(turns->text(), strings().Format("p_skillbuffturn", {2}));
  // No time passes between the decrease and the check, so the label that is already on screen has
  // to change at once.
  player.DecreaseBuffRemainCount();
  EXPECT_EQ(turns->text(), strings().Format("p_skillbuffturn", {1}));
  player.DecreaseBuffRemainCount();
  // The buff was given two turns and this is the third decrease. The label then changes to the
  // other text, with the count "1".
  player.DecreaseBuffRemainCount();
  EXPECT_EQ(turns->text(), strings().Format("p_skillbuffcount", {"1"})) << "it is not endless";

  // The removal comes in as a message, as from the server, and not by a call on the player. So
  // this covers the way from the receiver to the sign and the panel.
  P_GC_REMOVE_BUFF_FROM_CHAR gone;
  gone.targetPlayerID = 1;
  main->Receiver(std::make_unique<P_GC_REMOVE_BUFF_FROM_CHAR>(gone));
  pass(8);
  EXPECT_EQ(player.GetBuffInfo().buffType, 0);
  // The same object as before: the sign is switched off, not looked up again.
  EXPECT_FALSE(alert->active());
  EXPECT_FALSE(main->object().get<MatchHud>()->Of(1)->object().find("skill_status_infomation")->active());
}

TEST_F(Buffs, EveryBuffOfAPlayerArrivesWithANameAndAFilledText) {
  begin("room seats=2 views=0");
  int told = 0;
  // The upper bound is left out of the walk.
  for (int32_t type = BUFF_TYPE::BFT_APPLY_TOLL_INCREASE; type < BUFF_TYPE::BFT_MOVE_START_BLOCK_AT_ARRIVE;
       ++type) {
    // Types without a row or without a description are passed over, as there is no text to check.
    const BUFF_INFO* row = tables().GetBuffInfo(type);
    // The curse is only carried once the piece has reached its block.
    if (!row || row->buffDesc.str().empty() || type == BUFF_TYPE::BFT_CURSE_OF_BEING_A_2ND) continue;
    play(text::format("ADD_BUFF_TO_CHAR targetPlayerID=1 buffType={0} buffValue=20 causeType=-1", type));
    const BUFF_INFO& buff = player(1).GetBuffInfo();
    // An assertion that ends the test, because the texts below would otherwise belong to whatever
    // buff was carried before.
    ASSERT_EQ(buff.buffType, type);
    for (const std::string& text :
         {strings().GetString(buff.buffName.str()), BuffLine::describe(buff, "Bo")}) {
      EXPECT_FALSE(text.empty()) << type;
      // A "{" would be a placeholder that got no number, and a "_" would be the key of a text,
      // such as p_skillbuffturn, shown in place of the text itself.
      EXPECT_EQ(text.find_first_of("_{"), std::string::npos) << text;
    }
    ++told;
  }
  // Without this the test would also pass if the loop had skipped every row.
  EXPECT_GT(told, 100);
}

TEST_F(Buffs, TheAbilityLineTellsTranscendenceBeforeAnEnchantment) {
  begin("ADD_ABILITY_BUFF_TO_CHAR targetPlayerID=1 abilityType=1 causeType=1");
  const auto line = [&] { return textOf("ability_status_infomation", "window/scroll_text"); };
  const std::string enchantment = line();
  ASSERT_EQ(enchantment, "Your tolls are 5% higher.");
  // Ability 4 is what the line is to tell. Taking away 9, which was not added here, must leave 4
  // in place.
  player(1).AddToSkillTranscendAbility(4, 2);
  player(1).RemoveSkillTranscendAbility(9);
  play("anew");
  EXPECT_EQ(line(), "Pays less toll");
  // The enchantment was not given again, so its text must have been kept or be worked out anew
  // once nothing stands before it.
  player(1).RemoveSkillTranscendAbility(4);
  EXPECT_EQ(line(), enchantment);
  play("REMOVE_ABILITY_BUFF_FROM_CHAR targetPlayerID=1");
  EXPECT_EQ(line(), "(hidden)");
}

// Right above the head, or with a tail that ends there: elsewhere it seems to tell of a house or of another piece.
TEST_F(Buffs, WhatAPieceHasBeenGivenIsSeenToBeItsOwn) {
  // Player 2 carries the buff on block 5, which has a house of its own, while player 1 stands two
  // blocks before it.
  begin(
      "room seats=2\nseat 1 _currentBlockId=3\nseat 2 _currentBlockId=5\nblock 5 owner=2 grade=1\n"
      "block 7 owner=2 grade=2\n"
      "ADD_BUFF_TO_CHAR targetPlayerID=2 buffType=31 buffValue=50 triggerPlayerID=2 causeType=-1\nwait 3\n"
      "GIVE_TURN toId=1 remainedCycle=17 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1");
  const auto check = [&](const std::string& where) {
    // At a height of 720 these are the shapes 4:3, 16:9 and 20:9. The place of the sign depends on
    // the shape, so each is measured.
    for (const int width : {960, 1280, 1600}) {
      engine::Screen::resize(width, 720);
      pass(1);
      picture(text::format("given_{0}_{1}", where, width));
      const engine::Object& sign = *shown("INGAME_STATUS_ALERT_SKILL_BUFF");
      const engine::Object& tail = *sign.find("tail");
      constexpr engine::Vec3 halfAsHigh{0, 16, 0};
      // The point the sign seems to come from: the tail where it is shown, or else 16 units below
      // the middle of the main part.
      const engine::Vec3 end = tail.active() ? tail.position() : sign.find("main")->position() - halfAsHigh;
      const auto awayFrom = [&](int64_t id) {
        const engine::Object& figure = *stage().GetIngameCharacter(id)->RenderObject()->find("main");
        // The pieces stand in the world and the sign on the screen's layer. The face, 0.62 above
        // the figure's origin, is therefore first carried over to the sign's view and then into
        // its own units, in which the distance is measured.
        const engine::Vec3 face = figure.worldPosition() + engine::Vec3{0, 0.62f, 0};
        return (end - sign.toWorld().inverse().point(widget::seenFrom(face, figure, sign))).length();
      };
      EXPECT_LT(awayFrom(2), 80) << where << " at " << width;
      // Being near is not enough: with both pieces close together, the sign could be within 80 of
      // its owner and still nearer to the other.
      EXPECT_LT(awayFrom(2), awayFrom(1)) << where << " at " << width;
    }
  };
  check("before_a_house");
  // Brings player 1 to the block where player 2 stands, the case in which the two are easiest to
  // confuse.
  play("MOVE_TO_BLOCK playerID=1 causeType=-1 blockID=5\nwait 2");
  check("beside_another");
}

}  // namespace
