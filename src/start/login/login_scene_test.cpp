// From the title into the lobby, and each way in which that can fail.
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/patch_version.h"
#include "app/tessly_notice.h"
#include "commerce/shared/draw_state.h"
#include "core/last_error.h"
#include "engine/draw.h"
#include "engine/files.h"
#include "engine/settings.h"
#include "match/entry/match_making.h"
#include "net/game/dispatch.h"
#include "net/game/network_manager.h"
#include "net/messages/decoration.h"
#include "net/messages/dice.h"
#include "net/messages/errors.h"
#include "net/messages/expedition.h"
#include "net/messages/friends.h"
#include "net/messages/gacha.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/mastery.h"
#include "net/messages/message_registry.h"
#include "net/messages/missions.h"
#include "net/messages/owned_items.h"
#include "net/messages/pets.h"
#include "net/messages/skill_cards.h"
#include "net/messages/story.h"
#include "net/web/web_define_url.h"
#include "pets/shared/pet_manager.h"
#include "platform/desktop/back_end.h"
#include "platform/front/local_push.h"
#include "platform/front/tessly_controller.h"
#include "servers/content_server.h"
#include "session/disconnect.h"
#include "testing/sign_in.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using servers::WebRequest;
constexpr auto loginPath = "/login/LoginProcess";

struct Title : Playing {
  Title() { logsIn = false; }
  void SetUp() override {
    Playing::SetUp();
    goToTheTitle(*this);
  }
  int64_t arrive() {
    waitUntil([this] { return scene() == SCENE_LOBBY; }, 30);
    pass(0.5);
    return global().OwnerInfo.accountSeq;
  }
  int64_t play() {
    tap("Play");
    return arrive();
  }
  void refuseWith(int32_t result) {
    servers().replace(loginPath, [result](const WebRequest&) { return servers::failure(result); });
  }
  void maintenance(int flag, const std::string& bypass = "") {
    desktop::replace(
        "CommonPlugin.RequestMaintenanceInfo",
        desktop::success(
            {{"info", {{"idx", 1}, {"platform", 0}, {"content", R"({"EN":"We are back at noon."})"}}},
             {"tessly_check", {{"flag", flag}, {"bypass_userkey", bypass}}}}));
  }
};

TEST_F(Title, AGuestStaysTheSameUntilLoggingOut) {
  pass(1);
  picture("title");
  EXPECT_TRUE(sees("OtherLogin"));
  servers().delay(loginPath, 2);
  tap("Play");
  pass(1);
  picture("title_waiting");
  const int64_t first = arrive();
  servers().restore();
  EXPECT_TRUE(LocalPushController::IsUsePushCommon()) << "until the player says no";

  restart();
  goToTheTitle(*this);
  EXPECT_FALSE(sees("OtherLogin"));
  EXPECT_EQ(play(), first);

  open(PopupType::LOGOUT);
  picture("logout");
  tap("btn_logout");
  waitUntil([&] { return servers().accounts().size() == 2; }, 30);
  const int64_t second = arrive();
  EXPECT_NE(second, first);
  restart();
  goToTheTitle(*this);
  EXPECT_EQ(play(), second);
}

TEST_F(Title, ItsPictureFillsTheWindowInEachShape) {
  for (const int width : {960, 1600, 1280}) {
    engine::Screen::resize(width, 720);
    pass(0.5);
    picture("title_" + std::to_string(width));
    const auto background = the("Background").get<widget::Texture>();
    EXPECT_GE(background->width() * the("Background").scale().x, 1280);
    EXPECT_GE(background->height() * the("Background").scale().y, 1280 * 720 / width);
  }
}

TEST_F(Title, TwentyQuickTapsOnTheVersionChangeTheVersionServer) {
  const auto taps = [&](int count) {
    while (count-- > 0) tap("Anchor_TopRight/Panel/Label");
  };
  taps(1);
  pass(6);
  taps(19);
  EXPECT_FALSE(WebDefineURL::IsVersionServerQA());
  taps(1);
  waitFor("Change to QA  Server");
  picture("version_server");
  EXPECT_TRUE(WebDefineURL::IsVersionServerQA());
  const engine::Ref<engine::Object> title = the("Anchor_TopRight/Panel/Label");
  tap("OK");
  waitUntil([&] { return !title; });  // the game begins again
}

TEST_F(Title, LogsInByItselfAfterALostConnection) {
  const int64_t account = play();
  servers().cut();
  waitFor("The connection was lost");
  tap("OK");
  waitUntil([&] { return servers().heard<P_CG_LOGIN>().size() == 2; }, 30);
  EXPECT_EQ(arrive(), account);
}

// Otherwise two devices would send each other away for ever. A guest who was logged out could not come back.
TEST_F(Title, WhomTheServerSendsAwayKeepsTheAccountAndLogsInOnlyByATap) {
  using Error = PACKET_ERROR_CODE;
  const int64_t account = play();
  size_t logins = 0;
  for (const auto& [code, text] : {std::pair(Error::ERROR_ANOTHER_CLIENT_LOGIN, "another device"),
                                   {Error::ERROR_ALREADY_LOGIN, "played elsewhere"},
                                   {Error::ERROR_USER_SHUTDOWN, "at this time"}}) {
    player().refuse(code);
    waitFor(text);
    pass(0.5);
    tap("OK");
    waitUntil([this] { return canTap("Play"); }, 30);
    pass(5);
    EXPECT_EQ(servers().heard<P_CG_LOGIN>().size(), ++logins);
    EXPECT_EQ(play(), account) << text;
  }
}

TEST_F(Title, WhoIsPlayedElsewhereSoonAfterALossIsSentAwayToo) {
  play();
  servers().cut();
  waitFor("The connection was lost");
  tap("OK");
  arrive();
  player().refuse(PACKET_ERROR_CODE::ERROR_ALREADY_LOGIN);
  waitFor("played elsewhere");
  tap("OK");
}

TEST_F(Title, WhoGaveWayToAnotherDeviceReadsAtOnceThatItStillPlays) {
  play();
  player().refuse(PACKET_ERROR_CODE::ERROR_ANOTHER_CLIENT_LOGIN);
  servers().refuse<P_CG_LOGIN>(PACKET_ERROR_CODE::ERROR_ALREADY_LOGIN);
  waitFor("another device");
  tap("OK");
  waitUntil([this] { return scene() == SCENE_LOGIN && canTap("Play"); }, 30);
  tap("Play");
  waitFor("played elsewhere");
  tap("OK");
}

TEST_F(Title, NoOtherDialogTakesTheWayBackOfWhomTheServerSendsAway) {
  play();
  player().refuse(PACKET_ERROR_CODE::ERROR_ALREADY_LOGIN);
  waitFor("played elsewhere");
  PopupManager::ShowPopupEx({.message = "Something else"});
  pass(1);
  EXPECT_TRUE(shows("played elsewhere"));
  picture("title_sent_away");
  tap("OK");
  waitUntil([this] { return canTap("Play"); }, 30);
}

TEST_F(Title, MaintenanceLetsOnlyThoseOnItsListPass) {
  std::string own;  // who has signed in; the notice with the flag comes before that
  for (const int flag : {1, 0}) {
    maintenance(flag);
    tap("Play");
    waitFor("We are back at noon.");
    picture("title_maintenance");
    EXPECT_EQ(TesslyController::isLoggedIn(), flag == 0);
    desktop::recordCalls();
    tap("Details");
    EXPECT_THAT(desktop::heard("System.openURL").at(0).text(0), testing::EndsWith("/notices"));
    EXPECT_EQ(popups(), 1);
    EXPECT_FALSE(sees("btn_close"));
    back();
    pass(0.5);
    picture("title_maintenance_leaving");
    EXPECT_EQ(popups(), 2) << "the question whether to leave the game";
    EXPECT_TRUE(servers().heard(loginPath).empty());
    own = std::to_string(global().account_Seq);
    restart();
    goToTheTitle(*this);
  }
  maintenance(0, "7," + own);
  tap("Play");
  tap("OK");
  arrive();
}

TEST_F(Title, TheNoticeServiceTellsOfTheMaintenance) {
  servers().replace("/urgent-notice/info", [](const WebRequest&) {
    const boost::json::object notice{
        {"idx", 1}, {"platform", 0}, {"content", R"({"EN":"We are back at noon."})"}};
    return servers::json({{"status", 1}, {"result", {{"info", notice}, {"tessly_check", {{"flag", 1}}}}}});
  });
  tap("Play");
  waitFor("We are back at noon.");
  EXPECT_FALSE(TesslyController::isLoggedIn());
  pass(70);
  EXPECT_EQ(popups(), 1);
  servers().replace("/urgent-notice/info", [](const WebRequest&) {
    return servers::json({{"status", 0}, {"error", {{"errorCode", -700}, {"errorType", "no notice"}}}});
  });
  waitUntil([this] { return popups() == 0; }, 70);
  play();
}

TEST_F(Title, TheLoginWorksOnceTheMaintenanceIsOver) {
  constexpr int32_t noMaintenance = -700;
  for (const desktop::Reply& none : {desktop::success(), desktop::failure(noMaintenance)}) {
    maintenance(1);
    TesslyController::instance().GetUrgentNotice();
    pass(0.1);
    EXPECT_TRUE(Brevant::TesslyNotice::Instance().urgentNotice);
    desktop::replace("CommonPlugin.RequestMaintenanceInfo", none);
    TesslyController::instance().GetUrgentNotice();
    pass(0.1);
    EXPECT_FALSE(Brevant::TesslyNotice::Instance().urgentNotice);
  }
  play();
}

TEST_F(Title, AnOutdatedBuildRestartsForItsUpdate) {
  global()._versionServerType = VERSION_SERVER_TYPE::LIVE;
  boost::json::object& live = servers().state<servers::ContentServer>().live();
  global().patch_version = int32_t(live["patch_version"].to_number<int64_t>());
  global().patch_bytes_version = int32_t(live["bytes_version"].to_number<int64_t>());
  live["patch_version"] = global().patch_version + 1;
  pass(301);  // so long the update's answer is good
  tap("Play");
  waitFor("There is an update.");
  picture("title_outdated");
  EXPECT_TRUE(servers().heard(loginPath).empty());
  tap("OK");
  play();
}

TEST_F(Title, AfterAFailedLoginTheServicesAreLookedForAnew) {
  global()._versionServerType = VERSION_SERVER_TYPE::LIVE;
  boost::json::object& live = servers().state<servers::ContentServer>().live();
  global().patch_version = int32_t(live["patch_version"].to_number<int64_t>());
  global().patch_bytes_version = int32_t(live["bytes_version"].to_number<int64_t>());
  gameState<PatchAddresses>().patch_LoginUrl = servers().address() + "/moved";
  expectError("/moved");
  tap("Play");
  waitFor("10019");
  tap("OK");
  play();
}

TEST_F(Title, AVersionServerThatRefusesToBeAskedAgainKeepsNobodyOut) {
  global()._versionServerType = VERSION_SERVER_TYPE::LIVE;
  StoredSettingKeys::CHECK_BUNDLE_VERSION.set(true);
  servers().replace("/version/aos", [](const WebRequest&) { return servers::WebReply{.status = 405}; });
  play();
}

TEST_F(Title, SaysThatThereIsNoNetwork) {
  util::hasNetwork = [] { return false; };
  tap("Play");
  waitFor("The server cannot be reached.");
  picture("title_no_network");
  EXPECT_TRUE(shows("10010"));
  util::hasNetwork = {};
  tap("OK");
  play();
}

TEST_F(Title, TellsWhyTheLoginServerRefuses) {
  constexpr int32_t blocked = -2, withdrawn = -3, unknown = -77, tokenRefused = -1011, regionBlocked = -1012;
  const struct {
    int32_t result;
    const char *text, *button;
    size_t requests = 1;
    const char* toast = nullptr;
  } cases[] = {{blocked, "is blocked", "Support"},
               {unknown, "10020", "OK"},
               {tokenRefused, "10020", "OK", 4},
               {regionBlocked, "10020", "OK", 4, "You cannot log in from here"},
               {withdrawn, "being closed", "Restore"}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.result);
    const size_t before = servers().heard(loginPath).size();
    refuseWith(one.result);
    tap("Play");
    if (one.toast) waitFor(one.toast);
    waitFor(one.text);
    if (one.result == blocked) {
      pass(0.5);
      picture("title_blocked");
    }
    EXPECT_EQ(servers().heard(loginPath).size() - before, one.requests);
    tap(one.button);
  }
  waitFor("Your account is back");
  tap("OK");
  servers().restore();
  play();
}

TEST_F(Title, WhoseAccountIsClosedMayBeginAnew) {
  const int64_t first = play();
  restart();
  goToTheTitle(*this);
  refuseWith(-3);
  tap("Play");
  waitFor("being closed");
  tap("btn_cancel");
  waitFor("@login_leave_account");
  pass(0.5);
  picture("title_other_account");
  tap("btn_cancel");
  tap("Play");
  waitFor("being closed");
  tap("btn_cancel");
  waitFor("@login_leave_account");
  servers().restore();
  tap("btn_ok");
  EXPECT_NE(arrive(), first);
}

TEST_F(Title, ABusyLoginServerIsAskedAgainForAMinute) {
  refuseWith(-4);
  tap("Play");
  pass(1);
  picture("title_busy");
  EXPECT_TRUE(shows("@login_busy"));
  pass(40);
  EXPECT_GE(servers().heard(loginPath).size(), 7u);
  pass(15);
  EXPECT_EQ(popups(), 0);
  waitFor("The login server is busy.\nPlease try again later.");
  picture("title_still_busy");
  tap("OK");

  tap("Play");
  pass(20);
  servers().restore();
  arrive();
}

TEST_F(Title, WhateverThePlatformAnswersThePlayerIsToldAndMayTryAgain) {
  for (const auto& [code, message] :
       {std::pair{-517, ""}, {-502, ""}, {-502, "READ_PHONE_STATE"}, {-1, ""}}) {
    SCOPED_TRACE(code);
    desktop::replace("AuthPlugin.LoginWithType", desktop::failure(code, message));
    tap("Play");
    waitFor("could not be signed in");
    tap("OK");
    EXPECT_TRUE(canTap("Play"));
  }
  desktop::restore();
  play();
}

TEST_F(Title, AnExpiredTokenLeadsToThePlatformsScreenWithinTheAttempt) {
  desktop::replace("AuthPlugin.LoginWithType", desktop::failure(-104));
  desktop::replace("AuthPlugin.LoginByUI", desktop::failure(-220));
  tap("Play");
  waitFor("10029");
  picture("title_no_guests");
  tap("OK");
  desktop::restore();
  desktop::replace("AuthPlugin.LoginWithType", desktop::failure(-104));
  play();
  EXPECT_FALSE(engine::settings::has("ORDER_ACCOUNT") || engine::settings::has("GUEST_LOGIN"));
}

TEST_F(Title, ASignInThatMeetsAMaintenanceShowsItsNotice) {
  maintenance(0);
  desktop::replace("CommonPlugin.GetMaintenanceInfo", desktop::returns(R"({"info":{"idx":1}})"));
  desktop::replace("AuthPlugin.LoginWithType", desktop::failure(-517));
  tap("Play");
  waitFor("We are back at noon.");
  EXPECT_EQ(popups(), 1);
}

TEST_F(Title, TheSignInsOfOtherStoresEndWhateverTheAnswer) {
  TesslyController& platform = TesslyController::instance();
  const auto attempt = [&](void (TesslyController::*signIn)()) {
    (platform.*signIn)();
    waitUntil([&] { return !platform.tesslyLoginConnecting; });
    return TesslyController::isLoggedIn();
  };
  desktop::replace("CommonPlugin.GetMaintenanceInfo", desktop::returns(R"({"info":{"idx":1}})"));
  desktop::replace("AuthPlugin.LoginWithType", desktop::failure(-151, "no"));
  EXPECT_FALSE(attempt(&TesslyController::LoginAndroidAmazon));
  EXPECT_EQ(util::GetLastError(), "(:9849)");
  EXPECT_FALSE(attempt(&TesslyController::LoginIOS));
  EXPECT_EQ(util::GetLastError(), "(no:9849)");
  EXPECT_FALSE(attempt(&TesslyController::LoginFacebook));
  pass(0.5);
  picture("title_restricted");
  tap("OK");
  desktop::restore();
  EXPECT_TRUE(attempt(&TesslyController::LoginFacebook)) << "the usual sign-in takes over";
  EXPECT_TRUE(attempt(&TesslyController::LoginIOS));
}

TEST_F(Title, ANewerDeviceAsksOnceForNotificationsAndLogsInDespiteANo) {
  const auto newerDevice = [] {
    desktop::recordCalls();
    desktop::replace("System.SDK_INT", desktop::returns(33));
    desktop::replace("PermissionPlugin.IsPermissionGranted", desktop::returns(false));
    desktop::replace("PermissionPlugin.RequestPermission",
                     desktop::failure(-604, "", {{"permission_status", "USER_DENIED_DONT_ASK"}}));
  };
  newerDevice();
  tap("Play");
  picture("title_notifications");
  tap("OK");
  arrive();
  EXPECT_EQ(desktop::heard("PermissionPlugin.ShowApplicationDetailSetting").size(), 1u);
  EXPECT_EQ(engine::settings::getInt("PushSet"), 2);

  restart();
  goToTheTitle(*this);
  newerDevice();
  play();
  EXPECT_THAT(desktop::heard("PermissionPlugin.RequestPermission"), testing::IsEmpty());
}

TEST_F(Title, TheLoginWaitsForTheConsentFormButNotForAYes) {
  std::optional<desktop::Call> form;
  desktop::replace("ConsentPlugin.IsConsentFormAvailable", desktop::returns(true));
  desktop::replace("ConsentPlugin.LoadAndShowConsentFormIfRequired", [&](const desktop::Call& call) {
    form = call;
    return desktop::nothing;
  });
  tap("Play");
  pass(2);
  EXPECT_FALSE(TesslyController::isLoggedIn());
  desktop::answer(form.value(), desktop::failure(-1));
  arrive();
  desktop::restore();
}

TEST_F(Title, TheLoginAsksForThePlayersDataInItsOrder) {
  const std::vector<int32_t> order{Packet_CG::CG_LOGIN,
                                   Packet_CG::CG_USER_MEMBERSHIP_INFO,
                                   Packet_CG::CG_USER_ITEM_CHARACTER_LIST,
                                   Packet_CG::CG_UPDATE_USER_INFO,
                                   Packet_CG::CG_UPDATE_GAME_RECORD_INFO,
                                   Packet_CG::CG_REFRESH_DUELIST_SCHEDULE,
                                   Packet_CG::CG_REFRESH_GP_GACHA_INFO,
                                   Packet_CG::CG_REFRESH_MISSION_BETTING_SCHEDULE,
                                   Packet_CG::CG_REFRESH_TRIAL_SCHEDULE,
                                   Packet_CG::CG_SKILLMIX_FEVER_INFO};
  play();
  std::vector<int32_t> firsts;
  for (const auto& request : servers().heard())
    if (std::ranges::count(order, request->type) > std::ranges::count(firsts, request->type))
      firsts.push_back(request->type);
  EXPECT_EQ(firsts, order);
}

TEST_F(Title, WhatTheLoginWaitsForIsAskedForAgainWhereItIsRefused) {
  constexpr int32_t refusal = PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION;
  const auto loginWithOneRefused = [this]<class Request>(Request) {
    SCOPED_TRACE(messageKind(Request()).name);
    bool isRefused = false;
    servers().replace([&](servers::Connection& connection, const Request&) {
      isRefused = true;
      servers().restore();
      connection.refuse(refusal);
    });
    const double begun = engine::realTime();
    play();
    EXPECT_TRUE(isRefused);
    EXPECT_LT(engine::realTime() - begun, 20);
    restart();
    goToTheTitle(*this);
  };
  loginWithOneRefused(P_CG_USER_ITEM_CHARACTER_LIST());
  loginWithOneRefused(P_CG_USER_ITEM_GOODS_LIST());
  loginWithOneRefused(P_CG_SKILLMIX_FEVER_INFO());

  servers().refuse<P_CG_SKILLMIX_FEVER_INFO>(refusal);
  play();
  restart();
  goToTheTitle(*this);
  servers().refuse<P_CG_USER_ITEM_DICE_LIST>(refusal);
  tap("Play");
  waitFor("Please log in again later", 20);
  pass(0.5);
  picture("title_list_refused");
  tap("OK");
  servers().restore();
  play();
}

TEST_F(Title, AnEventOrStoriesThatTheServersDoNotTellKeepNobodyOut) {
  servers().delay<P_CG_SKILLMIX_FEVER_INFO>(servers::Servers::forever);
  tap("Play");
  pass(10);
  arrive();
  servers().restore();
  restart();
  goToTheTitle(*this);
  servers().delay<P_CG_STORYMODE_LIST>(servers::Servers::forever);
  tap("Play");
  pass(10);
  arrive();
}

TEST_F(Title, EachQuestionOfTheLoginIsAskedAgainWhereItIsRefusedAndNothingElse) {
  constexpr int32_t refusal = PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION;
  std::map<int32_t, int> asked;
  const auto refuseOnce = [&]<class... Request>(Request...) {
    (servers().replace([&](servers::Connection& connection, const Request& request) {
      if (asked[Request::ID]++ == 0) return connection.refuse(refusal);
      servers::Answer::find(Request::ID)->run(connection, request);
    }),
     ...);
  };
  refuseOnce(P_CG_EXPEDITION_INFO(), P_CG_REFRESH_GACHA_TICKET_INFO_LIST(),
             P_CG_REFRESH_GACHA_MILEAGE_INFO_LIST(), P_CG_PET_LIST(), P_CG_PET_EQUIP_INFO(),
             P_CG_REFRESH_MASTERY_INFO(), P_CG_DECO_EQUIP_INFO(), P_CG_REFRESH_DICE_REWARD_LEVEL(),
             P_CG_USER_MISSION_GUIDE_EXTRA_REWARD(), P_CG_CHECK_FRIENDS_COUNT());
  servers().refuse<P_CG_BOX_GACHA_SCHEDULE>(refusal);
  play();
  pass(15);
  for (const auto& [id, times] : asked)
    EXPECT_EQ(times, id == P_CG_CHECK_FRIENDS_COUNT::ID ? 1 : 2) << net::messageName(id);
  EXPECT_EQ(asked.size(), 10u);
  EXPECT_EQ(servers().heard<P_CG_BOX_GACHA_SCHEDULE>().size(), 4u) << "it stays refused";
  EXPECT_TRUE(pets().IsEquipped());
  EXPECT_FALSE(drawState().userGachaMileageList.empty());

  const auto heard = [this] {
    return std::ranges::count_if(servers().heard(),
                                 [](const auto& request) { return request->type != P_CG_PONG::ID; });
  };
  const auto before = heard();
  NetworkManager::ProcessErrorTest(refusal, 0);
  pass(5);
  EXPECT_EQ(heard(), before);
}

TEST_F(Title, AMatchThatStillRunsIsEnteredWithTheFriendsAndWithoutALock) {
  servers().replace([](servers::Connection& connection, const P_CG_LOGIN&) {
    P_GC_LOGIN verdict;
    verdict.result = P_GC_LOGIN::Result::RC_CONTINUE_INGAME;
    connection.send(verdict);
  });
  servers().replace([](servers::Connection&, const P_CG_CHECK_FRIENDS_COUNT&) {});
  tap("Play");
  waitUntil([&] { return scene() == SCENE_GAME && !servers().heard<P_CG_CHECK_FRIENDS_COUNT>().empty(); });
  EXPECT_FALSE(global().IsLockPacket());
}

TEST_F(Title, ThePlatformsProfileScreenCanEndTheAccount) {
  play();
  const auto answer = [this](desktop::Reply reply) {
    desktop::replace("AuthPlugin.ShowProfileByUI", reply);
    open(PopupType::LOGOUT);
    tap("btn_account");
  };
  answer(desktop::notSupported());
  EXPECT_TRUE(shows("-699"));
  answer(desktop::success({{"profile_ui_state", "WITHDRAW"}}));
  waitUntil([&] { return servers().heard<P_CG_LOGIN>().size() == 2; }, 30);
  arrive();
}

TEST_F(Title, AGameServerThatSendsThePlayerAwayLeavesTheButtonWorking) {
  servers().refuse<P_CG_LOGIN>(PACKET_ERROR_CODE::ERROR_ALREADY_LOGIN);
  tap("Play");
  tap("OK");
  servers().restore();
  play();
}

TEST_F(Title, WhoHasLostTheConnectionComesBackOnceTheServerHasNoticed) {
  const auto loseIt = [this] {
    servers().refuse<P_CG_LOGIN>(PACKET_ERROR_CODE::ERROR_ALREADY_LOGIN);
    servers().cut();
    waitFor("The connection was lost");
    tap("OK");
    pass(20);
    EXPECT_FALSE(shows("played elsewhere"));
    servers().restore();
  };
  play();
  loseIt();
  arrive();
  NetworkProcess::Send_CG_SINGLE_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1, -1, 1);
  waitUntil([this] { return canTap("btn_roll"); }, 60);
  loseIt();
  waitUntil([] { return net::isConnected(); });
  EXPECT_EQ(scene(), SCENE_GAME);
}

// As after a look at the account: the server doesn't hear that the old connection ends.
TEST_F(Title, WhoLeavesForTheTitleOverADeadLineIsNotPlayedElsewhere) {
  play();
  servers().refuse<P_CG_LOGIN>(PACKET_ERROR_CODE::ERROR_ALREADY_LOGIN);
  NetworkProcess::returnToTitle();
  waitUntil([this] { return scene() == SCENE_LOGIN && canTap("Play"); }, 30);
  tap("Play");
  waitFor("@login_held");
  pass(20);
  EXPECT_FALSE(shows("played elsewhere"));
  servers().restore();
  arrive();
}

TEST_F(Title, AGameServerThatRefusesOrNeverGreetsEndsInAPopup) {
  servers().setAccepting(servers::Service::game, false);
  tap("Play");
  waitFor("The connection was lost");
  pass(0.5);
  picture("title_refused");
  tap("OK");
  servers().setAccepting(servers::Service::game, true);
  servers().greets = false;
  tap("Play");
  pass(44);
  EXPECT_FALSE(shows("The connection was lost"));
  waitFor("-89991");
  pass(0.5);
  picture("title_no_greeting");
  const size_t asked = servers().heard(loginPath).size();
  tap("Play");
  pass(1);
  EXPECT_EQ(servers().heard(loginPath).size(), asked) << "the popup wants its answer first";
  tap("OK");
  servers().greets = true;
  play();
}

// As a player starts it: with the logos and the download, which every way back to the title passes again.
struct WholeStart : Title {
  WholeStart() { startsAsAWhole = true; }
  void SetUp() override {
    Playing::SetUp();
    tap("Download");
    awaitTitle();
  }
  void awaitTitle() {
    waitUntil([this] { return canTap("Play"); }, 30);
  }
  size_t objects() {
    size_t count = 0;
    for (const auto& root : world().roots()) root->forEach([&](engine::Object&) { ++count; });
    return count;
  }
  int64_t logOut() {
    const size_t logins = servers().heard<P_CG_LOGIN>().size();
    open(PopupType::LOGOUT);
    tap("btn_logout");
    waitUntil([&] { return servers().heard<P_CG_LOGIN>().size() > logins; }, 30);
    return arrive();
  }
};

TEST_F(WholeStart, AGuestStaysTheSameAndALogoutLeavesNothingOfTheAccount) {
  pass(1);
  picture("title_whole_start");
  const int64_t first = play();
  restart();
  awaitTitle();
  EXPECT_EQ(play(), first);

  lobbyState().battleLoseMoney = 7;
  EXPECT_NE(logOut(), first);
  EXPECT_EQ(lobbyState().battleLoseMoney, 0);
  pass(5);
  const size_t before = objects();
  logOut();
  pass(5);
  EXPECT_EQ(objects(), before);
  EXPECT_EQ(servers().accounts().size(), 3u);
}

TEST_F(WholeStart, ALoginServiceThatMovesToTheOthersLosesNobody) {
  boost::json::object& reply = servers().state<servers::ContentServer>().live();
  reply["login_url"] = servers().address() + "/old";
  servers().replace("/old/*", [](const WebRequest& request) {
    const std::string name = request.path.substr(request.path.rfind('/'));
    return servers::WebAnswer::all().at("/login" + name)(request);
  });
  restart();
  awaitTitle();
  const int64_t account = play();
  reply.erase("login_url");
  restart();
  awaitTitle();
  EXPECT_EQ(play(), account);
  EXPECT_THAT(WebDefineURL::LoginServerURL(), testing::EndsWith("/old")) << "it was only left out";
  servers().replace("/old/*", [](const WebRequest&) { return servers::WebReply{.status = 502}; });
  restart();
  awaitTitle();
  EXPECT_EQ(play(), account);
  EXPECT_THAT(WebDefineURL::LoginServerURL(), testing::EndsWith("/login"));
}

// Older versions made a guest for each way in which the server's address was typed.
TEST_F(WholeStart, WhoHasTwoGuestsChoosesAtTheTitle) {
  const int64_t first = play();
  const std::string other = engine::files::persistentData() + "/accounts/1.json";
  const std::string text = R"({"address":"HTTP:)" + servers().address().substr(5) +
                           R"(/","userkey":7,"access_token":"other","join_date":1})";
  engine::files::write(other, std::vector<uint8_t>(text.begin(), text.end()));
  restart();
  awaitTitle();
  tap("Play");
  waitFor("2 players");
  pass(0.5);
  picture("title_two_guests");
  tap("Next player");
  waitFor("Player 2 of 2");
  tap("btn_cancel");
  tap("OtherLogin");
  waitFor("2 players");
  tap("Next player");  // nothing is lost by that, so nobody is warned
  waitFor("Player 2 of 2");
  tap("btn_ok");
  EXPECT_EQ(arrive(), first);
  servers().cut();
  waitFor("The connection was lost");
  tap("OK");
  waitUntil([this] { return servers().heard<P_CG_LOGIN>().size() == 3; }, 40);
  EXPECT_EQ(arrive(), first);
  restart();
  awaitTitle();
  tap("Play");
  waitFor("2 players");
  tap("btn_ok");
  EXPECT_NE(arrive(), first);
}

TEST_F(WholeStart, DataThatWasPublishedDuringARestartIsFetchedBeforeTheLogin) {
  const int64_t account = play();
  servers().cut();
  waitFor("The connection was lost");
  tap("OK");
  waitUntil([this] { return world().sceneName() == "scene_login"; }, 30);
  const int32_t published = global().patch_version + 1;
  servers().state<servers::ContentServer>().live()["patch_version"] = published;
  waitFor("There is an update.");
  tap("OK");
  waitUntil([this] { return world().sceneName() == "scene_splash"; });
  awaitTitle();
  EXPECT_EQ(util::GetSavedPatchVersion(), published);
  EXPECT_EQ(servers().heard<P_CG_LOGIN>().size(), 1u);
  EXPECT_EQ(play(), account);
}

TEST_F(WholeStart, ThePlatformsImageNoticesReachTheLobby) {
  const auto png = engine::Screen::draw().resized(320, 180).encodePng();
  servers().replace("/small.png", [png](const servers::WebRequest&) {
    return servers::WebReply{.body = std::string(png.begin(), png.end())};
  });
  const boost::json::object notice{{"image_path2", servers().address() + "/small.png"}};
  servers().replace("/image-notice/list", [notice](const servers::WebRequest&) {
    const boost::json::object result{{"count", 2}, {"imageNotice", boost::json::array{notice, notice}}};
    return servers::json({{"status", 1}, {"result", result}});
  });
  play();
  waitUntil([this] { return !servers().heard("/small.png").empty(); });
  pass(1);
  picture("lobby_with_image_notices");
  EXPECT_TRUE(sees("point1")) << "one for each notice";
  EXPECT_FALSE(sees("point2"));
}

TEST_F(WholeStart, WhoWaitsAtTheTitleLearnsThatTheServersAreShut) {
  boost::json::object& live = servers().state<servers::ContentServer>().live();
  pass(301);
  live["state"] = 1;
  live["patch_string"] = "Back at noon.";
  tap("Play");
  waitFor("Back at noon.");
}

struct KoreanTitle : Title {
  KoreanTitle() { language = "kr"; }
};

TEST_F(KoreanTitle, LeadsIntoTheLobby) {
  pass(1);
  picture("title_korean");
  tap("게임 시작");
  const int64_t account = arrive();
  EXPECT_EQ(account, player().id);
}

TEST_F(Title, InKoreaTheLobbyGoesOnOnlyWithAcceptedTerms) {
  TesslyController::instance()._DeviceMCC = "450";
  play();
  waitFor("terms of service");
  pass(0.5);
  picture("terms");
  tap("btn_cancel");
  pass(3);
  EXPECT_TRUE(servers().heard<P_CG_USER_RECOMMEND_INFO>().empty());
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitFor("terms of service");
  tap("I agree");
  waitUntil([this] { return !servers().heard<P_CG_USER_RECOMMEND_INFO>().empty(); });
  EXPECT_TRUE(TesslyController::instance().isAllowedEULA);
}

TEST_F(Title, MakesANewUser) {
  servers().options.account = servers::AccountKind::noUser;
  servers().delay<P_CG_CREATE_USER>(2);
  tap("Play");
  waitFor("Setting up");
  picture("title_new_user");
  const int64_t account = arrive();
  EXPECT_EQ(account, player().id);
  EXPECT_EQ(player().kind, servers::AccountKind::newPlayer);
  EXPECT_EQ(servers().heard<P_CG_CREATE_USER>().size(), 1u);
  EXPECT_EQ(servers().heard<P_CG_UPDATE_USER_MCC>().size(), 1u);
}

TEST_F(Title, WhoseUserCannotBeMadeMayTryAgain) {
  servers().options.account = servers::AccountKind::noUser;
  servers().refuse<P_CG_CREATE_USER>(PACKET_ERROR_CODE::ERROR_CREATE_USER);
  tap("Play");
  waitFor("The connection was lost");
  servers().restore();
  tap("btn_ok");
  waitUntil([this] { return canTap("Play"); });
  tap("Play");
  arrive();
  EXPECT_EQ(player().kind, servers::AccountKind::newPlayer);
}

TEST_F(Title, ADevelopersPanelLeadsStraightToAGameServer) {
  for (const auto& root : world().roots())
    root->forEach([](engine::Object& one) {
      if (one.name() == "Anchor_Fake") one.setActive(true);
    });
  servers().replace([](servers::Connection&, const P_CG_LOGIN&) {});
  type("input_id", "42");
  type("input_ip", "127.0.0.1");
  type("input_port", std::to_string(servers().port(servers::Service::game)));
  picture("title_developer");
  hold("btn_inputLogin", 0.6);
  ASSERT_EQ(servers().heard<P_CG_LOGIN>().size(), 1u);
  EXPECT_EQ(servers().heard<P_CG_LOGIN>()[0].accountSeq, 42);
}

}  // namespace
