#include "net/messages/story.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "core/saved.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "net/messages/match_story.h"
#include "net/messages/match_talk.h"
#include "net/messages/matching.h"
#include "servers/match/hosted_match.h"
#include "servers/owned_items.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "tutorial/story/storymode_manager.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using servers::HostedMatch;
using servers::Keepsakes;

struct Story : Playing {
  Story() { startsByItself = false; }
  void startWith(std::vector<USER_STORYMODE_INFO> cleared) {
    player().state<Keepsakes>().stories = std::move(cleared);
    start();
  }
  std::shared_ptr<HostedMatch> match() { return HostedMatch::of(player()); }
  void skipScript() {
    waitUntil([&] { return canTap("btn_skip"); });
    tap("btn_skip");
  }
  void reachMatch() {
    waitUntil(
        [&] { return scene() == SCENE_GAME && match() && match()->waiting() == BoardRules::Waiting::roll; },
        60);
  }
  void rivalGivesUp() { match()->GiveUp(match()->seats()[1].id); }
};

TEST_F(Story, AStageIsToldAndPlayedAndOpensTheNext) {
  startWith({});
  go(SCENE_STORYMODE);
  pass(1);
  picture("main_story");
  EXPECT_TRUE(shows("Chapter 1 of 3"));
  EXPECT_FALSE(sees("btn_replay"));

  tap("PI_CUR/btn_start");
  picture("story_title");
  EXPECT_TRUE(shows("The First Street") && shows("Chapter 1"));
  waitFor("What a sunny park");
  picture("typing");
  tap("btn_next");
  picture("typed");  // a tap hurries the text, the next one goes on
  EXPECT_TRUE(shows("Shall we build here?"));
  tap("btn_next");
  waitFor("We? I saw it first!");
  pass(2);
  picture("second_speaker");
  skipScript();
  reachMatch();
  match()->setAutoPlay(player(), true);
  waitFor("Let's see who is faster!", 60);
  pass(0.5);
  picture("balloon");

  rivalGivesUp();
  waitFor("Tap to go on", 60);
  pass(1.5);
  picture("won");
  tap("touch");
  waitFor("My purse is as empty");
  pass(2);
  picture("after_the_match");
  skipScript();
  waitUntil([&] { return scene() == SCENE_STORYMODE; }, 30);
  waitUntil([&] { return canTap("PI_CUR/btn_start"); });
  pass(1);
  picture("next_stage");
  EXPECT_TRUE(shows("Chapter 2 of 3"));
  EXPECT_EQ(textOf("PI_CUR/lb_title"), "Too Many Tolls");
  tap("PI_CUR/btn_start");
  waitFor("Chapter 2");
  EXPECT_EQ(player().state<Keepsakes>().stories.size(), 1u);
  skipScript();
  reachMatch();
  match()->setAutoPlay(player(), true);
  tap("btn_story_mode_quest");
  waitFor("Build 3 buildings (1/3)", 60);
  picture("goal_counted");
}

TEST_F(Story, OpensOnTheChapterThatComesNext) {
  startWith({{1, 1, 1}});
  go(SCENE_STORYMODE);
  pass(1);
  picture("second_chapter");
  EXPECT_EQ(textOf("PI_CUR/lb_title"), "Too Many Tolls");
  player().state<Keepsakes>().stories = {{1, 1, 3}};
  restart();
  go(SCENE_STORYMODE);
  EXPECT_EQ(textOf("PI_CUR/lb_title"), "A House with a View");
}

TEST_F(Story, ATapWhileTheSecondLineIsTypedShowsAllOfIt) {
  startWith({});
  go(SCENE_STORYMODE);
  tap("PI_CUR/btn_start");
  waitFor("Shall we build here?");
  tapWithoutWaiting(*this, sight::middleOf(the("btn_next")));
  pass(0.5);
  EXPECT_TRUE(shows("Shall we build here?"));
  tap("btn_next");
  waitFor("We? I saw it first!");
}

TEST_F(Story, TapsLeadThroughTextsOfAnyLines) {
  startWith({});
  const char* const script = "story_1_1_before";
  for (const auto& [text, last] : {std::pair("One.\n \nThree.", "Three."),
                                   {"One.\nTwo.\nThree.\nNo place is left.", "Three."},
                                   {" ", ""}})
    for (const bool isPatient : {true, false}) {
      SCOPED_TRACE(text);
      for (const STORY_MODE_SCRIPT& row : tables()._storyModeScriptMap.find(script))
        if (!row.storyScript.empty()) edit(row).storyScript = text;
      open({.popupType = PopupType::STORY_SCRIPT, .arg = StoryScriptArg{script}});
      if (isPatient)
        pass(6);
      else
        tap("btn_next");
      EXPECT_TRUE(shows(last));
      for (int taps = 0; taps < 40 && popups() > 0; ++taps) tap("btn_next");
      EXPECT_EQ(popups(), 0);
    }
}

TEST_F(Story, HurriedTapsOnAStageTellItOnce) {
  startWith({});
  go(SCENE_STORYMODE);
  tapHurriedly(*this, sight::middleOf(the("PI_CUR/btn_start")), 2.5);
  EXPECT_EQ(popups(), 1);
  waitFor("What a sunny park");
  pass(5);
  EXPECT_TRUE(servers().heard<P_CG_STORYMODE_MATCH>().empty()) << "the player is still reading";
}

TEST_F(Story, ASecondWordOfTheEndSkipsNoResult) {
  startWith({});
  go(SCENE_STORYMODE);
  tap("PI_CUR/btn_start");
  skipScript();
  reachMatch();
  rivalGivesUp();
  P_GC_STORYMODE_END again;
  again.success = 1;
  player().send(again);
  waitFor("Tap to go on", 60);
  pass(5);
  EXPECT_TRUE(shows("Tap to go on"));
  EXPECT_FALSE(sees("btn_skip")) << "the script after the match waits for the tap";
}

TEST_F(Story, AnImpatientFingerSkipsNoResult) {
  startWith({});
  go(SCENE_STORYMODE);
  tap("PI_CUR/btn_start");
  skipScript();
  reachMatch();
  rivalGivesUp();
  tapHurriedly(*this, {400, 400}, 15);
  EXPECT_TRUE(shows("Tap to go on"));
}

TEST_F(Story, ATurnStandsStillUntilItsLinesHaveBeenSaid) {
  startWith({});
  storymodeInfo().selectedMainPhase = 2;
  go(SCENE_STORYMODE_SUB);
  tap("PI_CUR/btn_start");
  skipScript();
  reachMatch();
  const auto lastPause = [&] {
    std::string last;
    for (const auto& said : servers().heard<P_CG_SHARED_STATUS>())
      if (said.status.view().starts_with("STORYMODE_PAUSE")) last = said.status.str();
    return last;
  };
  match()->setAutoPlay(player(), true);
  waitFor("All hands on deck!", 60);
  pass(0.5);
  picture("turn_stands_still");
  EXPECT_EQ(lastPause(), "STORYMODE_PAUSE_ON");
  waitUntil([&] { return lastPause() == "STORYMODE_PAUSE_OFF"; });
}

TEST_F(Story, ASideStoryJustClearedLocksNothingOfTheMainStory) {
  startWith({{1, 1, 2}});
  storymodeInfo().unlockDirectionStorymodeKey = {2, 1};
  go(SCENE_STORYMODE);
  pass(1);
  picture("main_story_open");
  EXPECT_FALSE(sees("lock"));
}

TEST_F(Story, SideStoriesAreChosenByPlaceAndALossCanBeTriedAgain) {
  startWith({{1, 2, 1}});
  go(SCENE_CHANNEL);
  tap("btn_01");
  tap("event_story/btn");
  waitUntil([&] { return scene() == SCENE_STORYMODE_SUB; });
  pass(1);
  picture("side_stories");
  EXPECT_EQ(textOf("PI_CUR/lb_title"), "Cold Paws");
  tap({"tx_map", "Beach"});
  pass(2);
  picture("other_story");
  EXPECT_EQ(textOf("PI_CUR/lb_title"), "High Tide");
  tap("PI_CUR/list_number/btn_3");
  tap("PI_CUR/list_number/btn_1");  // the third is locked
  EXPECT_EQ(textOf("PI_CUR/lb_title"), "A Pier for Sale");

  tap("PI_CUR/btn_replay");
  waitFor("Good morning, Captain!");
  skipScript();
  waitFor("Twice around");
  skipScript();
  pass(1);
  EXPECT_EQ(scene(), SCENE_STORYMODE_SUB);
  EXPECT_TRUE(servers().heard<P_CG_STORYMODE_MATCH>().empty());

  tap("PI_CUR/list_number/btn_2");
  tap("PI_CUR/btn_start");
  skipScript();
  reachMatch();
  match()->GiveUp(player().id);
  waitFor("Tap to go on", 60);
  pass(1);
  picture("lost");
  tap("touch");
  waitUntil([&] { return scene() == SCENE_STORYMODE_SUB; }, 30);
  pass(1);
  EXPECT_EQ(textOf("PI_CUR/lb_title"), "High Tide");
  EXPECT_TRUE(canTap("PI_CUR/btn_start"));
}

TEST_F(Story, TheMainStoryStandsBesideTheOthers) {
  startWith({});
  open(PopupType::SINGLE_MODE_SELECT);
  tap("event_story/btn");
  pass(1);
  picture("side_stories_tab");
  tap("tab_main");
  waitUntil([this] { return scene() == SCENE_STORYMODE; });
  pass(1);
  picture("main_story_tab");
  EXPECT_TRUE(shows("Chapter 1 of 3"));
  tap("tab_side");
  waitUntil([this] { return scene() == SCENE_STORYMODE_SUB; });
}

TEST_F(Story, ARefusedMatchLeavesNobodyShutIn) {
  startWith({});
  go(SCENE_STORYMODE);
  servers().refuse<P_CG_STORYMODE_MATCH>(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
  tap("PI_CUR/btn_start");
  skipScript();
  pass(2);
  picture("refused");
  EXPECT_EQ(StorymodeManager::Instance().stage(), nullptr);
  EXPECT_EQ(PopupManager::GetPopupRoot(PopupType::STORY_SCRIPT), nullptr);
  EXPECT_TRUE(canTap("PI_CUR/btn_start"));
  servers().restore();

  servers().replace([](servers::Player& player, const P_CG_STORYMODE_MATCH&) {
    P_GC_MATCHING_NOTICE notice;
    notice.cause = Define::MatchingNoticeCause::MNC_START_FAILED;
    player.send(notice);
  });
  tap("PI_CUR/btn_start");
  skipScript();
  pass(2);
  picture("not_formed");
  EXPECT_EQ(StorymodeManager::Instance().stage(), nullptr);
  tap("btn_ok");
  pass(1);
  servers().restore();
  tap("PI_CUR/btn_start");
  skipScript();
  reachMatch();
}

TEST_F(Story, ALostConnectionIsToldOverAScript) {
  startWith({});
  go(SCENE_STORYMODE);
  tap("PI_CUR/btn_start");
  waitFor("What a sunny park");
  servers().cut();
  servers().setAccepting(servers::Service::game, false);
  waitUntil([&] { return canTap("btn_ok"); });
  picture("cut_off");
}

TEST_F(Story, EveryScriptCanBeReadToItsEnd) {
  start();
  for (const STORY_SCRIPT_FILE& script : tables()._storyScriptList) {
    open({.popupType = PopupType::STORY_SCRIPT, .arg = StoryScriptArg{script.name.str(), true}});
    waitUntil([&] { return canTap("btn_next"); });
    pass(2);
    picture(script.name.view());
    for (int taps = 0; taps < 30 && canTap("btn_next"); ++taps) tap("btn_next");
    EXPECT_EQ(popups(), 0) << script.name.view();
  }
}

TEST_F(Story, AScriptWithoutAWordLeadsOn) {
  allowFlaw("silence");
  allowError("silence");
  startWith({});
  const_cast<STORY_SCRIPT_FILE&>(*tables()._storyScriptList.begin()).name = "silence";
  const_cast<STORYMODE_PHASE_INFO&>(tables()._storymodePhaseMap.find("1_1").front()).arg = "silence";
  go(SCENE_STORYMODE);
  tap("PI_CUR/btn_start");
  reachMatch();
  EXPECT_NE(StorymodeManager::Instance().stage(), nullptr);
}

TEST_F(Story, AResumedMatchStillLeadsOut) {
  startWith({});
  go(SCENE_STORYMODE);
  tap("PI_CUR/btn_start");
  skipScript();
  reachMatch();
  restart();
  waitUntil([&] { return scene() == SCENE_GAME; }, 60);
  pass(20);
  picture("resumed");
  EXPECT_TRUE(sees("btn_story_mode_quest"));
  rivalGivesUp();
  waitFor("Tap to go on", 60);
  pass(1.5);
  picture("resumed_and_won");
  tap("touch");
  skipScript();
  waitUntil([&] { return scene() == SCENE_STORYMODE; }, 60);
  pass(5);
  picture("led_out");
  EXPECT_TRUE(StorymodeManager::IsCompleted(1, 1));
  EXPECT_FALSE(Saved<int32_t>("STORY_MATCH_SUB_PHASE").exists()) << "it would be taken for the next one";
}

TEST_F(Story, AResumedMatchOfASideStoryLeadsBackThere) {
  startWith({});
  storymodeInfo().selectedMainPhase = 2;
  go(SCENE_STORYMODE_SUB);
  tap("PI_CUR/btn_start");
  skipScript();
  reachMatch();
  restart();
  waitUntil([&] { return scene() == SCENE_GAME; }, 60);
  pass(20);
  match()->GiveUp(player().id);
  waitFor("Tap to go on", 60);
  pass(1);
  picture("resumed_and_lost");
  tap("touch");
  waitUntil([&] { return scene() == SCENE_STORYMODE_SUB; }, 30);
}

struct StoryBeginner : Story {
  StoryBeginner() { account = servers::AccountKind::newPlayer; }
};

TEST_F(StoryBeginner, SomeStagesWaitForALevel) {
  startWith({{1, 2, 1}, {2, 2, 2}});
  storymodeInfo().selectedMainPhase = 2;
  go(SCENE_STORYMODE_SUB);
  pass(1);
  picture("level_limit");
  EXPECT_TRUE(shows("From level 3"));
  tap("PI_CUR/btn_start");
  waitFor("from level 3");
  EXPECT_EQ(StorymodeManager::Instance().stage(), nullptr);
}

struct KoreanStory : Story {
  KoreanStory() { language = "kr"; }
};

TEST_F(KoreanStory, IsToldInKorean) {
  startWith({});
  go(SCENE_STORYMODE);
  pass(1);
  picture("korean_stages");
  tap("PI_CUR/btn_start");
  waitFor("날씨 좋다!");
  pass(3);
  picture("korean_talk");
}

TEST_F(Story, AStageThatIsTakenAwayWhileItIsToldIsForgotten) {
  startWith({});
  go(SCENE_STORYMODE);
  tap("PI_CUR/btn_start");
  waitFor("What a sunny park");
  PopupManager::CloseAllPopup();
  pass(0.5);
  EXPECT_EQ(StorymodeManager::Instance().stage(), nullptr);
}

TEST_F(Story, WithAGapInTheDeckLeadsBackToTheLobby) {
  startWith({});
  go(SCENE_STORYMODE);
  pass(1);
  global().ownRecords().EquipInfo.skillList.skillList[3] = {};
  back();
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

}  // namespace
