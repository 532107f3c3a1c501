/*
 * Plays scripted messages in a match of four and checks the history strip, the details behind its
 * slots and the notice about removed traps. Slots count from 1 for the newest entry, so what a
 * script plays last is opened first. Most tests play a script, open a slot and read labels or
 * visibility. Some edit a table row before playing, since the entry is made from what holds at
 * that moment.
 */
#include "data/records/rows_skillcard.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/test_rows.h"
#include "match/aiming/test_cards.h"
#include "match/history/used_history.h"
#include "widgets/measure.h"
#include "widgets/texture.h"

namespace {

using testing::HasSubstr;

struct CardHistory : ScriptedCards {
  CardHistory() {
    begin(
        "room seats=4\nseat 2 nickName=Bo _skillCount=3\nseat 3 nickName=Cy\nblock 1 owner=1 grade=1\nblock "
        "2 owner=1 grade=2\nblock 4 owner=1 grade=1");
  }
  // Tapping the slot that is already open changes nothing, so a test that wants it anew has to
  // close it first.
  void open(int slot) {
    tap("skillcard_0" + std::to_string(slot));
    pass(0.3);
  }
  std::string cardText(std::string_view part) const {
    return shown("info", "skillcard")->findDeep(part)->get<widget::Label>()->text();
  }
};

TEST_F(CardHistory, KeepsTheLastFourWithTheirUsersAndTargets) {
  // This makes five entries, as the zeros in the last message add none. Skill 2 drops out, which
  // leaves skill 4 in slot 4, skill 6 in slot 3, the drawn card in slot 2 and the transcendence in
  // slot 1.
  play(
      "USE_SKILLCARD playerID=2 skillId=2\nUSE_SKILLCARD playerID=2 skillId=4 targetPlayerID=3 "
      "targetBlockID=5\n"
      "USE_SKILLCARD playerID=3 skillId=6 targetBlockID=14\nONLY_DRAW_SKILLCARD playerID=4 addedSkillId=1\n"
      "ACTIVE_SKILLCARD_TRANSCEND_ABILITY playerID=2 _skillId=5,0,0 _transcendId=1,0,0\nwait 1\nanew\nwait "
      "0.5");
  picture("history_strip");
  open(4);
  EXPECT_EQ(textOf("player_01", "text_player_name"), "Bo");
  EXPECT_EQ(textOf("player_02", "text_player_name"), "Cy");
  // The card names both player 3 and block 5, and the player wins.
  EXPECT_FALSE(shown("info", "block"));
  picture("history_on_a_player");
  open(3);
  EXPECT_FALSE(shown("player_02"));
  EXPECT_EQ(textOf("text_name"), strings().GetString("name_city_10"));
  EXPECT_TRUE(shown("map", "name_city_10"));
  picture("history_on_a_block");
  open(2);
  EXPECT_THAT(cardText("txt_name"), HasSubstr("Gift"));
  open(1);
  EXPECT_TRUE(shown("info", "transcend_title"));
  picture("history_transcendence");
}

TEST_F(CardHistory, TheBackKeyClosesItBeforeItAsksToLeave) {
  play("USE_SKILLCARD playerID=2 skillId=2\nwait 1");
  open(1);
  ASSERT_TRUE(shown("skill_history", "info"));
  // Presses once and tells whether the question about leaving came up.
  const auto asksToLeave = [this] {
    engine::Input::get().press(engine::Key::escape);
    pass(0.5);
    return shown("COMMON_POPUP_RESIZE_YES_NO").alive();
  };
  EXPECT_FALSE(asksToLeave()) << "one press closes one thing";
  EXPECT_FALSE(shown("skill_history", "info"));
  open(1);
  // Sliding the strip out closes the details as well, so the next press has nothing left to close.
  tap("skillcard_toggle");
  pass(0.3);
  EXPECT_FALSE(shown("skill_history", "info"));
  picture("history_slid_out");
  EXPECT_TRUE(asksToLeave());
}

TEST_F(CardHistory, ShowsWhatTheMapsAdd) {
  play("INSTALL_TOY playerID=2 toyInfo._id=153 toyInfo._teamType=1 toyInfo._installBlockId=6");
  // Put straight into the notes, after the toy, which therefore moves to slot 2. The user is the
  // figure of the map, and the target -5 is nobody who could be shown.
  main().notes<UsedHistory>().add(
      UsedClockWorkAbility{{.triggerPlayerId = -999500, .targetPlayerId = -5}, 124});
  pass(0.3);
  open(2);
  EXPECT_TRUE(shown("toyinfo", "toy") && shown("map", "block_prison"));
  EXPECT_THAT(shown("toyinfo", "toy/desc/icon")->get<widget::Texture>()->path(), HasSubstr("toy_car_red"));
  picture("history_toy");
  open(1);
  EXPECT_EQ(textOf("player_01", "text_player_name"), "Dr. X");
  EXPECT_FALSE(shown("player_02") || shown("toyinfo"));
  tap("info", "player_01");
  EXPECT_FALSE(shown("skill_history", "info"));

  // The popup's arguments are ability, target player and target block: 101 aimed at player 3, who
  // is Cy.
  play("SHOW_POPUP playerID=2 popupType=10 arg1=101 arg2=3 arg3=-1");
  open(1);
  EXPECT_TRUE(shown("info", "INGAME_POPUP_ABILITY_CLOCKWORK"));
  EXPECT_EQ(textOf("player_02", "text_player_name"), "Cy");
  picture("history_clockwork");
}

TEST_F(CardHistory, RemovedTrapsAreToldForThreeSeconds) {
  play("REMOVE_SKILLCARD_TO_DECK playerID=1 trapTypes=0,-1,-1,-1,-1 counts=2,0");
  send("REMOVE_SKILLCARD_TO_DECK playerID=1 trapTypes=2,4,9,-1,1 counts=3,1,1,5,0");
  // The notice still stands at 2.8 seconds and keeps the match from being idle; at 3.3 it is gone.
  pass(2.8);
  EXPECT_EQ(textOf("skill_remove_3", "text"), "X3");
  EXPECT_FALSE(shown("skill_remove_1") || shown("skill_remove_2") || main().isIdle());
  picture("history_traps");
  pass(0.5);
  EXPECT_FALSE(shown("EFFECT_REMOVE_SKILL_DECK"));
}

TEST_F(CardHistory, RemembersACardAsItWasThen) {
  auto& row = edit(*HeldCard{4}.row());
  row.water_mark_pivot = 1;
  row.water_mark_display = "/icon_group/icon_star/common_icon_star_gold";
  // The charge counts two of the three arrivals. Block 4 has an owner too, so a sum that took it
  // in would fail below.
  edit(*row.scriptListWhenUseSkill).push_back(parseScripts("chargeshot(2)").front());
  play(
      "UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS playerID=2 arriveCitys=1,2,4,-1,-1\n"
      "USE_SKILLCARD playerID=2 skillId=4 targetBlockID=-1 currentReinforceLevel=2\nwait 2");
  const auto& entry = std::get<UsedSkillInfo>(main().notes<UsedHistory>().entries.at(0));
  EXPECT_GT(entry.dynamicInfo.chargeShotValue, 0);
  EXPECT_EQ(entry.dynamicInfo.chargeShotValue,
            main().GetBlockCurrentToll(&block(1)) + main().GetBlockCurrentToll(&block(2)));
  EXPECT_EQ(entry.currentReinforceLevel, 2);
  open(1);
  EXPECT_TRUE(shown("skillcard_01")->findDeep("water_mark")->activeInHierarchy());
  EXPECT_FALSE(shown("info", "skillcard")->findDeep("turnEnhance")->active());
  picture("history_marked");
}

TEST_F(CardHistory, AnExplanationLeavesInSightWhoPlayedTheCard) {
  auto& row = edit(*HeldCard{4}.row());
  row.illusionTime = std::numeric_limits<int32_t>::max();  // a feature to be explained
  play("USE_SKILLCARD playerID=2 skillId=4 targetBlockID=-1\nwait 2");
  open(1);
  const auto face = shown("info", "skillcard")->inChildren<UIMessageSkillCard>();
  face->ShowDescTooltip(true);
  pass(0.2);
  picture("history_explained");
  const auto tip = shown("SKILLCARD_POPUP_DESC_TOOLTIP", "Table");
  // Stops here without a tooltip, because the next line dereferences it.
  ASSERT_TRUE(tip);
  EXPECT_LT(widget::worldBounds(*tip).max.y, widget::worldBounds(*shown("player_01")).min.y);
}

}  // namespace
