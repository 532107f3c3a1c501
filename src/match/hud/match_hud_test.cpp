#include "match/hud/test_hud.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/dice_control.h"
#include "text/bitmap_money.h"
#include "widgets/measure.h"

namespace {

using Type = Define::PLAY_TYPE;

struct Seating {
  const char* room;
  std::vector<std::string> panels;  // of the seats in their order
};
void PrintTo(const Seating& seating, std::ostream* out) { *out << seating.room; }
struct Seats : Panels, testing::WithParamInterface<Seating> {};

TEST_P(Seats, HaveAPanelEach) {
  begin(GetParam().room);
  std::vector<std::string> panels;
  for (const auto& one : main()._players) {
    ASSERT_TRUE(stage().GetHUD(one->PlayerID()));
    panels.push_back(hud(one->PlayerID()).object().name());
    EXPECT_EQ(says(one->PlayerID(), "main/txt_name"), one->NickName());
  }
  EXPECT_EQ(panels, GetParam().panels);
}
INSTANTIATE_TEST_SUITE_P(
    Rooms, Seats,
    testing::Values(Seating{"room seats=2 me=2", {"HUD_03", "HUD_01"}},
                    Seating{"room seats=3 me=3", {"HUD_03", "HUD_04", "HUD_01"}},
                    Seating{"room seats=4 me=2", {"HUD_04", "HUD_01", "HUD_02", "HUD_03"}},
                    Seating{"room seats=4 teams=1 me=2", {"HUD_03", "HUD_01", "HUD_04", "HUD_02"}},
                    Seating{"room seats=4 teams=1 me=watcher", {"HUD_01", "HUD_03", "HUD_02", "HUD_04"}}));

TEST_F(Panels, ShowAMatchOfFour) {
  begin(
      "room seats=4\nseat 2 character.transcendId=1\nseat 3 _playMoney=14500000\n"
      "block 4 owner=4 grade=3\nblock 5 owner=2 grade=2\nblock 11 owner=3 grade=3\nblock 13 owner=1 grade=3\n"
      "APPLY_START_ITEM\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\nwait "
      "2");
  EXPECT_EQ(says(3, "main/ranking/rank_ani/txt_rankingNum"), "1");
  EXPECT_TRUE(has(2, "main/iocn_grade/icon_grade_3/icon_grade_trsd"));
  EXPECT_FALSE(has(1, "team_tag/img_red_team") || has(1, "team_tag/img_blue_team"));
  picture("match_of_four");
  send("PAY_TOLL playerID=2 toId=4 fromBeforeMoney=10000000 toBeforeMoney=10000000 amount=3000000");
  pass(0.5);
  picture("match_of_four_toll");
  settle();
  pass(3);
  EXPECT_EQ(says(2, "main/txt_money"), text::bitmapMoney(7'000'000));
  EXPECT_EQ(says(4, "main/txt_money"), text::bitmapMoney(13'000'000));
  EXPECT_EQ(says(2, "main/ranking/rank_ani/txt_rankingNum"), "4");
}

// All stand on the start; seat 4 has left.
struct MatchOfTeams : Panels {
  void SetUp() override {
    Panels::SetUp();
    begin("room roomGameMoney=50000000 playType=" + std::to_string(Type::PLAY_TYPE_GRADE_TEAM_4_PRO) +
          "\nseat 4 _isExit=true\nblock 4 owner=2 grade=3\nblock 5 owner=3 grade=2\n"
          "APPLY_START_ITEM\nGIVE_TURN toId=3 remainedCycle=20 diceNum=2\nwait 2");
  }
};

TEST_F(MatchOfTeams, ShowsOnThePanelsWhoseTeamIsWhich) {
  EXPECT_TRUE(has(2, "team_tag/img_red_team") && has(3, "team_tag/img_blue_team"));
  EXPECT_EQ(hud(2).object().find("main/bg_name")->get<widget::Sprite>()->name(),
            "ingame_frame_user_info_pink");
  EXPECT_TRUE(has(4, "exit_player"));
  picture("match_of_teams");
}

TEST_F(MatchOfTeams, WhatThreeSayOnOneBlockCanBeRead) {
  std::vector<engine::Ref<engine::Object>> bubbles;
  for (const int64_t id : {1, 2, 3})
    bubbles.push_back(stage().GetCharAlert(id)->OnShowAlert("INGAME_STATUS_ALERT_LOAN"));
  pass(0.5);
  picture("three_speak");
  for (const auto& read : bubbles)
    for (const auto& other : bubbles) {
      if (read == other) continue;
      const widget::Bounds text = widget::worldBounds(*read->find("text")),
                           frame = widget::worldBounds(*other->find("bg"));
      EXPECT_FALSE(text.min.x < frame.max.x && text.max.x > frame.min.x && text.min.y < frame.max.y &&
                   text.max.y > frame.min.y);
    }
}

TEST_F(Panels, ComeBackAsTheyWere) {
  begin(room(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO) +
        "APPLY_START_ITEM\nGIVE_TURN toId=1 remainedCycle=9 diceNum=3\nPAUSE_TURN playerID=1 bIs=false\n"
        "PAY_TAX playerID=2 buildingCount=1 fromBeforeMoney=10000000 curAmount=2000000\n"
        "EFFECT_SCRIPT _effectType=48 addValues[0]=5000000\nwait 3\nanew\nwait 0.5");
  EXPECT_EQ(says(2, "main/txt_money"), text::bitmapMoney(8'000'000));
  EXPECT_TRUE(has(1, "hud_active_01"));
  EXPECT_EQ(labelOf("remain_cycle_count_label"), "9");
  EXPECT_EQ(labelOf("total_betting_money_label"), StringManager::GetStringFromMoney(5'000'000));
  EXPECT_EQ(labelOf("INGAME_STATUS_ALERT_REWARD", "txt_money"), text::bitmapMoney(2'000'000));
  EXPECT_TRUE(shown("triple", "btn_roll"));
}

struct FirstRound : Panels {
  engine::Ref<engine::Object> arrowInOwnTurn(bool isSeries) {
    global().ownRecords().account_Seq = 1;  // whose choice the series is
    global().SetAutoMatch(isSeries);
    begin(room(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO) +
          "APPLY_START_ITEM\nAUTO_PLAY playerID=1 on=false\n"
          "GIVE_TURN toId=1 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\nwait 2");
    return shown("dice_button_guide", "TOUTORIAL_TOUCH_EFFECT_NEW/arrow");
  }
};

TEST_F(FirstRound, AnArrowBesideTheRollButtonShowsANewcomerWhereToTap) {
  const auto arrow = arrowInOwnTurn(false);
  picture("newcomer_rolls");
  ASSERT_TRUE(arrow);
  EXPECT_LT(arrow->worldPosition().x, widget::worldBounds(*shown("btn_roll")).min.x);
  stage()._diceControl->ButtonLock(true);
  pass(0.1);
  EXPECT_FALSE(arrow->activeInHierarchy()) << "the button says to wait";
}

TEST_F(FirstRound, WhoHasLeftASeriesToAutoPlayNeedsNoArrow) { EXPECT_FALSE(arrowInOwnTurn(true)); }

TEST_F(MatchHudTest, LightsThePanelOfWhoHasTheTurn) {
  const auto lit = [&](int64_t player) {
    return main->object().get<MatchHud>()->Of(player)->object().find("main/UserInfo_line")->active();
  };
  const int64_t now = main->_currentTurnUserId, other = 3 - now;
  EXPECT_TRUE(lit(now) && !lit(other));
  main->ExpectPlayer(now).LostTurn();
  main->ExpectPlayer(other).GetTurn();
  EXPECT_TRUE(lit(other) && !lit(now));
}

}  // namespace
