/*
 * Checks that tames appear in the right colour, stay one block behind their players, count down
 * and go, and that a hunter fires. The first test goes through every kind and then follows one
 * ghost, so its later numbers depend on the turns and moves played before.
 */
#include "match/buffs/tames.h"

#include "engine/clip.h"
#include "engine/sprite_renderer.h"
#include "match/buffs/test_buffs.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/ingame_character.h"
#include "match/team_colors.h"

namespace {

using enum BUFF_TYPE::Type;
using enum Define::EFFECT_SCRIPT_TYPE::Type;
using text::format;

TEST_F(Buffs, TamesStayWithTheirPlayersCountDownAndGo) {
  begin(
      "room seats=4\nseat 1 _currentBlockId=2\nseat 2 _currentBlockId=9\nseat 3 _currentBlockId=15\nseat 4 "
      "_currentBlockId=21");
  // Target and trigger are the same player, so the colour expected is right for kinds tinted by
  // either.
  const auto tame = [](int64_t id, int32_t type) {
    return format("ADD_TAME_TO_CHAR targetPlayerID={0} triggerPlayerID={0} buffType={1} turnCount=3\n", id,
                  type);
  };
  const auto figure = [&](int64_t id, int32_t type) {
    return Tames::of(stage()).GetActiveTameObject(id, type);
  };
  // The kinds are dealt to the seats in turn: seat 1 gets the first, fifth and ninth, among them
  // the ghost, and seat 2 the second, which is the gift box.
  for (int i = 0; const TameKind& kind : tameKinds()) {
    const int64_t id = 1 + i++ % 4;
    play(tame(id, kind.types.back()));
    ASSERT_TRUE(figure(id, kind.types.back())) << kind.effect;
    const auto ring = figure(id, kind.types.back())->inChildren<ModifyColor>(true);
    EXPECT_EQ(ring->object().get<engine::SpriteRenderer>()->color, ring->color(stage().GetColorIndex(id)))
        << kind.effect;
    for (const std::string& clip : {kind.in, kind.idle, kind.out, kind.act})
      EXPECT_TRUE(clip.empty() || figure(id, kind.types.back())->get<engine::ClipPlayer>()->has(clip))
          << clip;
  }
  // Seat 1 already holds three tames, so a new type is refused, while a second ghost replaces the
  // first and moves to the end of the list.
  play(tame(1, BFT_DRUMSTICK) + tame(1, BFT_CASPER) + "anew\nwait 1");
  EXPECT_FALSE(figure(1, BFT_DRUMSTICK)) << "a fourth one";
  EXPECT_EQ(player(1).TameBuff.GetTameBuffInfos().back().buffType, BFT_CASPER) << "in place of its like";
  EXPECT_FALSE(stage().GetIngameCharacter(2)->IsShown()) << "it sits in the gift box";
  send("ADD_BUFF_TO_BLOCK blockID=9 buffType=581 causeType=246 buffValue=3 triggerPlayerID=2");
  // Short enough to find the words still up, as `ShowAlert` keeps them for 1.5 seconds between
  // their clips.
  pass(0.6);
  picture("tames");
  EXPECT_EQ(textOf("INGAME_STATUS_ALERT_SPECIAL_GIFT", "alert/text_alert"), "Immune!");

  const auto turns = [&] {
    return figure(1, BFT_CASPER)
        ->get<alert_control>()
        ->CurAlert()
        ->find("skill_turn")
        ->get<widget::Label>()
        ->text();
  };
  // Three steps from block 2 lead to block 5, so the ghost belongs at block 4. The end of the turn
  // takes its count from 3 to 2.
  play("GIVE_TURN playerID=1 toId=2\nMOVE_FORWARD playerID=1 step=3 fakeStep=3 causeType=-1\nwait 1");
  EXPECT_EQ(turns(), "2");
  EXPECT_NEAR(figure(1, BFT_CASPER)->worldPosition().y, stage().GetRegion(4)->worldPosition().y, 0.1);
  EXPECT_TRUE(figure(1, BFT_CASPER)->get<engine::ClipPlayer>()->playing("ghost_idle_a"));
  play("MOVE_TO_BLOCK playerID=1 blockID=11 causeType=-1\nwait 1");
  EXPECT_NEAR(figure(1, BFT_CASPER)->worldPosition().y, stage().GetRegion(10)->worldPosition().y, 0.1);
  play(command(EFFECT_CHAR_BUFF_INFO, "1,258,7"));
  EXPECT_EQ(turns(), "7");
  // An endless tame must not count down, so two more turns are given before the text is read.
  play(command(EFFECT_CHAR_BUFF_INFO, "1,258,-1") +
       "\nGIVE_TURN playerID=2 toId=1\nGIVE_TURN playerID=1 toId=2");
  EXPECT_EQ(turns(), "∞");
  // Once the gift box has gone, the piece it hid must be visible again.
  play(
      "REMOVE_TAME_FROM_CHAR targetPlayerId=2 buffType=266\nREMOVE_TAME_FROM_CHAR targetPlayerId=1 "
      "buffType=258");
  EXPECT_TRUE(stage().GetIngameCharacter(2)->IsShown());
  EXPECT_FALSE(shown("eff_skill_Ghost"));
}

TEST_F(Buffs, AHunterFiresAtWhomItMoves) {
  begin("room seats=2\nADD_TAME_TO_CHAR targetPlayerID=2 triggerPlayerID=2 buffType=301 turnCount=3\nwait 1");
  // The clips are fetched before the move, so that the firing can be watched for while the move is
  // under way.
  const auto clips = Tames::of(stage()).GetActiveTameObject(2, 301)->get<engine::ClipPlayer>();
  send("MOVE_TO_BLOCK playerID=1 blockID=8 causeType=1301 causePlayerId=2");
  EXPECT_TRUE(passUntil([&] { return clips->playing("eff_skill_bountyhunter_firing"); }, 5));
}

}  // namespace
