#include "match/core/match_holds.h"
#include "match/hud/test_hud.h"
#include "match/pieces/ingame_character.h"
#include "widgets/measure.h"
#include "widgets/progress_bar.h"

namespace {

TEST_F(Panels, OfABankruptPlayerCountNoCardsOverTheMark) {
  begin("room seats=2");
  EXPECT_TRUE(shown("SkillInfo"));
  player(2).PlayMoney = 0;
  play("BANKRUPT playerID=2\nwait");
  EXPECT_TRUE(has(2, "main/bankruptcy"));
  EXPECT_FALSE(shown("SkillInfo"));
}

TEST_F(Panels, CountTheBlocksThatAreLeftAlsoWhenNoMessageFollows) {
  begin("room seats=3\nblock 1 owner=2 grade=1\nblock 2 owner=2 grade=1\nblock 4 owner=3 grade=1");
  const auto countOf = [this](int64_t id) {
    return hud(id).object().findDeep("own_building")->find("label")->get<widget::Label>()->text();
  };
  EXPECT_EQ(countOf(2), "2");
  block(4).ClearOwner();
  EXPECT_EQ(countOf(3), "0");
  play("BANKRUPT playerID=2 causeType=-1");
  EXPECT_EQ(countOf(2), "0");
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

TEST_F(Panels, StopTheClockWhileTheTurnIsHeld) {
  begin(
      "map playerTurnLimiTime=10\nGIVE_TURN toId=2 remainedCycle=20\nPAUSE_TURN playerID=2 bIs=false\nwait "
      "1");
  const auto left = [&] {
    return hud(2).object().find("main/Progress Bar")->get<widget::ProgressBar>()->value();
  };
  main().notes<MatchHolds>().IsPausedByImprintCenter = true;
  const float before = left();
  pass(3);
  EXPECT_EQ(left(), before);
  main().notes<MatchHolds>().IsPausedByImprintCenter = false;
  pass(3);
  EXPECT_LT(left(), before - 0.15);
  EXPECT_TRUE(has(2, "main/Progress Bar_white"));
}

TEST_F(Panels, OpenAsTargetsOfACard) {
  begin(
      "room seats=2\nseat 2 _currentBlockId=14\nblock 14 owner=1 grade=2\nADD_BUFF_TO_CHAR targetPlayerID=2 "
      "buffType=31 buffValue=50 turnCount=2 triggerPlayerID=2 causeType=-1\nwait 3");
  hud(2).start(hud(2).MovePlayerHUDForSkill(true));
  pass(0.5);
  picture("name_at_the_piece");
  EXPECT_EQ(labelOf("INGAME_ALERT_CHARACTER_NAME", "txt_name"), player(2).NickName());
  ASSERT_TRUE(has(2, "touch_effect"));
  tap("HUD_03", "main/bg_moneyinfo");
  EXPECT_FALSE(has(2, "touch_effect"));
  hud(2).start(hud(2).MovePlayerHUDForSkill(false));
  pass(0.5);
  EXPECT_FALSE(has(2, "select_target"));
}

TEST_F(Panels, NameTheirPiecesRightAtThem) {
  begin("room seats=2\nseat 2 _currentBlockId=13\nblock 13 owner=2 grade=1\nblock 11 owner=1 grade=3");
  stage()._uiRoot->find("AnchorTop/bg_turn_new/game_money_new")->setActive(true);
  hud(2).start(hud(2).MovePlayerHUDForSkill(true));
  for (const int width : {960, 1280, 1600}) {
    engine::Screen::resize(width, 720);
    pass(1);
    picture("name_near_the_top");
    const engine::Object& screen = *stage()._uiRoot;
    const engine::Object& piece = *stage().GetIngameCharacter(2)->RenderObject();
    const auto name = shown("INGAME_ALERT_CHARACTER_NAME", "bg");
    ASSERT_TRUE(name);
    const widget::Bounds box = widget::bounds(*name, &screen);
    const engine::Vec3 feet =
        screen.toWorld().inverse().point(widget::seenFrom(piece.worldPosition(), piece, screen));
    EXPECT_LT(box.min.x, feet.x) << width;
    EXPECT_GT(box.max.x, feet.x) << width;
    EXPECT_LT(std::abs(box.center().y - feet.y), 150) << width;
  }
}

TEST_F(Panels, StopTheClockOnceTheDiceAreThrown) {
  begin(
      "map playerTurnLimiTime=20\nGIVE_TURN playerID=1 toId=2 remainedCycle=9 diceNum=2\n"
      "PAUSE_TURN playerID=2 bIs=false\nwait 1");
  const auto clock = stage().GetHUD(2)->inChildren<widget::ProgressBar>(true);
  const auto runs = [&](const char* message) {
    play(message);
    const float before = clock->value();
    pass(1);
    return clock->value() < before;
  };
  EXPECT_FALSE(runs("THROW_DICE playerID=2 dice1=2 dice2=2 throwDiceId=3"));
  EXPECT_TRUE(runs("PAUSE_TURN playerID=2 bIs=false"));
  EXPECT_FALSE(runs("THROW_DICE playerID=2 dice1=2 dice2=2 throwDiceId=3"));
  EXPECT_TRUE(runs("GIVE_TURN playerID=2 toId=2 remainedCycle=9 diceNum=2\nPAUSE_TURN playerID=1 bIs=false"));
}

TEST_F(Panels, KeepTheLevelThatARaidsBossHasReached) {
  begin(room(Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL) +
        "seat 2 _isGuildRaidBoss=true _isInfinityMoney=true _isInfinityVey=true\nAPPLY_START_ITEM");
  play("EFFECT_SCRIPT playerID=2 _effectType=8 addValues=1,2");
  picture("raid_boss");
  EXPECT_TRUE(has(2, "main/boss_level_up/img_level_02"));
  EXPECT_FALSE(has(2, "main/boss_level_up/img_level_01"));
  play("anew");
  EXPECT_TRUE(has(2, "main/boss_level_up/img_level_02"));
}

}  // namespace
