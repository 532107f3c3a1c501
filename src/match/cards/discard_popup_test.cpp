#include "data/records/rows_channel.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "match/cards/test_hand.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using Discard = HandOfCards;

TEST_F(Discard, ABeginnerIsGuidedThroughTheDiscard) {
  auto& limit = edit(*tables().GetContentLevelLimitInfo(Define::CONTENT_LEVEL_LIMIT::LL_INGAME_TOOL_TIP));
  limit.tutorial = true;
  limit.limitLevel = 99;
  sitDown();
  play("TAKE_SKILLCARD playerID=1 skillID=15");
  pass(0.4);
  EXPECT_TRUE(shown("guide_tutorial", "01"));
  picture("guide_pick");
  tap("skillcard_location_02");
  EXPECT_TRUE(shown("guide_tutorial", "02") && !shown("guide_tutorial", "01"));
  picture("guide_confirm");
  requests();
  engine::Input::get().press(engine::Key::escape);
  pass(1);
  EXPECT_THAT(requests(), ElementsAre("CG_REMOVE_SKILLCARD skillIdx=1"));
}

TEST_F(Discard, AFourthCardAsksForADiscard) {
  sitDown();
  send("TAKE_SKILLCARD playerID=1 skillID=15 enchatAbilityID=1");
  pass(2.2);
  picture("drawn_card");
  settle();
  pass(0.4);
  EXPECT_THAT(seen(), IsEmpty());
  tap("skillcard_location_02");
  picture("discard");
  tap("btn_ok", "drop");
  pass(1);
  EXPECT_THAT(requests(), Contains("CG_REMOVE_SKILLCARD skillIdx=1"));
  play("REMOVE_SKILLCARD playerID=1 skillIdx=1");
  EXPECT_THAT(seen(), ElementsAre(4, 24, 15));
  EXPECT_EQ(player(1).SkillCount(), 3);
}

TEST_F(Discard, WithoutAPickTheLastCardGoesAndOnlyOnce) {
  sitDown();
  play("TAKE_SKILLCARD playerID=1 skillID=15");
  pass(0.4);
  tap("skillcard_location_01");
  EXPECT_TRUE(shown("img_x"));
  tap("skillcard_location_01");
  EXPECT_FALSE(shown("img_x"));
  requests();
  pass(12);
  EXPECT_THAT(requests(), ElementsAre("CG_REMOVE_SKILLCARD skillIdx=3"));
  play("REMOVE_SKILLCARD playerID=1 skillIdx=3");

  // The server does not wait this time.
  play("TAKE_SKILLCARD playerID=1 skillID=15\nREMOVE_SKILLCARD playerID=1 skillIdx=0");
  pass(12);
  EXPECT_THAT(requests(), IsEmpty());
  EXPECT_THAT(seen(), ElementsAre(9, 24, 15));
  EXPECT_FALSE(shown("img_blackbox"));
}

TEST_F(Discard, AnotherCardWaitsForTheDiscard) {
  sitDown();
  send("TAKE_SKILLCARD playerID=1 skillID=15\nTAKE_SKILLCARD playerID=1 skillID=1");
  pass(8);
  EXPECT_THAT(held(), ElementsAre(4, 9, 24, 15));
  tap("skillcard_location_01");
  tap("btn_ok", "drop");
  settle();
  EXPECT_THAT(held(), ElementsAre(4, 9, 24, 15, 1));
  play("REMOVE_SKILLCARD playerID=1 skillIdx=0");
  pass(0.4);
  requests();
  tap("skillcard_location_02");
  picture("one_more");
  tap("btn_ok", "drop");
  pass(1);
  EXPECT_THAT(requests(), ElementsAre("CG_REMOVE_SKILLCARD skillIdx=1")) << "there is still one too many";
  play("REMOVE_SKILLCARD playerID=1 skillIdx=1");
  EXPECT_THAT(seen(), ElementsAre(9, 15, 1));
}

TEST_F(Discard, AChoiceIsAnsweredByItsPlaceAndTheHandComesBack) {
  sitDown();
  play(
      "REMOVE_SKILLCARD playerID=1 skillIdx=0\nSELECT_SKILLCARD_LIST playerID=1 skillID=-1,5,7 "
      "causeType=5160");
  pass(0.4);
  tap("draw_01_check_location_02");
  picture("choice");
  requests();
  tap("btn_ok", "keep");
  pass(1);
  EXPECT_THAT(requests(), ElementsAre("CG_SELECT_SKILLCARD_LIST selectSkillIdx=1"));
  EXPECT_THAT(seen(), IsEmpty());
  play("TAKE_SKILLCARD playerID=1 skillID=7 isSelected=true\nwait 0.3");
  EXPECT_THAT(seen(), ElementsAre(9, 24, 7));

  play("SELECT_SKILLCARD_LIST playerID=1 skillID=1,2,3 causeType=5168");
  pass(8);
  EXPECT_THAT(requests(), ElementsAre("CG_SELECT_SKILLCARD_LIST selectSkillIdx=3"));
  myTurn();
  EXPECT_THAT(seen(), ElementsAre(9, 24, 7));
}

TEST_F(Discard, AChoiceThatTheServerHasMadeIsAskedNoLonger) {
  sitDown();
  const std::string choice = "SELECT_SKILLCARD_LIST playerID=1 skillID=-1,5,7 causeType=5160\nwait 0.5";
  play("REMOVE_SKILLCARD playerID=1 skillIdx=0\n" + choice);
  ASSERT_TRUE(shown("INGAME_POPUP_SKILLCARD_DUMP"));
  play("TAKE_SKILLCARD playerID=1 skillID=7 isSelected=true\nwait 0.5");
  EXPECT_FALSE(shown("INGAME_POPUP_SKILLCARD_DUMP"));
  EXPECT_THAT(seen(), ElementsAre(9, 24, 7));
  play("REMOVE_SKILLCARD playerID=1 skillIdx=0\n" + choice);  // of one that acts as soon as it is drawn
  play("ONLY_DRAW_SKILLCARD playerID=1 addedSkillId=5 isSelected=true\nwait 0.5");
  EXPECT_FALSE(shown("INGAME_POPUP_SKILLCARD_DUMP"));
  EXPECT_THAT(seen(), ElementsAre(24, 7));
  requests();
  pass(12);
  EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(Discard, IsNotAskedOfTheBankrupt) {
  sitDown();
  play("TAKE_SKILLCARD playerID=1 skillID=1\nwait 1");
  for (const int player : {2, 1}) {
    const std::string who = " playerID=" + std::to_string(player);
    play("PAY_TAX buildingCount=1 fromBeforeMoney=10000000 curAmount=10000000" + who + "\nBANKRUPT" + who +
         "\nwait 3");
    EXPECT_EQ(bool(shown("INGAME_POPUP_SKILLCARD_DUMP")), player == 2);
  }
  requests();
  pass(12);
  EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(Discard, NothingIsDiscardedAfterTheMatch) {
  sitDown();
  play("TAKE_SKILLCARD playerID=1 skillID=1\nwait 1");
  ASSERT_TRUE(shown("INGAME_POPUP_SKILLCARD_DUMP"));
  requests();
  send("GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=1");
  pass(13);
  EXPECT_FALSE(shown("INGAME_POPUP_SKILLCARD_DUMP"));
  EXPECT_THAT(requests(), IsEmpty());
}

}  // namespace
