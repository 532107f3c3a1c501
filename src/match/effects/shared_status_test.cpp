#include "match/effects/shared_status.h"

#include "match/board/stage_parts.h"
#include "match/core/match_rules.h"
#include "match/effects/player_marks.h"
#include "match/local/test_match.h"
#include "match/pieces/alert_control.h"
#include "match/script/test_script.h"
#include "net/messages/match_talk.h"

namespace {

using SharedStatuses = DrawnMatch;

TEST_F(SharedStatuses, AreSaidOverThePieceForAWhileAndHoldUpWhatFollows) {
  ingame_main& main = *match();
  while (!main.isIdle()) pass(0.1);  // everybody has paid the start money
  const int64_t other = main._players.back()->PlayerID();
  const auto tell = [&](std::string_view status, double seconds) {
    P_GC_SHARED_STATUS message;
    message.status = status;
    receive(message, other);
    pass(seconds);
  };
  const auto alerts = stage->GetCharAlert(other);

  tell("INGAME_STATUS_ALERT_JAILBREAK_DOUBLE_OVER", 1.5);
  ASSERT_TRUE(alerts->CurAlert());
  EXPECT_TRUE(alerts->CurAlert()->active());
  EXPECT_FALSE(main.isIdle());
  tell("INGAME_STATUS_ALERT_LOAN", 1);
  EXPECT_TRUE(main.isIdle());
  EXPECT_EQ(alerts->CurAlert()->name(), "INGAME_STATUS_ALERT_LOAN");
  pass(4);
  EXPECT_FALSE(alerts->CurAlert() && alerts->CurAlert()->active());
}

TEST_F(SharedStatuses, HoldUpATurnForAFewSecondsAtMostAndMakeOnlyAlertsThatExist) {
  ingame_main& main = *match();
  while (!main.isIdle()) pass(0.1);  // everybody has paid the start money
  const int64_t other = main._players.back()->PlayerID();
  const engine::Object& mount = *stage->_uiRoot->findDeep("alert_mount");
  P_GC_SHARED_STATUS message;
  const auto flood = [&](auto&& status) {
    const size_t before = mount.childCount();
    for (int i = 0; i < 50; ++i) {
      message.status = status(i);
      receive(message, other);
    }
    for (int tenths = 0; tenths < 40 && !main.isIdle(); ++tenths) pass(0.1);
    EXPECT_TRUE(main.isIdle()) << message.status.view();
    EXPECT_LE(mount.childCount(), before + 2) << message.status.view();
  };
  flood([](int) { return "INGAME_STATUS_ALERT_JAILBREAK_DOUBLE_OVER"; });
  flood([](int) { return "CAUSETYPE_254"; });
  flood([](int) { return "ON_SELECT_CITY_COLOR_GROUP"; });
  flood([](int) { return "BFT_INSPIRATION_PASS_[1]"; });
  flood([](int i) { return "INGAME_ALERT_ITEM_STATUS_Ability" + std::to_string(i); });
  flood([](int i) {
    std::string name = "INGAME_STATUS_ALERT_LOAN";
    for (int at = 0; at < 4; ++at)
      if (i >> at & 1) name[name.size() - 1 - at] |= ' ';  // a small letter
    return name;
  });
}

TEST_F(SharedStatuses, OfATrickstarNameTheTargetsUnlessTheyCannotBeRead) {
  while (!match()->isIdle()) pass(0.1);  // everybody has paid the start money
  const int64_t other = match()->_players.back()->PlayerID();
  const auto tell = [&](std::string_view status) {
    P_GC_SHARED_STATUS message;
    message.status = status;
    receive(message, other);
    pass(1);
  };
  PlayerMarks& marks = *match()->object().get<PlayerMarks>();
  tell("TRICKSTAR_TARGET_[[3,100],[5,200]]");
  ASSERT_EQ(marks.GetTrickStarTarget(other).size(), 2U);
  EXPECT_EQ(marks.GetTrickStarTarget(other)[1].blockId, 5);
  EXPECT_EQ(marks.GetTrickStarTarget(other)[1].order, 2);
  tell("TRICKSTAR_TARGET_[[3,");
  EXPECT_EQ(marks.GetTrickStarTarget(other).size(), 2U);
}

using StoryPauses = ScriptedMatch;

TEST_F(StoryPauses, TakeTheRollButtonAndGiveItBackToWhoMayThrow) {
  const auto pause = [this](const char* how) {
    play(std::string("SHARED_STATUS playerID=1 status=STORYMODE_PAUSE_") + how);
  };
  begin("room seats=2\nGIVE_TURN toId=1 remainedCycle=9 diceNum=2\nPAUSE_TURN playerID=1 bIs=false");
  play("SHARED_STATUS playerID=2 status=STORYMODE_PAUSE_ON");
  EXPECT_TRUE(shown("btn_roll")) << "an opponent cannot take it away";
  pause("ON");
  EXPECT_FALSE(shown("btn_roll"));
  pause("OFF");
  EXPECT_TRUE(shown("btn_roll"));
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=9 diceNum=2");
  pause("ON");
  pause("OFF");
  EXPECT_FALSE(shown("btn_roll"));
  play("GIVE_TURN playerID=2 toId=1 remainedCycle=8 diceNum=2");
  pause("ON");
  pause("OFF");
  EXPECT_FALSE(shown("btn_roll")) << "the server has not opened the turn yet";
}

using ToldStatuses = ScriptedMatch;

TEST_F(ToldStatuses, WhatOthersAreBusyWithIsSeenUntilItIsOver) {
  begin();
  play("SHARED_STATUS playerID=2 status=USING_WESTERN_SPECIAL_BLOCK\nwait 0.3");
  EXPECT_FALSE(shown("INGAME_STATUS_ALERT_USE_WESTERN")) << "who only waits for another's choice";
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=9 diceNum=2\nwait 1");
  for (const auto& [thing, alert] : {std::pair<std::string, std::string>{"RPG_SCROLL", "SCROLL"},
                                     {"SCHOOL_BADGE", "SCHOOL_BADGE"},
                                     {"POTION_RECIPE", "POTION_RECIPE"},
                                     {"WESTERN_SPECIAL_BLOCK", "WESTERN"}}) {
    play("SHARED_STATUS playerID=1 status=USING_" + thing + "\nwait 0.3");
    EXPECT_FALSE(shown("INGAME_STATUS_ALERT_USE_" + alert)) << "one's own " << thing;
    play("SHARED_STATUS playerID=2 status=USING_" + thing + "\nwait 2.5");
    EXPECT_TRUE(shown("INGAME_STATUS_ALERT_USE_" + alert)) << thing;
    play("SHARED_STATUS playerID=2 status=CLOSE_" + thing + "\nwait 0.3");
    EXPECT_FALSE(shown("INGAME_STATUS_ALERT_USE_" + alert)) << thing;
  }
  const char* const aims = "INGAME_STATUS_ALERT_SKILL_TARGET_CITY";
  play(std::string("SHARED_STATUS playerID=2 status=") + aims + "\nwait 0.3");
  EXPECT_TRUE(shown(aims));
  play("SHARED_STATUS playerID=2 status=SELECTED_PIRATE_KNIFE\nwait 0.3");
  EXPECT_FALSE(shown(aims)) << "the knife has its block";
}

TEST_F(ToldStatuses, AStatusMakesNothingButAnAlert) {
  begin();
  for (const std::string name :
       {"INGAME_POPUP_LOAN", "INGAME_ALERT_PET_LANG", "INGAME_ALERT_WAITING_OPPONENT"}) {
    play("SHARED_STATUS playerID=2 status=" + name + "\nwait 0.3");
    EXPECT_FALSE(shown(name)) << name;
  }
}

TEST_F(ToldStatuses, PumpsStayOnlyWhereTheyWerePutUp) {
  begin("ADD_BUFF_TO_BLOCK playerID=2 blockID=1 buffType=626 triggerPlayerID=2 turnCount=9 causeType=-1");
  const auto isThere = [this](int32_t blockId) {
    const auto pump = partOfBlock(stage(), blockId, "block_ani/eff_goods_energy_pump");
    return pump && pump->activeInHierarchy();
  };
  P_GC_SHARED_STATUS told;
  told.playerID = 2;
  told.status = R"(EFFECT_SUCTION_PIPE_ACTIVE_{"suctionBlocks":[{"blockId":1},{"blockId":4}]})";
  main().Receiver(std::make_shared<P_GC_SHARED_STATUS>(told));
  EXPECT_TRUE(passUntil([&] { return isThere(4); }, 2));
  settle();
  pass(3);
  EXPECT_TRUE(isThere(1));
  EXPECT_FALSE(isThere(4));
  play("SHARED_STATUS playerID=2 currentBlockID=1 status=ON_SELECT_CITY_COLOR_GROUP\nwait 1");
  EXPECT_FALSE(shown("eff_Boss_selection_smoke")) << "there is no boss";
}

TEST_F(ToldStatuses, ATrickstarsTargetsKeepTheirOrder) {
  begin();
  play(R"(SHARED_STATUS playerID=2 status="TRICKSTAR_TARGET_[[3,5000000000],[5,2]]")");
  EXPECT_THAT(main().notes<TrickStarOrder>()._trickStartEffectOrder,
              testing::ElementsAre(testing::Pair(5'000'000'000, 1), testing::Pair(2, 2)));
}

}  // namespace
