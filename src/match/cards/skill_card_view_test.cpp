/*
 * Plays scripted messages into a match and reads the labels and effects that the cards then show.
 * The first test follows counters and descriptions through turns, restrictions and opening. The
 * second fills a card from a richly equipped copy, then lets the same view serve other cards to
 * see that nothing of the old one remains.
 */
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "match/cards/test_hand.h"

namespace {

using testing::HasSubstr;
using CardView = HandOfCards;

TEST_F(CardView, ItsCountersAndDescriptionsFollowTheMatch) {
  // Without this flag the first card's counter would stay hidden and its level could not be read
  // below.
  edit(*tables().GetSkillReinforceLevelInfo(4, 904)).isShowLevelWhenDraw = true;
  sitDown();
  for (const int rounds : {20, 19}) {
    play("GIVE_TURN toId=1 diceNum=2 remainedCycle=" + std::to_string(rounds));
    frame();
    EXPECT_EQ(shown("eff_turn_enhance").alive(), rounds < 20) << "it flashes as it grows";
  }
  // The count grows as the remaining rounds fall: 2 at 19 rounds and 3 at 14.
  myTurn("0,0,0,0", 19);
  EXPECT_EQ(textOf(card(1), "lb_count"), "2");
  myTurn("0,0,0,0", 14);
  EXPECT_EQ(textOf(card(1), "lb_count"), "3");
  EXPECT_THAT(textOf(card(1), "txt_desc"), HasSubstr("60%"));
  // The 0 in second place of the transforms turns card(1) to its other face.
  state("useRestriction=0,200,137,0 useRestrictSkillCardRemainTurnByImprint=0,0,3,0", "1,0,1,1");
  EXPECT_EQ(textOf(card(1), "lb_count"), "5");
  EXPECT_THAT(textOf(card(1), "txt_desc"), HasSubstr("100%"));
  EXPECT_TRUE(shown("EFFECT_CARD_ACTIVE_TRANSFORM"));
  EXPECT_TRUE(shown("imprint_lock"));
  hand().UpdateSkillCard(904, 3, false, false);
  EXPECT_EQ(textOf(card(0), "lb_count"), "3");
  picture("states");

  touch(0);
  play("GIVE_TURN playerID=1 toId=2 diceNum=2 remainedCycle=14\nPAUSE_TURN playerID=2 bIs=false");
  EXPECT_EQ(textOf(card(0), "txt_tip"), "Wait for your turn to use it.");

  // The first release opens the card, which hides its counter; the second closes it and brings the
  // counter back.
  card(1).OnPress(false);
  pass(0.3);
  play("GIVE_TURN playerID=2 toId=3 diceNum=2 remainedCycle=13\nPAUSE_TURN playerID=3 bIs=false");
  EXPECT_EQ(textOf(card(1), "lb_count"), "") << "it covers an open card";
  card(1).OnPress(false);
  pass(0.3);
  EXPECT_NE(textOf(card(1), "lb_count"), "");
}

TEST_F(CardView, ACardShowsWhatItsOwnersCopyHas) {
  rowOf(4).water_mark_pivot = 3;
  rowOf(4).water_mark_display = "/icon_group/icon_star/common_icon_star_gold";
  sitDown("room seats=4",
          "_imprintControlLevelSkill=2 skillList.skillList[0].transcendExp=99999999 "
          "skillList.skillList[0].nameTagID=1 "
          "skillList.skillList[0].transcendAbilityID1=1 skillList.skillList[0].imprintID=1 "
          "skillList.skillList[0].imprintLevel=3");
  myTurn();
  touch(0);
  picture("precious");
  EXPECT_EQ(textOf(card(0), "lb_step"), "Max");
  EXPECT_FALSE(card(0).object().findDeep("star")->active());
  EXPECT_TRUE(shown("water_mark", "pivot_03/img"));
  const auto tooltip = shown("SKILLCARD_POPUP_DESC_TOOLTIP")->get<POPUP_skillcard_popup_desc_tooltip>();
  EXPECT_EQ(std::any_cast<POPUP_skillcard_popup_desc_tooltip::ARG>(tooltip->_PopupInfo.arg).imprintLevel,
            1005);
  // The name of an edition card gives way to its owner's nickname after a while.
  EXPECT_TRUE(passUntil([&] { return textOf(card(0), "txt_name") == "Ada"; }, 10));

  // The same object serves the next card.
  play("REMOVE_SKILLCARD playerID=1 skillIdx=0\nTAKE_SKILLCARD playerID=1 skillID=1");
  EXPECT_FALSE(shown("SKILLCARD_POPUP_DESC_TOOLTIP") || shown("water_mark") || isRollLocked());
  // Waits 6 seconds for a change that must not come: this card is no edition, so its name stays.
  EXPECT_FALSE(passUntil([&] { return textOf(card(2), "txt_name") != "Early Gift"; }, 6));
  play("REMOVE_SKILLCARD playerID=1 skillIdx=2\nTAKE_SKILLCARD playerID=1 skillID=4 isRedraw=true");
  // The redraw drops the imprint level to -1, while the control level belongs to the player and
  // stays 2.
  EXPECT_EQ(card(2).ImprintControlLog(), "origin:-1 control:2");
}

}  // namespace
