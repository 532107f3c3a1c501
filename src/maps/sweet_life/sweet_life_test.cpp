/*
 * Checks that an offer of sweets hides the hand, and that closing the popup brings it back unless
 * AUTO_PLAY is on. Both rounds share one match; the one with AUTO_PLAY comes last because nothing
 * here turns it off again.
 */
#include "match/cards/skill_card_hud.h"
#include "match/cards/skill_card_view.h"
#include "match/script/test_script.h"

namespace {

using SweetChoice = ScriptedMatch;

TEST_F(SweetChoice, TheHandComesBackAfterItUnlessTheServerPlays) {
  begin(
      "room seats=2 mapID=119\nseat 1 _skillCount=1 skillList.skillList[0].iteminfo_skill_ID=4\n"
      "GIVE_TURN toId=1 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\nwait 2");
  const auto isHandShown = [this] { return SkillCardHud::of(main())->cards().at(0)->object().active(); };
  for (const bool isAuto : {false, true}) {
    ASSERT_TRUE(isHandShown());
    play("SELECT_SUGAR_HIGH playerID=1 _sugarHighSelect=5,5");
    pass(1);
    EXPECT_FALSE(isHandShown());
    if (isAuto) play("AUTO_PLAY playerID=1 on=1");
    ASSERT_TRUE(passUntil([this] { return !shown("INGAME_POPUP_SWEETY_SELECT"); }));
    pass(1);
    EXPECT_EQ(isHandShown(), !isAuto);
  }
}

}  // namespace
