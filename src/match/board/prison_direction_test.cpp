#include "data/records/effect_types.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"

namespace {

using Prisons = ScriptedMatch;

TEST_F(Prisons, APrisonKeepsThePiecesSizeAndNoCounterOfWhoWasLetOutAtOnce) {
  begin("room seats=2\nmap mapAbilityID=" + std::to_string(MAP_ABILITY_TYPE::MAT_LOST_CITY));
  const engine::Object& piece = stage().GetIngameCharacter(1)->object();
  const float size = piece.worldScale().y;
  const std::string in = "ON_PRISON playerID=1 blockId=6 remainedCount=3\n",
                    out = "ON_PRISON playerID=1 blockId=6 remainedCount=0\n";
  play("MOVE_FORWARD playerID=1 step=6 fakeStep=6 causeType=-1\n" + in + "wait 1");
  EXPECT_NEAR(piece.worldScale().y, size, 0.01);
  EXPECT_TRUE(shown("JAILBREAK_REMAINING_TURN"));
  play(out + "wait 1");
  EXPECT_FALSE(shown("JAILBREAK_REMAINING_TURN"));
  play(in + out + "wait 1");
  EXPECT_FALSE(shown("JAILBREAK_REMAINING_TURN"));
}

TEST_F(Prisons, WhoHasSatThePrisonOutIsToldSo) {
  begin("seat 1 _currentBlockId=6\nON_PRISON playerID=1 remainedCount=1\nwait 2\nanew");
  EXPECT_TRUE(shown("JAILBREAK_REMAINING_TURN"));
  play("ON_PRISON playerID=1 remainedCount=0\nwait 0.5");
  EXPECT_FALSE(shown("INGAME_STATUS_ALERT_JAILBREAK_3TURN")) << "paid, or a double";
  play(
      "ON_PRISON playerID=1 remainedCount=1\nwait 2\nGIVE_TURN playerID=2 toId=1\n"
      "ON_PRISON playerID=1 remainedCount=0\nwait 0.5");
  EXPECT_TRUE(shown("INGAME_STATUS_ALERT_JAILBREAK_3TURN"));
}

}  // namespace
