/*
 * Sends one message in which two of three cards share a transcendence, then follows the clips to
 * see that the groups come one after the other and that the alert leaves the screen.
 */
#include "match/buffs/transcend_alert.h"

#include "data/records/user_equip.h"
#include "engine/clip.h"
#include "match/buffs/test_buffs.h"
#include "net/messages/match_cards.h"

namespace {

TEST_F(Buffs, CardsWithTheSameTranscendenceAreShownTogether) {
  begin(
      "seat 2 skillList.skillList[1].iteminfo_skill_ID=4 masterySkill[1].increaseInfo.masteryActiveRate=300");
  P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY p;
  p.playerID = 2;
  p._skillId = {4, 9, 24};
  // Cards 4 and 24 share transcendence 1 and come first, as enemy02; card 9 follows alone as
  // enemy01.
  p._transcendId = {1, 2, 1};
  p.isActiveInfinity = true;
  const engine::Pending over = ingame_alert_skillcard_transcend::Show(stage(), p);
  const auto clips = shown("INGAME_ALERT_SKILLCARD_TRANSCEND")->get<engine::ClipPlayer>();
  pass(1);
  picture("transcend");
  EXPECT_TRUE(clips->playing("INGAME_ALERT_SKILLCARD_TRANSCEND_enemy02"));
  pass(1.5);
  EXPECT_TRUE(clips->playing("INGAME_ALERT_SKILLCARD_TRANSCEND_enemy01") && !shown("skillcard_02", "pivot"));
  pass(1.5);
  EXPECT_TRUE(over.done() && !shown("INGAME_ALERT_SKILLCARD_TRANSCEND"));
}

}  // namespace
