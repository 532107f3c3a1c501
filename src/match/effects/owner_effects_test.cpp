/*
 * Sends changes of owner into a running match and looks at the block while time passes: at the
 * smoke, the stamp, and the owner and grade that remain. pass() and passUntil() let the effects
 * run on, and settle() lets the match come to rest, so a check before settle() is about something
 * seen in between.
 */
#include "engine/sprite_renderer.h"
#include "match/core/causes.h"
#include "match/pieces/buff_effect_control.h"
#include "match/script/test_effects.h"

namespace {

TEST_F(MessageEffects, TheSmokeOfAnInterceptionClearsWhateverBecomesOfTheBlock) {
  begin("room seats=4\nblock 2 owner=2 grade=2");
  main().CurTurnPhase = ingame_main::TURN_PHASE::DICE_PHASE;
  // Block 2 has an owner and block 4 has none; the deed goes from panel to panel just for the
  // first, and the smoke must be gone after both.
  for (const int32_t id : {2, 4}) {  // somebody's, and a free one
    const auto smokes = [&] { return stage().GetBlockEffect(id)->IsShown(0, "eff_skill_Intercept_1"); };
    send("CHANGE_BLOCK_OWNER playerID=1 newOwnerID=1 grade=1 causeType=35 blockID=" + std::to_string(id));
    EXPECT_TRUE(passUntil(smokes, 1));
    if (id == 2) {
      EXPECT_TRUE(passUntil([&] { return bool(shown("deed")); }, 3));
      pass(0.3);
      picture("interception");
    }
    settle();
    EXPECT_FALSE(smokes()) << id;
  }
}

// The match goes on while the city is rebuilt.
TEST_F(MessageEffects, ACityThatIsTakenOverBearsItsNewOwnersMarkAtOnce) {
  begin("room seats=2\nblock 4 owner=1 grade=2");
  send("CHANGE_BLOCK_OWNER playerID=2 newOwnerID=2 grade=2 causeType=-1 blockID=4");
  pass(0.3);
  // Slot 3 is where the stamp is put. The mark is looked for after 0.3 seconds, while the match
  // has not settled yet.
  const auto& stamp = stage().GetBlockEffect(4)->CurBuffEffect(3);
  ASSERT_TRUE(stamp);
  picture("taken_over");
  EXPECT_EQ(stamp->find("mark")->get<engine::SpriteRenderer>()->picture(), "ingame/owner_blue");
  settle();
  pass(2);
  EXPECT_FALSE(stage().GetBlockEffect(4)->CurBuffEffect(3));
}

TEST_F(MessageEffects, OfTwoNewOwnersTheLaterOneKeepsTheBlock) {
  begin("room seats=3\nblock 4 owner=1 grade=2");
  constexpr int32_t awaited = SKILL_TYPE::ST_COLOR_FINALE, beside = cause::buff(BUFF_TYPE::BFT_INSPIRATION);
  // The second change arrives 0.1 seconds after the first. The 8 seconds give the first one time
  // to end late, and it must not set the owner back from 3 to 2. Then a building message follows a
  // change by half a second, and its grade 2 must outlast the change's grade 1.
  for (const int32_t next : {awaited, beside}) {
    send("CHANGE_BLOCK_OWNER playerID=2 blockID=4 newOwnerID=2 grade=2 causeType=26");
    pass(0.1);
    play("CHANGE_BLOCK_OWNER playerID=3 blockID=4 newOwnerID=3 grade=3 causeType=" + std::to_string(next));
    pass(8);
    EXPECT_EQ(block(4).Owner(), 3) << next;
    EXPECT_EQ(block(4).Grade(), 3) << next;
    play("CHANGE_BLOCK_OWNER playerID=1 blockID=4 newOwnerID=1 grade=1 causeType=26");
    pass(0.5);
    play("GET_BLOCK playerID=1 blockID=4 grade=2");
    pass(8);
    EXPECT_EQ(block(4).Grade(), 2) << "built on at once after " << next;
  }
}

}  // namespace
