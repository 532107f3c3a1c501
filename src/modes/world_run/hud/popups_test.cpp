// The world run's popups outside of the run.
#include "app/game_global.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "data/records/define_types.h"
#include "items/icons/item_parts.h"
#include "modes/world_run/hud/run_toast.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "servers/servers.h"
#include "servers/world_run.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/make.h"

namespace {

struct WorldRunPopups : Playing {
  // Sets the schedule so that now falls into the middle of the wanted phase. State value 0 puts
  // the run from now - 500 to now + 500. Value 2 moves all back by 2000: the pause ends at now -
  // 500 and the reward phase lasts from now - 499 to now + 500.
  static void enterPhase(WorldRunManager::EState state) {
    const int64_t now = ::now();
    WORLD_RUN_SCHEDULE& times = schedules().worldRunSchedule;
    times.season = 3;
    times.isStop = false;
    const int64_t past = static_cast<int64_t>(state) * 1000;
    times.runStartTime = now - 500 - past;
    times.runEndTime = now + 500 - past;
    // One past the end, so that no moment belongs to two phases.
    times.coolStartTime = times.runEndTime + 1;
    times.coolEndTime = times.runEndTime + 1000;
    times.rewardStartTime = times.coolEndTime + 1;
    times.rewardEndTime = times.coolEndTime + 1000;
  }
  // Fills a ranking in which scores fall with the place: 39 for the first, 38 for the second. An
  // ownPlace outside 1 to people leaves the player out of it.
  void rank(int people, int ownPlace) {
    SeasonRankInfo ranking;
    for (int i = 1; i <= people; ++i) {
      UserInfo user;
      user._userkey64 = i == ownPlace ? global().account_Seq : 90'000 + i;
      user.nickname = "Runner " + std::to_string(i);
      user.guildname = i % 2 ? "Clouds" : "";
      user.score = 40 - i;
      ranking.lstUserInfo.push_back(user);
    }
    worldRun().userWorldRunRankInfo.Initialize(ranking);
    // An answer arriving during the test would replace the ranking set just above.
    servers().delay("/friend/GetWorldRunRankList", servers::Servers::forever);  // which has another one
  }
};

TEST_F(WorldRunPopups, ANewcomerLearnsWhatItIsAbout) {
  enterPhase(WorldRunManager::EState::Game);
  // The stage is the floor being played, so 1 means that none is cleared yet.
  worldRun().userWorldRunInfo.stage = 1;
  worldRun().userWorldRunInfo.powerCount = 3;
  open(PopupType::LOBBY_POPUP_RUN);
  picture("entry_new");
  EXPECT_TRUE(sees("guide") && sees("btn_start"));
  EXPECT_FALSE(sees("LOBBY_POPUP_RUN/ranking"));
  tap("btn_guide");
  picture("guide");
}

TEST_F(WorldRunPopups, TheSeasonsRankAndRewardsAreShown) {
  enterPhase(WorldRunManager::EState::Game);
  // Playing floor 7 means six are cleared, which is why "Floor 6" is expected below.
  worldRun().userWorldRunInfo.stage = 7;
  worldRun().userWorldRunInfo.powerCount = 0;
  rank(30, 5);
  open(PopupType::LOBBY_POPUP_RUN);
  picture("entry");
  EXPECT_EQ(textOf("LOBBY_POPUP_RUN_RANK_MY/league_bset/lb_score"), "Floor 6");
  EXPECT_EQ(textOf("LOBBY_POPUP_RUN_RANK_MY/grade_best/lb_rank"), "5");
  EXPECT_EQ(textOf("stage_info/reward/lb_num"), "x2,000");
  EXPECT_EQ(textOf("reward_info/reward/lb_num"), "x20,000");
  // Starts from the mark and reads the title beside it. It searches anew at each call, since the
  // other tab fills the list with other rows.
  const auto markedRow = [this] { return textOf(the("reward/my").parent()->find("lb_title")); };
  tap("btn_reward_view");
  picture("reward_ranks");
  // Rank 5 lies in the band from 4 to 10.
  EXPECT_EQ(markedRow(), "4 - 10");
  tap("tab_stage");
  picture("reward_floors");
  EXPECT_EQ(markedRow(), "From floor 5");
}

TEST_F(WorldRunPopups, ARankingOfTheSameLengthTakesTheOldOnesPlace) {
  enterPhase(WorldRunManager::EState::Game);
  worldRun().userWorldRunInfo.stage = 7;
  rank(30, 5);
  open(PopupType::LOBBY_POPUP_RUN);
  // A copy with one name changed: still 30 people, so a popup that compared just the number of
  // entries would miss the change.
  SeasonRankInfo later = worldRun().userWorldRunRankInfo.info;
  later.lstUserInfo.front().nickname = "Newcomer";
  worldRun().userWorldRunRankInfo.Initialize(later);
  // The popup is already open and needs some frames to take the new list in.
  pass(0.5);
  EXPECT_TRUE(shows("Newcomer"));
}

TEST_F(WorldRunPopups, ANewSeasonBeginsOnTheFirstFloor) {
  worldRun().userWorldRunInfo.stage = 7;
  worldRun().userWorldRunInfo.rewarded = true;
  auto& season = servers().state<servers::WorldRunSeason>();
  // The season moves on at the server alone. The client's floor 7 and its paid mark stay as set
  // above until the changes of scene have renewed them.
  ++season.times.season;
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  pass(1);
  open(PopupType::LOBBY_POPUP_RUN);
  EXPECT_TRUE(sees("guide")) << "as for who has cleared nothing";
  EXPECT_FALSE(worldRun().userWorldRunInfo.rewarded);
}

TEST_F(WorldRunPopups, ASeasonPaysAlsoWhoComesInItsLastSeconds) {
  player().state<servers::WorldRun>().beginStage(7);
  WORLD_RUN_SCHEDULE& season = servers().state<servers::WorldRunSeason>().times;
  // Everything before the reward phase ended an hour ago, and that phase has 15 seconds left. The
  // ten seconds passed after the restart still fit into it.
  season.runEndTime = season.coolStartTime = season.coolEndTime = season.rewardStartTime = now() - 3600;
  season.rewardEndTime = now() + 15;
  restart();
  pass(10);
  EXPECT_TRUE(player().state<servers::WorldRun>().info.rewarded);
}

TEST_F(WorldRunPopups, AToastsFrameFitsItsText) {
  // The toast is placed beside the menu button, without a run or its controller.
  auto& toast =
      items::placed<UIRunToast>(widget::addChild(*the("btn_menu").parent()), "Prefab/Run/UI/RUN_TOAST");
  toast.start(toast.Show("s2748", "", 2));
  pass(1);
  EXPECT_TRUE(shows("Mission complete!"));
  // The frame has to enclose the text, yet stay below 700, so a frame that is merely very wide
  // fails too.
  const int frame = toast.object().find("bg")->get<widget::Widget>()->width();
  EXPECT_GT(frame, toast.object().find("Table/desclabel")->get<widget::Widget>()->width());
  EXPECT_LT(frame, 700);
}

TEST_F(WorldRunPopups, TheResultTellsWhatTheSeasonHasPaid) {
  // The message carries the floor being played, so stage 8 has to be told as "Floor 7".
  P_GC_WORLD_RUN_REWARD paid;
  paid.rank = 2;
  paid.info.stage = 8;
  PopupManager::ShowPopupEx({.popupType = PopupType::RUN_POPUP_REWARD_RESULT, .arg = paid});
  pass(1);
  picture("result");
  EXPECT_TRUE(shows("Floor 7"));
  EXPECT_EQ(textOf("rankRewardGrid/lb_num"), "x40,000");
  EXPECT_EQ(textOf("stageRewardGrid/lb_num"), "x2,000");
}

TEST_F(WorldRunPopups, AdvertsForPowerTakeTurnsWithPauses) {
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  open(PopupType::RUN_POPUP_AD);
  picture("advert");
  tap("btn_ad_Plus");
  tap("Watch");
  // Zero popups means that the advert has ended and that the popup which offered it has closed
  // itself as well.
  waitUntil([&] { return popups() == 0; });
  open(PopupType::RUN_POPUP_AD);
  pass(1);
  picture("advert_pause");
  // One view is counted and the pause has begun. The 70 seconds that follow must outlast it.
  EXPECT_TRUE(sees("btn_ad_lock") && shows("1 / 3"));
  pass(70);
  picture("advert_again");
  EXPECT_FALSE(sees("btn_ad_lock"));
}

TEST_F(WorldRunPopups, AToastNamesTheGift) {
  PopupManager::ShowPopupEx({.popupType = PopupType::INGAME_POPUP_EVENT_TOAST,
                             .arg = REWARD_ITEM_INFO{Define::ITEM_TYPE::ITEM_TYPE_GOLD, 0, 100, {}, {}},
                             .isLock = false});
  pass(1);
  picture("toast");
  EXPECT_TRUE(shows("Gold"));
  // Three seconds have gone by in all: two for the toast to stand, and the rest for its closing
  // motion.
  pass(2);
  EXPECT_FALSE(shows("Gold"));
}

}  // namespace
