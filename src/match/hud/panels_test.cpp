// The players' panels and the money between them, in matches that the rules on this device do not play.
#include "core/game_state.h"
#include "match/core/match_holds.h"
#include "match/core/story_match.h"
#include "match/hud/hud_identity.h"
#include "match/hud/hud_purses.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/pet_emoticon_panel.h"
#include "match/pieces/alert_control.h"
#include "match/script/test_script.h"
#include "text/bitmap_money.h"
#include "widgets/progress_bar.h"
#include "widgets/texture.h"

namespace {

using testing::ElementsAre;
using Type = Define::PLAY_TYPE;

struct Panels : ScriptedMatch {
  UIIngameHud& hud(int64_t id) const { return *stage().GetHUD(id)->get<UIIngameHud>(); }
  bool has(int64_t id, std::string_view path) const {
    return hud(id).object().find(path)->activeInHierarchy();
  }
  std::string says(int64_t id, std::string_view path) const {
    return hud(id).object().find(path)->get<widget::Label>()->text();
  }
  std::string labelOf(std::string_view name, std::string_view path = "") const {
    const auto place = shown(name, path);
    return place ? place->get<widget::Label>()->text() : "hidden";
  }
  static std::string room(int32_t playType) { return "room playType=" + std::to_string(playType) + "\n"; }
};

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

TEST_F(Panels, MoneyFliesBetweenAnyTwoOfFour) {
  begin("room seats=4");
  // The notes must leave the payer's corner and end in the receiver's.
  const std::map<int64_t, std::pair<bool, bool>> rightAndTop{
      {1, {false, false}}, {2, {true, false}}, {3, {true, true}}, {4, {false, true}}};
  for (const int64_t from : {1, 2, 3, 4})
    for (const int64_t to : {1, 2, 3, 4}) {
      if (from == to) continue;
      const engine::Pending paid =
          player(from).MoveMoney(player(to), player(from).PlayMoney, player(to).PlayMoney, 1'000'000);
      std::vector<std::pair<bool, bool>> corners;
      passUntil([&] {
        for (const auto& root : world.roots()) {
          if (!root->active() || !root->name().starts_with("INGAME_OBJECT_MONEY_FLY")) continue;
          const engine::Vec3 note = root->find("note_3")->worldPosition();
          const std::pair corner(note.x > 0, note.y > 0);
          if (std::abs(note.x) > 2 && (corners.empty() || corners.back() != corner))
            corners.push_back(corner);
        }
        return paid.done();
      });
      EXPECT_THAT(corners, ElementsAre(rightAndTop.at(from), rightAndTop.at(to))) << from << " to " << to;
    }
}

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

TEST_F(Panels, ShowTwoTeams) {
  begin("room roomGameMoney=50000000 playType=" + std::to_string(Type::PLAY_TYPE_GRADE_TEAM_4_PRO) +
        "\nseat 4 _isExit=true\nblock 4 owner=2 grade=3\nblock 5 owner=3 grade=2\n"
        "APPLY_START_ITEM\nGIVE_TURN toId=3 remainedCycle=20 diceNum=2\nwait 2");
  EXPECT_TRUE(has(2, "team_tag/img_red_team") && has(3, "team_tag/img_blue_team"));
  EXPECT_EQ(hud(2).object().find("main/bg_name")->get<widget::Sprite>()->name(),
            "ingame_frame_user_info_pink");
  EXPECT_TRUE(has(4, "exit_player"));

  // Everybody stands on the start, and three of them have something to say.
  std::vector<float> heights;
  std::vector<engine::Ref<engine::Object>> bubbles;
  for (const int64_t id : {1, 2, 3})
    bubbles.push_back(stage().GetCharAlert(id)->OnShowAlert("INGAME_STATUS_ALERT_LOAN"));
  pass(0.5);
  for (const auto& bubble : bubbles) heights.push_back(bubble->position().y);
  std::ranges::sort(heights);
  EXPECT_GE(std::min(heights[1] - heights[0], heights[2] - heights[1]), 70);
  picture("match_of_teams");
}

TEST_F(Panels, ShowTheFlagUntilThePlayerLeaves) {
  begin("room seats=2");
  const auto flag = [&] {
    return hud(2).object().find("main/national_flag/flag")->get<widget::Texture>()->path();
  };
  player(2).SetCountryCode(310);
  EXPECT_TRUE(has(2, "main/national_flag"));
  EXPECT_THAT(flag(), testing::HasSubstr("us"));
  gameState<StoryMatch>().isPlaying = true;  // the players in a stage of the story have no country
  player(2).SetCountryCode(450);
  EXPECT_TRUE(player(2).CountryCode() == 0 && has(2, "main/national_flag"));
  EXPECT_THAT(flag(), testing::HasSubstr("kr"));
  play("EXIT_PLAY userId=2");
  EXPECT_TRUE(has(2, "exit_player") && !has(2, "main/national_flag"));
  EXPECT_FALSE(shown("SkillInfo")) << "it would lie on the mark";
  picture("has_left");
}

TEST_F(Panels, OfABankruptPlayerCountNoCardsOverTheMark) {
  begin("room seats=2");
  EXPECT_TRUE(shown("SkillInfo"));
  player(2).PlayMoney = 0;
  play("BANKRUPT playerID=2\nwait");
  EXPECT_FALSE(shown("SkillInfo"));
}

TEST_F(Panels, ShowNoMoneyBoxThatSomebodyHasEmptied) {
  begin();
  const auto box = [this] { return shown("INGAME_STATUS_ALERT_REWARD").alive(); };
  send("PAY_TAX playerID=1 buildingCount=1 fromBeforeMoney=10000000 curAmount=3000000");
  EXPECT_TRUE(passUntil(box, 10));
  send(
      "PAY_TAX playerID=1 buildingCount=1 fromBeforeMoney=7000000 curAmount=3000000\n"
      "GET_REWARD playerID=2 toBeforeMoney=10000000 amount=6000000");
  pass(8);
  EXPECT_FALSE(box());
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

TEST_F(Panels, HoldMoneyBackWhileCharactersAreSwapped) {
  begin();
  main().state<MatchHolds>()._isWaitChangedCharacter = true;
  const engine::Pending paid = player(1).GetMoneyFromBank(0, 1'000'000);
  pass(4);
  EXPECT_FALSE(paid.done());
  main().state<MatchHolds>()._isWaitChangedCharacter = false;
  pass(3);
  EXPECT_TRUE(paid.done());
}

// The toll comes with the loan that pays it, and costs more than that.
TEST_F(Panels, CountOneChangeAfterTheOther) {
  begin("seat 1 _playMoney=0 _veyMoney=50000000");
  send(
      "LOAN_RESULT playerID=1 amount=3000000\n"
      "PAY_TOLL playerID=1 toId=2 fromBeforeMoney=3000000 toBeforeMoney=10000000 amount=4000000");
  std::vector<std::string> told;  // each panel with the figure that it begins with
  for (int frames = 0; frames < 240; ++frames) {
    pass(0.05);
    for (const std::string panel :
         {"INGAME_MONEY_IN", "INGAME_MONEY_OUT", "INGAME_LOAN_IN", "INGAME_LOAN_OUT"}) {
      const auto place = hud(1).object().find("Money_change/" + panel);
      if (place->find("group")->activeInHierarchy() && (told.empty() || !told.back().starts_with(panel)))
        told.push_back(panel + " " + place->inChildren<widget::Label>(true)->text());
    }
  }
  EXPECT_THAT(told, ElementsAre("INGAME_LOAN_OUT " + text::bitmapMoney(50'000'000),
                                "INGAME_MONEY_IN " + text::bitmapMoney(0),
                                "INGAME_MONEY_OUT " + text::bitmapMoney(3'000'000),
                                "INGAME_LOAN_OUT " + text::bitmapMoney(47'000'000)));
  EXPECT_EQ(says(1, "main/txt_vey"), text::bitmapMoney(46'000'000));
}

TEST_F(Panels, LetMoneyFlyPastThemIntoTheSafe) {
  begin("map mapAbilityID=60");
  send("EFFECT_SCRIPT _effectType=44 addValues[0]=3000000");
  EXPECT_TRUE(passUntil([&] { return bool(shown("INGAME_OBJECT_MONEY_FLY_BANK")); }, 2));
  EXPECT_FALSE(shown("effect_MoneyInfo"));
  settle();
  EXPECT_FALSE(shown("INGAME_OBJECT_MONEY_FLY_BANK"));
}

TEST_F(Panels, ShowABossWhoseMoneyHasNoEnd) {
  begin(room(Type::PLAY_TYPE_GUILD_RAID_INDIVIDUAL) +
        "seat 2 _isGuildRaidBoss=true _isInfinityMoney=true _isInfinityVey=true\nAPPLY_START_ITEM");
  EXPECT_TRUE(has(2, "main/money_infinite") && has(2, "main/vey_infinite"));
  EXPECT_FALSE(has(2, "main/txt_money") || has(2, "ITEM/left_move/BuyoutInfo") || has(1, "main/ranking"));
  send("PAY_TOLL playerID=2 toId=1 fromBeforeMoney=10000000 toBeforeMoney=10000000 amount=3000000");
  EXPECT_TRUE(passUntil([&] { return has(2, "Money_change/INGAME_MONEY_OUT_INFINITY"); }, 5));

  play("EFFECT_SCRIPT playerID=2 _effectType=8 addValues=1,2");
  picture("raid_boss");
  EXPECT_TRUE(has(2, "main/boss_level_up/img_level_02"));
  EXPECT_FALSE(has(2, "main/boss_level_up/img_level_01"));
  play("anew");
  EXPECT_TRUE(has(2, "main/boss_level_up/img_level_02"));
}

TEST_F(Panels, FrameAndMarkACharacterByItsGrade) {
  begin(
      "room seats=4\nseat 1 character.grade=6\nseat 2 character.grade=7\nseat 3 character.grade=8\n"
      "seat 4 character.grade=10 character.transcendId=1");
  std::vector<std::string> frames;
  for (const int64_t id : {1, 2, 3, 4})
    frames.push_back(hud(id).object().find("main/box_grade")->get<widget::Sprite>()->name());
  EXPECT_THAT(frames, ElementsAre("bg_char", "bg_char_6star", "bg_char_6star_gold", "bg_char_6star_diamond"));
  EXPECT_TRUE(has(4, "main/iocn_grade/icon_grade_12/icon_grade_trsd"));
  hud(2).identity().ShowRankerHonours(1, 0);
  hud(3).identity().ShowRankerHonours(5, 0);
  pass(0.5);
  picture("grades_and_honours");

  hud(4).identity().ChangeHUDPortrait(5, 1);
  EXPECT_TRUE(has(4, "main/iocn_grade/icon_grade_3/icon_grade_1"));
  EXPECT_FALSE(has(4, "main/iocn_grade/icon_grade_12"));
}

TEST_F(Panels, StopCheeringALeadThatIsLostAtOnce) {
  begin("seat 2 _playMoney=90000000\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2\nwait 1");
  hud(1).RefreshRank(1, false);
  ASSERT_TRUE(passUntil([&] { return has(1, "ranking_1st_alert"); }, 2));
  hud(1).RefreshRank(2, false);
  pass(4);
  EXPECT_FALSE(has(1, "ranking_1st_alert"));
}

TEST_F(Panels, KnowAFirstLeadFromOneThatIsRetaken) {
  begin("seat 2 _playMoney=90000000\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2\nwait 1");
  const auto lead = [this](const std::string& sign) {
    hud(1).RefreshRank(1, false);
    pass(0.1);
    hud(1).RefreshRank(1, false);  // more money has moved, and changed no rank
    return passUntil([&] { return has(1, "ranking_1st_alert"); }, 2) && has(1, "ranking_1st_alert/" + sign);
  };
  EXPECT_TRUE(lead("img_achievement"));
  pass(3);
  hud(1).RefreshRank(2, false);
  pass(2);
  EXPECT_TRUE(lead("img_retake"));
}

TEST_F(Panels, FrameARankerByRankOrElseByGrade) {
  begin();
  const auto frameFor = [&](int32_t rank, int32_t grade) {
    hud(1).identity().ShowRankerHonours(rank, grade);
    for (const int number : {1, 2, 3, 4})
      if (has(1, "main/Ranker_frame/ranker_" + std::to_string(number))) return number;
    return 0;
  };
  EXPECT_EQ(frameFor(5, 0), 3);
  EXPECT_EQ(frameFor(500, 3), 1);
  EXPECT_EQ(frameFor(500, 9), 0);
}

TEST_F(Panels, StopTheClockWhileTheTurnIsHeld) {
  begin(
      "map playerTurnLimiTime=10\nGIVE_TURN toId=2 remainedCycle=20\nPAUSE_TURN playerID=2 bIs=false\nwait "
      "1");
  const auto left = [&] {
    return hud(2).object().find("main/Progress Bar")->get<widget::ProgressBar>()->value();
  };
  main().state<MatchHolds>().IsPausedByImprintCenter = true;
  const float before = left();
  pass(3);
  EXPECT_EQ(left(), before);
  main().state<MatchHolds>().IsPausedByImprintCenter = false;
  pass(3);
  EXPECT_LT(left(), before - 0.15);
  EXPECT_TRUE(has(2, "main/Progress Bar_white"));
}

TEST_F(Panels, OpenAsTargetsOfACard) {
  begin();
  hud(2).start(hud(2).MovePlayerHUDForSkill(true));
  pass(0.5);
  EXPECT_EQ(labelOf("INGAME_ALERT_CHARACTER_NAME", "txt_name"), player(2).NickName());
  ASSERT_TRUE(has(2, "touch_effect"));
  tap("HUD_03", "main/bg_moneyinfo");
  EXPECT_FALSE(has(2, "touch_effect"));
  hud(2).start(hud(2).MovePlayerHUDForSkill(false));
  pass(0.5);
  EXPECT_FALSE(has(2, "select_target"));
}

TEST_F(Panels, OfferWhatThePetHasLearnt) {
  begin("seat 1 petInfo.seq=7 petInfo.id=1 petEquipInfo.emojiList=99,1");
  tap("btn_pet");
  EXPECT_TRUE(shown("emo_img", "emo_btn_1"));
  EXPECT_FALSE(shown("emo_img", "emo_btn_3"));
  picture("pet_emoticons");
  player(1).EquipInfo().petEquipInfo.emojiList = {99};
  EXPECT_TRUE(petEmojis(player(1).EquipInfo()).empty());
}

}  // namespace
