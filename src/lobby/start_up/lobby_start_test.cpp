#include <gmock/gmock.h>

#include "app/content_records.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "app/tessly_notice.h"
#include "core/bundles.h"
#include "core/time_manager.h"
#include "data/tables/table.h"
#include "items/owned/mailbox.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/test_visits.h"
#include "match/core/ingame_main.h"
#include "net/messages/friends.h"
#include "net/messages/hardcore.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/mail.h"
#include "net/messages/match_turn.h"
#include "net/messages/mini_games.h"
#include "net/messages/missions.h"
#include "net/messages/rankings.h"
#include "net/messages/world_run.h"
#include "platform/sdk/json.h"
#include "servers/match/hosted_match.h"
#include "servers/national_war.h"
#include "testing/hold_ups.h"
#include "testing/whole_start.h"
#include "text/text_of.h"
#include "ui/chat_window.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using servers::Player;
using servers::Servers;

struct LobbyStart : LobbyVisits {
  void endSeason() {
    servers().replace([](Player& player, const P_CG_REFRESH_LADDER_RANK_SCHEDULE&) {
      P_GC_REFRESH_LADDER_RANK_SCHEDULE reply;
      auto& round = reply.geniusSchedule[0];
      round.season = 5;
      round.round = 2;
      round.endTime = player.servers.clock.now() + 3600;
      player.send(reply);
    });
    servers().replace([](Player& player, const P_CG_HARDCORE_REWARD&) {
      P_GC_HARDCORE_REWARD reply;
      reply.rank = 7;
      player.send(reply);
    });
  }
};

TEST_F(LobbyStart, AsksAtEachVisitButSomeThingsOnce) {
  start();
  waitForStart();
  pass(1);
  EXPECT_EQ(popups(), 0);
  EXPECT_FALSE(global().IsLockPacket());
  EXPECT_NE(schedules().GetCurrentGeniusScheduleInfo(), nullptr);
  visitAgain();
  EXPECT_EQ(asked<P_CG_LOCALLOGIN>(), 2u);
  EXPECT_EQ(asked<P_CG_REFRESH_LADDER_RANK_SCHEDULE>(), 2u);
  EXPECT_EQ(asked<P_CG_MINIGAME_RANKING_EXISTS_REWARD>(), 1u);
  EXPECT_EQ(asked<P_CG_DAY_BUFF_EVENT>(), 1u);
}

TEST_F(LobbyStart, ANewDayMayHaveBroughtAPlaceInThePenaltyRanking) {
  const int64_t day = TimeManager::DAY_SEC, today = servers().clock.now() / day * day;
  servers().clock.set(today + day - 5);
  start();
  waitForStart();
  pass(12);
  EXPECT_EQ(asked<P_CG_MINIGAME_RANKING_EXISTS_REWARD>(), 2u);
}

TEST_F(LobbyStart, AServiceThatHangsShutsNeitherLobbyNorChannels) {
  for (const char* service :
       {"/login/GetChatServerInfo", "/login/GetGuildChatServerInfo", "/friend/GetAllFriendList"})
    servers().delay(service, Servers::forever);
  start();
  pass(3);
  EXPECT_FALSE(isWaitingOverlayShown());
  waitForStart();
  for (const char* service :
       {"/middleware/war/get_war_info", "/friend/GetWorldRunRankList", "/friend/GetGeniusLadderRankList",
        "/friend/GetJackpotHistoryList", "/guild/GuildEmblem"})
    servers().delay(service, Servers::forever);
  visitAgain();
  pass(3);
  EXPECT_FALSE(isWaitingOverlayShown());
  go(SCENE_CHANNEL);
  pass(3);
  EXPECT_FALSE(isWaitingOverlayShown());
  servers().state<servers::NationalWar>().enter(war_state::start);
  pass(3);
  EXPECT_FALSE(isWaitingOverlayShown());
  pass(30);
  EXPECT_EQ(popups(), 0);
  servers().delay<P_CG_REFRESH_LADDER_RANK_SCHEDULE>(Servers::forever);
  servers().delay<P_CG_USER_DAMAGE_LADDER_INFO>(Servers::forever);
  go(SCENE_LOBBY);
  pass(5);
  EXPECT_EQ(whatHoldsUp(), "");
  servers().delay("/mission/missions", Servers::forever);
  const auto readMails = [this] {
    open(PopupType::MAIL);
    back();
    pass(1);
  };
  readMails();
  pass(20);
  readMails();
  EXPECT_EQ(whatHoldsUp(), "");
}

TEST_F(LobbyStart, TheRankingOpensAlsoForWhoTapsAgainWhileAServiceIsSlow) {
  start();
  waitForStart();
  pass(1);
  servers().delay<P_CG_USER_DAMAGE_LADDER_INFO>(6);
  for (int taps = 0; taps < 6 && popups() == 0; ++taps) {
    tap("btn_ranking");
    pass(1.5);
  }
  EXPECT_NE(PopupManager::GetPopupRoot(PopupType::RANK), nullptr);
}

TEST_F(LobbyStart, AListInPagesEndsWhateverItsLastPageIsCalled) {
  servers().replace([](Player& player, const P_CG_USER_MAIL_ETC_LIST& request) {
    P_GC_USER_MAIL_ETC_LIST page;
    page.reqPageNum = request.reqPageNum;
    page.maxPageNum = INT32_MAX;
    if (request.reqPageNum == 20) {
      page.info[0].seq = 77;
      page.info[0].limitTime = INT32_MAX;
    }
    player.send(page);
  });
  start();
  waitForStart();
  pass(60);
  const size_t pages = asked<P_CG_USER_MAIL_ETC_LIST>();
  pass(5);
  EXPECT_EQ(asked<P_CG_USER_MAIL_ETC_LIST>(), pages);
  EXPECT_EQ(mailbox().GetMailETCCount(false), 1) << "it came behind empty pages";
}

TEST_F(LobbyStart, AListInPagesEndsAlsoWhenAllAreTheSame) {
  servers().replace([](Player& player, const P_CG_USER_MAIL_ETC_LIST&) {
    P_GC_USER_MAIL_ETC_LIST page;
    page.reqPageNum = 0;
    page.maxPageNum = 3;
    player.send(page);
  });
  servers().replace([](Player& player, const P_CG_USER_MISSION_LIST&) {
    player.send(P_GC_USER_MISSION_LIST());  // which names the first type as the next
  });
  start();
  waitForStart();
  pass(10);
  EXPECT_LT(asked<P_CG_USER_MAIL_ETC_LIST>(), 10u);
  EXPECT_LT(asked<P_CG_USER_MISSION_LIST>(), 10u);
}

// Each of these files may fail to come, and the first match needs them all.
struct WithoutFirstMatch : LobbyVisits, testing::WithParamInterface<const char*> {
  WithoutFirstMatch() {
    account = servers::AccountKind::newPlayer;
    isTaught = false;
  }
  ~WithoutFirstMatch() override { data::setTableSource({}); }
};

TEST_P(WithoutFirstMatch, ANewcomerComesToTheLobby) {
  player();  // the account has what the whole tables offer
  data::setTableSource([](std::string_view name) {
    const std::string path = "Data/" + std::string(name);
    return name == GetParam() || !util::hasDataFile(path) ? std::nullopt : util::readDataFile(path);
  });
  allowError("");
  start();
  waitForStart();
  EXPECT_EQ(scene(), SCENE_LOBBY);
  pass(20);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}
INSTANTIATE_TEST_SUITE_P(All, WithoutFirstMatch,
                         testing::Values("Storymode", "Storymode_Phase_0", "block_tolls"));

struct Obstacle {
  const char* name;
  void (*put)(Servers&);
};
void PrintTo(const Obstacle& obstacle, std::ostream* out) { *out << obstacle.name; }
struct LobbyStartDespite : LobbyStart, testing::WithParamInterface<Obstacle> {};

template <class Request>
void silence(Servers& servers) {
  servers.replace([](Player&, const Request&) {});
}
template <class Request>
void refusal(Servers& servers) {
  servers.refuse<Request>(PACKET_ERROR_CODE::ERROR_USE_ITEM);
}

TEST_P(LobbyStartDespite, ThePopupsComeAndNothingStaysLocked) {
  GetParam().put(servers());
  player().privilege.app_review = false;
  start();
  waitFor("@review_title", 40);
  pass(1);
  EXPECT_FALSE(global().IsLockPacket());
}
INSTANTIATE_TEST_SUITE_P(
    Servers, LobbyStartDespite,
    testing::Values(Obstacle{"no schedule", silence<P_CG_REFRESH_LADDER_RANK_SCHEDULE>},
                    Obstacle{"no damage rank", silence<P_CG_USER_DAMAGE_LADDER_INFO>},
                    Obstacle{"no hardcore record", silence<P_CG_USER_HARDCORE_INFO>},
                    Obstacle{"refused schedule", refusal<P_CG_REFRESH_LADDER_RANK_SCHEDULE>},
                    Obstacle{"refused damage rank", refusal<P_CG_USER_DAMAGE_LADDER_INFO>}));

TEST_F(LobbyStart, ASeasonThatIsRefusedHoldsUpNoOtherSchedule) {
  servers().refuse<P_CG_REFRESH_ODD_RANK_SCHEDULE>(PACKET_ERROR_CODE::ERROR_ODD_RANK);
  servers().refuse<P_CG_REFRESH_WORLD_RUN_SCHEDULE>(PACKET_ERROR_CODE::ERROR_WORLD_RUN);
  start();
  waitForStart();
  pass(1);
  EXPECT_THAT(schedules().packetList, testing::IsEmpty());
}

TEST_F(LobbyStart, ALostConnectionEndsItWithoutALock) {
  servers().replace([this](Player&, const P_CG_USER_DAMAGE_LADDER_INFO&) { servers().cut(); });
  start();
  waitUntil([&] { return canTap("btn_ok"); });
  pass(20);
  EXPECT_FALSE(global().IsLockPacket());
  EXPECT_TRUE(canTap("btn_ok"));
}

TEST_F(LobbyStart, ClaimsEachSeasonsReward) {
  endSeason();
  servers().replace([](Player& player, const P_CG_USER_DAMAGE_LADDER_INFO&) {
    P_GC_USER_DAMAGE_LADDER_INFO reply;
    reply.info.isReward = true;
    player.send(reply);
  });
  player().record.ladderType = Define::LADDER_TYPE_NORMAL;
  start();
  waitUntil([] { return bool(PopupManager::GetPopupRoot(PopupType::HARDCORE_MODE_REWARD_RESULT)); });
  PopupManager::CloseAllPopup();
  waitForStart();
  EXPECT_EQ(asked<P_CG_USE_RANK_REWARD_LADDER>(), 1u);
  EXPECT_EQ(asked<P_CG_USER_DAMAGE_LADDER_REWARD>(), 1u);
  EXPECT_EQ(asked<P_CG_HARDCORE_REWARD>(), 1u);
  EXPECT_FALSE(hardcore().IsWaitHardcoreReward);
}

TEST_F(LobbyStart, ASeasonsResultIsToldAlsoToWhoHasGoneOn) {
  endSeason();
  servers().delay<P_CG_HARDCORE_REWARD>(5);
  start();
  waitUntil([this] { return asked<P_CG_HARDCORE_REWARD>() == 1; }, 30);
  go(SCENE_SHOP);
  waitUntil([] { return bool(PopupManager::GetPopupRoot(PopupType::HARDCORE_MODE_REWARD_RESULT)); });
}

TEST_F(LobbyStart, ASeasonsResultIsReadOnceThoughItIsRepeatedAndTheProgramKilled) {
  start();
  waitForStart();
  P_GC_HARDCORE_REWARD result;
  result.rank = 3;
  for (int i = 0; i < 2; ++i) player().send(result);
  const auto isTold = [] { return bool(PopupManager::GetPopupRoot(PopupType::HARDCORE_MODE_REWARD_RESULT)); };
  waitUntil(isTold);
  engine::settings::reload();
  restart();
  waitUntil(isTold);
  tap("btn_ok");
  pass(5);
  EXPECT_EQ(popups(), 0);
}

TEST_F(LobbyStart, AResultThatAnUpdateHasChangedIsDropped) {
  start();
  waitForStart();
  P_GC_HARDCORE_REWARD result;
  result.rank = 3;
  tell(result);
  const Saved<std::string> unread{"UNREAD_RESULTS"};
  std::string longer = unread;
  longer[0] += 4;
  unread.set(longer + "more");  // it begins with its size
  restart();
  pass(10);
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(unread.get(), "");
}

TEST_F(LobbyStart, BetweenTwoRoundsANewcomersRewardIsClaimedOnceAVisit) {
  player().record.ladderType = Define::LADDER_TYPE_NEWBIE;
  servers().replace([](Player& player, const P_CG_REFRESH_LADDER_RANK_SCHEDULE&) {
    player.send(P_GC_REFRESH_LADDER_RANK_SCHEDULE());
  });
  servers().refuse<P_CG_USE_RANK_REWARD_LADDER>(PACKET_ERROR_CODE::ERROR_USE_RANK_REWARD_LADDER);
  start();
  waitForStart();
  pass(60);
  tap("btn_ranking");
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::RANK) != nullptr; });
  EXPECT_EQ(asked<P_CG_USE_RANK_REWARD_LADDER>(), 1u);
  back();
  visitAgain();
  EXPECT_EQ(asked<P_CG_USE_RANK_REWARD_LADDER>(), 2u);
}

TEST_F(LobbyStart, ASeasonsRewardEndsAutoMatches) {
  start();
  waitForStart();
  endSeason();
  global().SetAutoMatch(true);
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitUntil([] { return bool(PopupManager::GetPopupRoot(PopupType::HARDCORE_MODE_REWARD_RESULT)); });
  PopupManager::CloseAllPopup();
  pass(3);
  EXPECT_FALSE(global().IsAutoMatch());
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(LobbyStart, TheRankingsButtonGetsItsAnswerAndItsLockBack) {
  start();
  waitForStart();
  tap("btn_ranking");
  EXPECT_EQ(asked<P_CG_REFRESH_LADDER_RANK_SCHEDULE>(), 2u);
  EXPECT_FALSE(GUIlobby::current()->_isShowRankingPopup);
  EXPECT_FALSE(global().IsLockPacket());
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::RANK) != nullptr; });
}

// An automatic match leads on to the channels while the ranking is still on its way.
TEST_F(LobbyStart, ARankingThatComesTooLateLeavesTheNextScreenUnlocked) {
  start();
  waitForStart();
  pass(1);
  servers().replace([this](Player& player, const P_CG_REFRESH_LADDER_RANK_SCHEDULE&) {
    global().ChangeScene(SCENE_CHANNEL);
    servers().clock.after(1, [&player] { player.send(P_GC_REFRESH_LADDER_RANK_SCHEDULE()); });
  });
  tap("btn_ranking");
  pass(3);
  EXPECT_EQ(scene(), SCENE_CHANNEL);
  EXPECT_FALSE(global().IsLockPacket());
}

TEST_F(LobbyStart, StandsInForAScreenThatAMatchLeadsToInVain) {
  start();
  waitForStart();
  global().currentScene = SCENE_GAME;
  global().ChangeScene(SCENE_INTERLEAGUE);
  waitFor(text::of("not_open_yet"));
  waitForStart(2);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  tap("btn_ranking");
  EXPECT_FALSE(global().IsLockPacket());
}

TEST_F(LobbyStart, ANoticeInOtherLanguagesLeavesTheOneBeforeInTheChat) {
  start();
  waitForStart();
  for (const char* notice : {R"({"content":"New boards are open"})", "{}"})
    Brevant::TesslyNotice::Instance().normalNotice.emplace_back(Tessly::Json::parse(notice));
  visitAgain();
  tap("btn_chat");
  waitFor("New boards are open");
  picture("chat_notice_languages");
}

// With an account of the platform, which is signed in again without a question after a lost connection.
struct LobbyCutOff : LobbyStart {
  LobbyCutOff() { startsAsAWhole = true; }
  void SetUp() override {
    start();
    downloadAndPlay(*this);
    waitForStart();
    pass(1);
  }
  void cutAndComeBack() {
    servers().cut();
    waitFor(connectionLost);
    pass(1);
    picture("cut_in_the_lobby");
    EXPECT_EQ(PopupManager::GetPopupRoot(PopupType::TOPAZ_INFO), nullptr);
    const size_t visits = asked<P_CG_USER_RECOMMEND_INFO>();
    tap("OK");
    waitForStart(visits + 1);
    pass(1);
  }
};

TEST_F(LobbyCutOff, ThePlayerIsToldAndGetsBackIn) {
  const int64_t account = global().OwnerInfo.accountSeq;
  open(PopupType::TOPAZ_INFO);
  player().wallet.gold_value = 4321;
  cutAndComeBack();
  picture("back_in_the_lobby");
  EXPECT_EQ(global().OwnerInfo.accountSeq, account);
  EXPECT_TRUE(shows("4,321"));
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(asked<P_CG_MINIGAME_RANKING_EXISTS_REWARD>(), 2u);
  go(SCENE_CHANNEL);
}

TEST_F(LobbyCutOff, NoticesOfThePlatformHoldUpNobody) {
  for (const char* notices : {"/notice/list", "/image-notice/list"})
    servers().delay(notices, Servers::forever);
  visitAgain();
  pass(3);
  EXPECT_EQ(whatHoldsUp(), "");
  pass(15);
  EXPECT_EQ(popups(), 0);
}

TEST_F(LobbyCutOff, ARewardThatTheServersNeverAnswerKeepsNobodyOut) {
  player().record.rewardLadderRound = global().ownRecords().gameRecordInfo.rewardLadderRound = -5;
  servers().delay<P_CG_USE_RANK_REWARD_LADDER>(Servers::forever);
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  pass(31);
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  pass(5);
  EXPECT_EQ(asked<P_CG_USE_RANK_REWARD_LADDER>(), 1u);
  servers().restore();
  pass(60);
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  EXPECT_EQ(asked<P_CG_USE_RANK_REWARD_LADDER>(), 2u) << "it is claimed later";
}

struct LostMeanwhile : LobbyCutOff {
  void enterMatch() {
    player().privilege.vip_exp = 2000;  // with shields
    go(SCENE_CHANNEL);
    tap("btn_03");
    tap("btn_start");
    waitUntil([this] { return asked<P_CG_READY_OK>() == 1; }, 60);
    waitUntil([] { return ingame_main::current() && ingame_main::current()->_isLoadEnd; }, 30);
  }
  void loseMatch() {
    enterMatch();
    servers().cut();
    waitFor(connectionLost);
    servers::HostedMatch::of(player())->GiveUp(player().id);
  }
  void returnToTheLobby() {
    tap("OK");
    waitForStart(2);
    pass(1);
  }
};

TEST_F(LostMeanwhile, AMatchIsToldAfterTheLogin) {
  loseMatch();
  returnToTheLobby();
  picture("lost_while_cut_off");
  EXPECT_NE(PopupManager::GetPopupRoot(PopupType::DISCONNECT_RESULT), nullptr);
  back();
  EXPECT_EQ(player().record.lastType, 0);
  visitAgain();
  EXPECT_FALSE(shows("@last_match_unheard"));
}

TEST_F(LostMeanwhile, AMatchWhoseResultTheServerTookForToldIsFoundInTheLog) {
  loseMatch();
  player().record.lastType = 0;
  returnToTheLobby();
  EXPECT_TRUE(shows("@last_match_unheard"));
  picture("lost_unheard");
  tap("@last_games_title");
  waitFor("@last_games_lost");
  picture("lost_unheard_log");
}

TEST_F(LostMeanwhile, AMatchWhoseResultWasNotShownYetIsFoundInTheLog) {
  enterMatch();
  servers::HostedMatch::of(player())->GiveUp(player().id);
  waitUntil([] { return ingame_main::current()->_isGameEnd; }, 30);
  servers().cut();
  waitFor(connectionLost);
  returnToTheLobby();
  EXPECT_TRUE(shows("@last_match_unheard"));
}

TEST_F(LobbyVisits, TheChatSurvivesAWalkToTheShop) {
  start();
  waitForStart();
  global().currentScene = SCENE_LOGIN;
  global().ChangeScene(SCENE_LOBBY);
  waitForStart(2);
  ChatWindow::current()->AddChat("Anybody for a match?");
  go(SCENE_SHOP);
  global().PrevScene();
  waitForStart(3);
  tap("btn_chat");
  EXPECT_TRUE(shows("Anybody for a match?"));
}

}  // namespace
