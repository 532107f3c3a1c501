#include "app/event_states.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "app/web_data_manager.h"
#include "commerce/shared/chance_games.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "missions/guide/connect_reward.h"
#include "missions/guide/entries.h"
#include "net/messages/attendance.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/mini_games.h"
#include "rules/alert_marks.h"
#include "servers/malls.h"
#include "servers/missions.h"
#include "servers/servers.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"
#include "ui/texture_manager.h"
#include "widgets/progress_bar.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;
using servers::Player;

struct EventGuide : Playing {
  void openAt(int32_t kind) { open({.popupType = PopupType::USER_GUIDE_POPUP, .arg = kind}), pass(1); }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
};

TEST_F(EventGuide, IsReachedFromTheLobbyAndShowsWhatRuns) {
  EXPECT_TRUE(isMarked(Mark::event));
  tap("btn_today_guide"), pass(1), picture("event_guide");
  EXPECT_TRUE(shows("Rock, Paper, Scissors"));
  for (const char* title : {"Stay and Win", "New Dice", "In the Shop"})
    scrollTo("left/ScrollView", title), tap(title), pass(1), picture(title);
  tap("btn_link"), pass(1);
  EXPECT_EQ(scene(), SCENE_SHOP);
}

TEST_F(EventGuide, TheLobbysMarkFollowsEachKindsOwnRule) {
  const int64_t now = ::now(), day = TimeManager::DAY_SEC;
  USER_LUCKY_DRAW_INFO& draws = eventStates().UserLuckyDrawInfo;
  const auto drawsEndIn = [&](int64_t seconds) {
    global().LuckyDrawSchedule._startTime = now - day;
    global().LuckyDrawSchedule._endTime = now + seconds;
    draws._remainCount = 0, draws._dailyReward = false;
  };
  using Entry = USER_GUIDE_POPUP;
  const struct {
    const char* what;
    std::function<void(Entry&)> change;
    bool isMarked;
  } cases[] = {
      {"a banner that was never opened", [](Entry&) {}, true},
      {"opened", [](Entry& one) { guide::markSeen(one); }, false},
      {"its last second", [=](Entry& one) { one.endDate = now; }, true},
      {"over", [=](Entry& one) { one.endDate = now - 1; }, false},
      {"ahead", [=](Entry& one) { one.startDate = now + 5; }, false},
      {"for other countries", [](Entry& one) { one.MCC = "998;999"; }, false},
      {"for all countries", [](Entry& one) { one.MCC = "998;-1"; }, true},
      {"for higher levels", [](Entry& one) { one.minLevel = 90; }, false},
      {"switched off", [](Entry& one) { one.isUse = false; }, false},
      {"a draw with a day left", [&](Entry& one) { one.naviType = Kind::LUCKY_DRAW, drawsEndIn(2 * day); },
       false},
      {"on its last day, with its daily present",
       [&](Entry& one) { one.naviType = Kind::LUCKY_DRAW, drawsEndIn(day / 2); }, true},
      {"challenges left",
       [](Entry& one) { one.naviType = Kind::ROCK_PAPER_SCISSORS, userRPSInfo().runCount = -1; }, true},
      {"none left", [](Entry& one) { one.naviType = Kind::ROCK_PAPER_SCISSORS, userRPSInfo().runCount = 99; },
       false}};
  int64_t id = 900;
  for (const auto& one : cases) {
    Entry entry;
    entry.id = ++id, entry.maxLevel = entry.vip_maxLevel = 99, entry.startDate = entry.endDate = -1;
    entry.isUse = true, entry.userType = Define::USER_STAMP_TYPE::ALL, entry.MCC = "-1";
    one.change(entry);
    WebDataManager::instance()._lstUserGuidePopup = {entry};
    EXPECT_EQ(guide::isUserGuidePopupNew(), one.isMarked) << one.what;
  }
}

TEST_F(EventGuide, AsksBeforeItOpensAPageOfTheWeb) {
  auto& told = WebDataManager::instance()._lstUserGuidePopup;
  USER_GUIDE_POPUP page = told.front();
  page.id = 99, page.naviType = Kind::URL_DIRECT_LINK, page.enURL = "http://127.0.0.1/news";
  told.push_back(page);
  openAt(Kind::URL_DIRECT_LINK);
  const size_t left =
      servers().heard<P_CG_DELAYED_PINGPONG>().size();  // told whenever the game is left for a while
  tap("btn_ok"), pass(0.5);
  EXPECT_EQ(servers().heard<P_CG_DELAYED_PINGPONG>().size(), left + 1);
}

TEST_F(EventGuide, ABannerThatComesLateDoesNotCoverWhatWasChosenSince) {
  TextureManager::s3Address() = servers().address() + "/images/";
  const std::string path = "/images/" + std::string(TextureManager::GetServerString()) + "/en/shop.png";
  servers().replace(path, [](const servers::WebRequest&) {
    const auto png = engine::Picture{79, 42, std::vector<uint32_t>(79 * 42, 0xFF80C040)}.encodePng();
    return servers::WebReply{.body = {png.begin(), png.end()}};
  });
  servers().delay(path, 1);
  WebDataManager& web = WebDataManager::instance();
  web._lstMiscDisplayImageInfo = {
      {.infoType = WebDataManager::ImageType::UserGuidePopup, .productId = 7, .bannerImage = "shop.png"}};
  web._lstUserGuidePopup.back().bannerID = 7;
  open(PopupType::USER_GUIDE_POPUP), scrollTo("left/ScrollView", "In the Shop"), tap("In the Shop");
  EXPECT_TRUE(sees("right/loading"));
  tap("Dice Missions"), pass(2), picture("late_banner");
  EXPECT_FALSE(sees("right/loading") || sees("selecte_item/img"));
  tap("In the Shop"), pass(0.5), picture("banner");
  EXPECT_TRUE(sees("selecte_item/img"));
}

TEST_F(EventGuide, NewsOfGamesThatAreNotListedLeaveThePageAlone) {
  std::erase_if(WebDataManager::instance()._lstUserGuidePopup, [](const USER_GUIDE_POPUP& entry) {
    return entry.naviType == Kind::GP_GACHA || entry.naviType == Kind::LUCKY_DRAW;
  });
  open(PopupType::USER_GUIDE_POPUP), scrollTo("left/ScrollView", "Stay and Win"), tap("Stay and Win"),
      pass(0.5);
  player().send(P_GC_REFRESH_GP_GACHA_INFO()), player().send(P_GC_REFRESH_LUCKY_DRAW_INFO()), pass(0.5);
  EXPECT_TRUE(sees("step_01"));
}

TEST_F(EventGuide, AKindThatIsNotListedLeavesTheChoiceToThePlayer) {
  open({.popupType = PopupType::USER_GUIDE_POPUP, .arg = int32_t(Kind::TIME_REWARD)}), picture("unlisted");
  EXPECT_FALSE(sees("selecte_item/btn_link") || sees("bg_select"));
  tap("Rock, Paper, Scissors"), pass(0.5);
  EXPECT_TRUE(sees("btn_Chanllenge"));
}

struct KoreanGuide : EventGuide {
  KoreanGuide() { language = "kr"; }
};

TEST_F(KoreanGuide, EveryPageFits) {
  for (const int32_t kind : {Kind::ROCK_PAPER_SCISSORS, Kind::STEPPING_STONE, Kind::CONNECT_REWARD,
                             Kind::TENTEN, Kind::MISSION_REWARD, Kind::ITEM_MISSION_REWARD})
    openAt(kind), picture("kr_" + std::to_string(kind)), back(), pass(0.5);
  open(PopupType::DROP_REWARD), pass(1), picture("kr_drops"), back(), pass(0.5);
  tap("guide_mission/btn_link"), pass(1), picture("kr_week"), tap("PI_ITEM"), pass(0.7),
      picture("kr_week_reward");
}

TEST_F(EventGuide, ALostConnectionInAJumpLeavesNothingLocked) {
  openAt(Kind::STEPPING_STONE);
  servers().delay<P_CG_STEPPING_STONE_RUN>(servers::Servers::forever);
  tap("1/eff_Glass_Block"), pass(0.5);
  servers().restore(), servers().cut();
  pass(8), picture("stones_cut");
}

// --- rock, paper, scissors

struct Hands : EventGuide {
  // The house shows `hand`, and the player has won `streak` times in a row.
  void fix(int32_t hand, int32_t streak, int32_t bonus = 0) {
    servers().replace([=](Player& player, const P_CG_PLAY_RPS& request) {
      P_GC_PLAY_RPS reply;
      reply._selectValue = request.selectValue, reply._rpsValue = hand;
      reply._runCount = 1, reply._winStreak = streak;
      player.send(reply);
      if (bonus == 0) return;
      P_GC_REWARD_RPS_STREAK won;
      won._winStreakRewardId = bonus;
      player.send(won);
    });
  }
  void play(const char* hand) {
    tap("btn_Chanllenge"), pass(0.5);
    tap(hand);
  }
};

TEST_F(Hands, EachPairHasItsResult) {
  const struct {
    const char* own;
    int32_t house;
    const char* title;
  } cases[] = {{"btn_rock", 1, "The house wins"},
               {"btn_scissors", 0, "The house wins"},
               {"btn_rock", 2, "You win!"},
               {"btn_paper", 0, "You win!"},
               {"btn_paper", 1, "A draw!"}};
  openAt(Kind::ROCK_PAPER_SCISSORS), picture("rps");
  for (const auto& one : cases) {
    fix(one.house, 0);
    userRPSInfo().runCount = 0;
    play(one.own), waitFor(one.title), pass(0.3);
    tap("btn_ok"), pass(0.5);
  }
}

TEST_F(Hands, AStreakPaysOnceItsPlayWasSeen) {
  openAt(Kind::ROCK_PAPER_SCISSORS);
  fix(2, 3, 1);
  tap("btn_Chanllenge"), pass(0.5), picture("rps_pick");
  tap("btn_rock"), pass(0.4), picture("rps_shake"), pass(0.9), picture("rps_reveal");
  waitFor("You win!"), pass(0.4), picture("rps_won");
  EXPECT_FALSE(shows("3 wins in a row!"));
  tap("btn_ok"), waitFor("3 wins in a row!"), pass(0.3), picture("rps_streak");
  tap("btn_ok"), pass(1), picture("rps_after");
}

TEST_F(Hands, ARefusalLeavesThePageUsable) {
  openAt(Kind::ROCK_PAPER_SCISSORS);
  servers().refuse<P_CG_PLAY_RPS>(PACKET_ERROR_CODE::ERROR_USER_RPS);
  play("btn_rock"), pass(2);
  servers().restore();
  play("btn_paper"), pass(3), tap("btn_ok");
  EXPECT_EQ(servers().heard<P_CG_PLAY_RPS>().size(), 2u);
}

// --- stepping stones

TEST_F(EventGuide, WhoRemembersTheBrokenStonesGetsAcross) {
  const size_t before = mails();
  openAt(Kind::STEPPING_STONE), picture("stones");
  const USER_STEPPING_STONE_INFO& state = global().UserSteppingStoneInfo;
  bool seenFall = false, seenStand = false;
  for (int jumps = 0; state._curStep != 13 && jumps < 60; ++jumps) {
    const int32_t left = (state._curStep + 1) / 2 * 2 + 1;
    const int32_t stone = state._steps[left] >= 1 ? left : left + 1;
    tap(std::to_string(stone) + "/eff_Glass_Block"), pass(0.3);
    if (jumps == 0) picture("stones_jump");
    pass(0.6);
    if (!std::exchange(state._steps[stone] < 1 ? seenFall : seenStand, true))
      pass(0.2), picture(state._steps[stone] < 1 ? "stones_fall" : "stones_hold");
    if (state._curStep != 13) pass(state._steps[stone] < 1 ? 2.5 : 1.2);
  }
  ASSERT_EQ(state._curStep, 13);
  pass(0.6), picture("stones_goal");
  waitUntil([this] { return popups() == 2; }), pass(0.5), picture("stones_prize");
  tap("btn_ok"), pass(3), picture("stones_done");
  EXPECT_EQ(mails(), before + 1);
}

TEST_F(EventGuide, TheLastJumpPaysEvenIfTheBoardBeginsAnewMeanwhile) {
  servers().replace([](Player& player, const P_CG_STEPPING_STONE_RUN&) {
    P_GC_STEPPING_STONE_RUN reply;
    reply._info = global().UserSteppingStoneInfo;
    reply._info._curStep = reply._info._lastStep = 13;
    player.send(reply);
    P_GC_REFRESH_STEPPING_STONE_INFO reset;
    reset._info = global().UserSteppingStoneInfo;
    reset._info._curStep = reset._info._lastStep = 0;
    player.send(reset);
  });
  openAt(Kind::STEPPING_STONE);
  tap("1/eff_Glass_Block"), waitFor("You did it!"), pass(0.5), tap("btn_ok"), pass(3);
  EXPECT_FALSE(sees("ico_stamp"));
  EXPECT_TRUE(sees("1/eff_Glass_Block/FX_selection_frame"));
}

TEST_F(EventGuide, AStoneThatTheServerRefusesLocksNothing) {
  openAt(Kind::STEPPING_STONE);
  servers().refuse<P_CG_STEPPING_STONE_RUN>(PACKET_ERROR_CODE::ERROR_USER_STEPPING_STONE);
  tap("1/eff_Glass_Block"), pass(2);
  servers().restore();
  tap("2/eff_Glass_Block"), pass(4);
  EXPECT_EQ(servers().heard<P_CG_STEPPING_STONE_RUN>().size(), 2u);
}

// --- staying connected

TEST_F(EventGuide, StayingConnectedPaysStepByStep) {
  const size_t before = mails();
  openAt(Kind::CONNECT_REWARD), picture("connect");
  EXPECT_EQ(connectReward().reached(), 2);
  tap("check"), pass(3), picture("connect_taken");
  EXPECT_EQ(mails(), before + 2);
  EXPECT_FALSE(sees("check"));
  pass(900);
  EXPECT_TRUE(sees("check"));
}

TEST_F(EventGuide, TheDaysEndClosesItWhateverIsAhead) {
  servers().replace([](Player& player, const P_CG_USER_CONNECT_KEEP_REWARD_INFO&) {
    P_GC_USER_CONNECT_KEEP_REWARD_INFO reply;
    reply.info.accumulateSecond = 60, reply.info.nextResetTime = player.servers.clock.now() + 20;
    player.send(reply);
  });
  openAt(Kind::CONNECT_REWARD), picture("connect_day_ends");
  EXPECT_TRUE(shows("New rewards in")) << "the next step would come too late";
  waitFor(text::of("time_reward_check_end"), 30), pass(1);
  EXPECT_EQ(popups(), 0);
}

TEST_F(EventGuide, ARefusedRewardCanBeTakenLater) {
  const size_t before = mails();
  openAt(Kind::CONNECT_REWARD);
  servers().refuse<P_CG_USER_CONNECT_KEEP_REWARD>(PACKET_ERROR_CODE::ERROR_USER_CONNECT_KEEP_REWARD);
  tap("check"), pass(2), picture("connect_refused");
  servers().restore();
  tap("check"), pass(3);
  EXPECT_EQ(mails(), before + 2);
}

// --- ten wins

TEST_F(EventGuide, TenWinsAreStampedStepByStep) {
  global().gameRecordInfo.continuous_master_win = 6;
  global().gameRecordInfo.lastWin = 1;
  schedules().customEventInfo.value = {1, 1, 1, 1, 1, 1};
  lobbyState().tentenRewardReceived = true;
  openAt(Kind::TENTEN), picture("tenten");
  EXPECT_EQ(textOf("info/num"), "4");
  EXPECT_TRUE(sees("06/eff_tenten_get"));
  EXPECT_FALSE(sees("04/eff_tenten_get"));
  EXPECT_FALSE(sees("08/stamp"));
  back();
  schedules().customEventInfo.success = true;
  openAt(Kind::TENTEN), picture("tenten_won");
}

// --- missions

struct GuideMissions : EventGuide {
  void complete() {
    for (const int32_t done :
         {Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD, Define::MISSION_LOG_TYPE::MLT_SHOW_MAILBOX,
          Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_PRACTICE})
      servers::countMission(player(), done);
    pass(0.5);
  }
};

TEST_F(GuideMissions, AllOfThemTogetherPayOnceMore) {
  openAt(Kind::MISSION_REWARD), picture("guide_missions");
  EXPECT_EQ(textOf("graph/num"), "0%");
  const size_t before = mails();
  tap("btn_on/background"), pass(1.5), picture("guide_missions_one");
  EXPECT_EQ(textOf("graph/num"), "25%");
  EXPECT_FALSE(sees("CheckPanel"));
  complete(), back(), openAt(Kind::MISSION_REWARD);
  for (int left = 3; left > 0; --left) tap("btn_on/background"), pass(1.5);
  EXPECT_EQ(mails(), before + 4);
  picture("guide_missions_last");
  tap("CheckButton"), pass(1.5), picture("guide_missions_done");
  EXPECT_EQ(mails(), before + 5);
  EXPECT_FALSE(sees("CheckPanel"));
}

// An item's missions lead to it, and go on once the player has it.
TEST_F(GuideMissions, AnItemOpensItsOwn) {
  openAt(Kind::ITEM_MISSION_REWARD), picture("item_missions");
  EXPECT_FALSE(sees("graph/num"));
  tap("get_btn"), pass(2), picture("item_missions_place");
  EXPECT_EQ(scene(), SCENE_DICE);
  back(), go(SCENE_LOBBY);
  servers::countMission(player(), Define::MISSION_LOG_TYPE::MLT_GACHAMALL_DICE_ID_RUN), pass(0.5);
  openAt(Kind::ITEM_MISSION_REWARD), picture("item_missions_open");
  EXPECT_FALSE(sees("get_btn"));
  tap("btn_on/background"), pass(1.5), picture("item_missions_one");
  EXPECT_EQ(textOf("graph/num"), "33%");
}

TEST_F(GuideMissions, WithoutAnEndTheyStayAndShowNoClock) {
  for (USER_GUIDE_POPUP& entry : WebDataManager::instance()._lstUserGuidePopup) entry.endDate = -1;
  servers::countMission(player(), Define::MISSION_LOG_TYPE::MLT_GACHAMALL_DICE_ID_RUN), pass(0.5);
  openAt(Kind::ITEM_MISSION_REWARD), picture("item_missions_endless");
  EXPECT_TRUE(sees("btn_on/background"));
  EXPECT_FALSE(sees("label_title/clock"));
}

TEST_F(GuideMissions, TheWeekIsOverWithItsLastMission) {
  tap("guide_mission/btn_link"), pass(1);
  for (int mission = 1; mission <= 3; ++mission) {
    for (const int32_t done : {Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD,
                               Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN})
      servers::countMission(player(), done, 3);
    pass(0.5), tap("btn_all/btn_reward"), pass(0.7), tap("btn_ok"), pass(1);
    if (mission == 3) picture("week_last");
    tap("btn_ok"), pass(1);
  }
  EXPECT_EQ(popups(), 0);
  picture("week_over");
}

TEST_F(GuideMissions, TheWeeksMissionIsClaimedAndTheNextOneComes) {
  const size_t before = mails();
  tap("guide_mission/btn_link"), pass(1), picture("week_mission");
  EXPECT_TRUE(shows("Mission 1"));
  tap("PI_ITEM"), pass(0.7), picture("week_preview"), back();
  complete(), picture("week_complete");
  tap("btn_all/btn_reward"), pass(0.7), picture("week_reward");
  tap("btn_ok"), pass(1), picture("week_paid");
  tap("btn_ok"), pass(0.7), picture("week_next");
  EXPECT_TRUE(shows("Mission 2"));
  EXPECT_EQ(mails(), before + 1);
}

TEST_F(GuideMissions, AnAdvertBringsAnotherMissionOfTheWeekOrPaysMore) {
  AdsManager::Initialize();
  waitUntil([] { return AdsManager::CanAds(ADVERTISING_TYPE::AD_MISSION_WEEK_CHANGE); });
  const size_t before = mails();
  tap("guide_mission/btn_link"), pass(0.7), picture("week_exchange");
  tap("btn_change_ad"), waitFor("not a real advert"), tap("btn_ok"), waitFor("Here is another mission");
  EXPECT_TRUE(shows("Win 2 ranked matches"));
  pass(1), picture("week_exchanged");
  servers::countMission(player(), Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN, 2), pass(0.5);
  tap("btn_all/btn_reward"), tap("btn_ad_Plus"), waitFor("not a real advert"), tap("btn_ok"), pass(1);
  picture("week_paid_more");
  EXPECT_EQ(mails(), before + 2);
}

// --- drops

TEST_F(EventGuide, DropsFillTheRoundAndBeginItAnew) {
  global().privilegeInfo.dropreward_accrue_value = 23;
  global().privilegeInfo.dropreward_repeat_value = 3;
  lobbyState().gainDropRewardCount = 6;
  open(PopupType::DROP_REWARD), pass(0.6), picture("drops");
  EXPECT_TRUE(shows("Glass x1")) << "what was reached, before what comes next";
  pass(8), picture("drops_round");
  EXPECT_TRUE(shows("[ffd75f]3[-]") || shows("3/5"));
  tap("btn_on"), pass(1), picture("drops_all"), back();
  tap("x_button"), pass(1);
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(lobbyState().gainDropRewardCount, 0);
}

}  // namespace
