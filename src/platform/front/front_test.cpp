// Sign-in, notices, sharing, reminders, analytics, and the platform's pages and services.
#include <filesystem>

#include "app/game_global.h"
#include "app/holdings.h"
#include "app/tessly_notice.h"
#include "core/deployment.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"
#include "engine/files.h"
#include "engine/main_thread.h"
#include "engine/settings.h"
#include "match/script/test_script.h"
#include "net/messages/friends.h"
#include "net/messages/login.h"
#include "net/messages/missions.h"
#include "net/messages/shop.h"
#include "net/messages/tournament.h"
#include "platform/desktop/back_end.h"
#include "platform/front/analytics.h"
#include "platform/front/encrypter.h"
#include "platform/front/game_services.h"
#include "platform/front/local_push.h"
#include "platform/front/notice_args.h"
#include "platform/front/player_helpers.h"
#include "platform/front/promotions.h"
#include "platform/front/share.h"
#include "platform/front/tessly_controller.h"
#include "platform/sdk/json.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"
#include "widgets/label.h"

namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using Front = Playing;

// Gives the second argument of the recorded ShowWebviewByUI calls, in the order of the calls. A
// test has to call desktop::recordCalls() before the pages are opened.
std::vector<std::string> pagesOpened() {
  std::vector<std::string> addresses;
  for (const desktop::Call& call : desktop::heard("CommonPlugin.ShowWebviewByUI"))
    addresses.push_back(call.text(1));
  return addresses;
}

// The argument "top" selects the upper of the two layouts. Nothing is tapped here, so the popup
// has to be gone after 3.5 seconds by its own doing.
TEST_F(Front, ARealtimeNoticeGoesByItself) {
  open({.popupType = PopupType::REALTIME_NOTICE,
        .arg = RealtimeNoticeArg{"Double experience until midnight!", "top"},
        .isLock = false});
  picture("notice_realtime");
  EXPECT_TRUE(sees("pivotTopType"));
  EXPECT_FALSE(sees("pivotCenterType"));
  pass(3.5);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Front, ImageNoticesArePagedRoundAndCanBeSilenced) {
  const auto png = engine::Screen::draw().resized(64, 36).encodePng();
  servers().replace("/notice.png", [&](const servers::WebRequest&) {
    return servers::WebReply{.body = std::string(png.begin(), png.end())};
  });
  // The three addresses differ just in n, which lets the recorded requests tell later which notice
  // was loaded.
  for (int n = 0; n < 3; ++n)
    Brevant::TesslyNotice::Instance().imageNotice.emplace_back(Tessly::Json(
        boost::json::object{{"image_path", servers().address() + "/notice.png?n=" + std::to_string(n)}}));
  // MaxIndex is the last index and not the number of notices: with three of them it is 2. Paging
  // starts at 1.
  open({.popupType = PopupType::IMG_NOTICE, .arg = ImageNoticeArg{.CurIndex = 1, .MaxIndex = 2}});
  // The checkbox has to be ticked before the popup is closed, since the setting checked at the end
  // depends on it.
  picture("notice_images"), tap("Next"), tap("Next"), tap("checkbox"), tap("btn_cancel");
  std::string order;
  for (const auto& request : servers().heard("/notice.png")) order += request.text("n");
  // Notice 1 is shown first, Next leads to 2, and another Next wraps round to 0, so the pictures
  // are requested in the order 1, 2, 0.
  EXPECT_EQ(order, "120");
  EXPECT_TRUE(engine::settings::has("LOBBY_NOTIFICATION_CHECK_TIME"));
}

TEST_F(Front, ASharedPictureIsSavedAndRewardedOnce) {
  desktop::replace("System.shareFile", desktop::returns(true));
  // Shares, answers the popup with the given button, and returns how many reward requests the
  // server has heard so far. That number is a running total and not the count of this one round.
  const auto share = [this](const char* button) {
    // Two requests to share follow each other directly, yet a single popup may come of them.
    ShareController::instance().Share({}, SNS_REWARD_TYPE::SNS_REWARD_BATTLE_RESULT, {});
    ShareController::instance().Share({}, SNS_REWARD_TYPE::SNS_REWARD_RANK, {});
    pass(1.5);
    EXPECT_EQ(popups(), 1);
    EXPECT_TRUE(shows("Show off your match"));
    picture("share"), tap(button);
    return servers().heard<P_CG_USE_SNS_REWARD>().size();
  };
  // Looks for a PNG directly in the persistent data folder, without going into its subfolders.
  const auto hasPicture = [] {
    for (const auto& file : std::filesystem::directory_iterator(engine::files::persistentData()))
      if (file.path().extension() == ".png") return true;
    return false;
  };
  // Closing the popup must neither ask for the reward nor leave a picture behind. This has to be
  // checked before the first btn_ok, which does save one.
  EXPECT_EQ(share("btn_close"), 0u);
  EXPECT_FALSE(hasPicture());
  EXPECT_EQ(share("btn_ok"), 1u);
  EXPECT_TRUE(hasPicture());
  // The total stays at 1, so the second completed sharing has sent no further request for a
  // reward.
  EXPECT_EQ(share("btn_ok"), 1u);
}

TEST_F(Front, SharingForAFreeChargeFillsTheWallet) {
  desktop::replace("System.shareFile", desktop::returns(true));
  // The reply moves limitchargetime_free to the present, which uses up the free charge, and
  // carries the new wallet amount of 1234.
  servers().replace([](servers::Connection& connection, const P_CG_USE_FREE_CHARGE&) {
    P_GC_USE_FREE_CHARGE reply;
    reply.walletInfo.vey_value = 1234;
    reply.chargeInfo.limitchargetime_free = now();
    connection.send(reply);
  });
  // A time of 0 lies far in the past, so the first round finds a free charge available.
  holdings().userChargeInfo.limitchargetime_free = 0;
  for (int round = 0; round < 2; ++round) {
    ShareController::instance().Share({}, ShareController::ShareType::VEY, {});
    pass(1.5), tap("btn_ok");
  }
  // Both rounds go through the same popup and button, but just the first may reach the server.
  EXPECT_EQ(servers().heard<P_CG_USE_FREE_CHARGE>().size(), 1u) << "none was left for the second";
  EXPECT_EQ(global().WalletInfo.vey_value, 1234);
}

// A type of its own gives these tests a suite with ScriptedMatch as its base. GoogleTest demands
// that all tests of one suite share the same fixture class.
struct SharingInAMatch : ScriptedMatch {};

TEST_F(SharingInAMatch, TheResultShowsWhatSharingEarnsUntilItIsShared) {
  desktop::replace("System.shareFile", desktop::returns(true));
  begin();
  // Ends the match with player 1 as the winner, which brings up the result screen.
  send("GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=1");
  pass(12), picture("share_result");
  // This is an ASSERT because the next line dereferences the label and would crash without it.
  ASSERT_TRUE(shown("cpature_reward", "reward_dia/Label"));
  EXPECT_EQ(shown("cpature_reward", "reward_dia/Label")->get<widget::Label>()->text(), "+5");
  tap("btn_share"), pass(1.5), picture("share_result_popup");
  tap("COMMON_POPUP_SCREENSHOT", "Anchor/btn_ok");
  while (engine::tasksElsewhere() > 0) world.frame(0);  // encoding the picture takes real time
  // Saving and rewarding go on once the encoding is done, so the game gets another second before
  // the result screen is checked.
  pass(1);
  // The button stays for sharing again, while the display of the reward has to disappear.
  EXPECT_TRUE(shown("btn_share"));
  EXPECT_FALSE(shown("cpature_reward", "bg") || shown("morrowvane"));
}

// Both popups are opened while a match is running, the second on top of the state the first has
// left; neither may depend on the lobby.
TEST_F(SharingInAMatch, ShowsItsPictureForSharingAndTheGuideToAnotherAccount) {
  begin();
  util::ShowOtherAccountPopup();
  pass(0.5), picture("other_account_match");
  EXPECT_TRUE(shown("POPUP_other_account"));
  ShareController::instance().Share({}, SNS_REWARD_TYPE::SNS_REWARD_BATTLE_RESULT, {});
  pass(1.5), picture("share_match");
  EXPECT_TRUE(shown("COMMON_POPUP_SCREENSHOT"));
}

TEST_F(Front, TheGuideToAnotherAccountTurnsRoundAndLogsOut) {
  util::ShowOtherAccountPopup();
  pass(0.5), picture("other_account"), tap("btn_prev");
  EXPECT_TRUE(shows("are waiting there"));
  // The logout is made to fail, so that the path can be checked on which the player stays signed
  // in.
  desktop::replace("AuthPlugin.Logout", desktop::failure(-1));
  tap("btn_ok");
  // The server is told once even though the logout fails. The player sees a message, and
  // ORDER_ACCOUNT must not be left behind in the settings.
  EXPECT_EQ(servers().heard<P_CG_LOG_OTHER_LOGIN>().size(), 1u);
  EXPECT_TRUE(shows("could not be logged out"));
  EXPECT_FALSE(engine::settings::has("ORDER_ACCOUNT"));
}

TEST_F(Front, RemindersFollowTheirRules) {
  const int64_t now = ::now(), week = 604800;
  using Tournament = ReminderFacts::Tournament;
  // The cases come in pairs around a limit. An expedition that ends in 65 seconds is planned and
  // one in 64 is not; a guild joined exactly 604800 seconds ago counts, and one second less does
  // not. The last two differ in playerStage alone: 2 equals the stage and is planned, 1 is not.
  const struct {
    ReminderFacts facts;
    bool isPushOn;
    int32_t planned;  // 0: none
  } cases[] = {{{.expeditionEndTime = now + 65}, true, 70000},
               {{.expeditionEndTime = now + 64}, true, 0},
               {{.expeditionEndTime = now + 65}, false, 0},
               {{.guildDispatch = {{now + 900, now - week}}}, true, 100000},
               {{.guildDispatch = {{now + 900, now - week + 1}}}, true, 0},
               {{.tournament = Tournament{1, 3, 2, now + 900}}, false, 40000},
               {{.tournament = Tournament{1, 2, 2, now + 900, 2, 0}}, true, 40000},
               {{.tournament = Tournament{1, 2, 2, now + 900, 1, 0}}, true, 0}};
  for (const auto& one : cases) {
    // The distance from the start of the array is the index of the case, which then appears in a
    // failure's message.
    SCOPED_TRACE(&one - cases);
    // Starts at 0 in each round, because the handler below is not called at all when nothing is
    // planned.
    int32_t planned = 0;
    desktop::replace("MessagePlugin.SendLocalPush", [&](const desktop::Call& call) {
      // Argument 0 is the reminder's id. It tells the kinds apart, for example 70000 for the
      // expedition and 100000 for the guild dispatch.
      planned = int32_t(call.integer(0));
      return desktop::nothing;
    });
    reminderFacts() = one.facts;
    engine::settings::setInt("PushSet", one.isPushOn ? 0 : 2);
    LocalPushController::PushContentsOn();
    EXPECT_EQ(planned, one.planned);
  }
  // The last handler holds a reference to a local variable of the loop that no longer exists, so
  // it must not stay in place.
  desktop::restore();
}

TEST_F(Front, ATournamentsNextStageIsRemindedOfUntilItIsCancelled) {
  const int64_t now = ::now();
  P_GC_TOURNAMENT_INFO info;
  info.maxStageCount = 1;
  // Registration ended 100 seconds ago and the first stage begins in 900, so the tournament is
  // waiting for its matches.
  info.timestampForRegistrationBegin = now - 200, info.timestampForRegistrationEnd = now - 100;
  info.timestampForDoingMatchBegin = info.timestampForStageBegin[0] = now + 900;
  info.timestampForDoingMatchEnd = info.timestampForStageEnd[0] = now + 1500;
  info.timestampForShowResultBegin = now + 1500, info.timestampForShowResultEnd = now + 2000;
  servers().replace([](servers::Player& player, const P_CG_TOURNAMENT_PLAYER_INFO&) {
    P_GC_TOURNAMENT_PLAYER_INFO play;
    // The player has a place, index 0, in stage 1. Without a matching stage and an index of at
    // least 0 no reminder is due before the stage begins.
    play.tindex = 0, play.stage = 1;
    player.send(play);
  });
  desktop::recordCalls();
  player().send(info), pass(0.5);
  // Argument 2 is the delay in seconds. The tolerance of 2 allows for the time that passes between
  // building the message and planning.
  EXPECT_NEAR(desktop::heard("MessagePlugin.SendLocalPush").at(0).integer(2), 900, 2);
  player().send(P_GC_TOURNAMENT_CANCEL()), pass(0.5);
  // Planning anew starts with a cancellation, so a cancellation as the very last call shows that
  // no new reminder followed it.
  EXPECT_EQ(desktop::heard("MessagePlugin.").back().method, "CancelLocalPush");
}

TEST_F(Front, ANewcomersRemindersThatLieAheadTakeTheFirstIds) {
  const auto rows = tables().GetNewbieLocalPushInfoList(1);
  ASSERT_EQ(rows.size(), 3u);
  // Places the present 100 seconds after the first row's time, so that this row is already over.
  const int64_t since = rows[0]->pushSecond + 100;
  // The 500 in begin_time and in start_second cancel out: a row's time becomes now - since +
  // pushSecond. For row 0 that is now - 100, which is skipped.
  reminderFacts().newbieMission = {{1, now() - since + 500, 500}};
  engine::settings::setInt("PushSet", 2);
  desktop::recordCalls();
  LocalPushController::SetPushNewbieMission();
  const auto planned = desktop::heard("MessagePlugin.SendLocalPush");
  // Two of the three rows remain. Each has to lie at least 165 seconds after the first, or it
  // would fall under the shortest delay of 65.
  ASSERT_EQ(planned.size(), 2u);
  for (const int n : {0, 1}) {
    // Ids count the reminders used and not the rows, so row 1 gets 80000 and row 2 gets 80001.
    EXPECT_EQ(planned[n].integer(0), 80000 + n);
    EXPECT_EQ(planned[n].integer(2), rows[n + 1]->pushSecond - since);
    EXPECT_THAT(planned[n].text(4), HasSubstr(util::NickName()));
  }

  LocalPushController::SetLocalPush_AddMinute(7, "title", "text", 10);
  // Ten minutes are 600 seconds, but the target loses its seconds, which leaves 541 to 600. The
  // range 570 ± 31 covers that whatever the second at which the test runs.
  EXPECT_NEAR(desktop::heard("MessagePlugin.SendLocalPush").back().integer(2), 570, 31);
}

TEST_F(Front, ANoticeLeadsToThePlayersPageOrToItsOwn) {
  TesslyController& platform = TesslyController::instance();
  auto& notices = Brevant::TesslyNotice::Instance().imageNotice;
  notices.clear();
  // The three notices have an idx and the top mark, an address of their own, and nothing at all.
  for (const char* notice : {R"({"idx":7,"is_top":1})", R"({"url":"https://example.org/own"})", "{}"})
    notices.emplace_back(Tessly::Json::parse(notice));
  desktop::replace("CommonPlugin.ShowWebviewByUI", desktop::success());
  desktop::recordCalls();
  platform.WebViewURL.clear();
  platform.ShowWebView();
  platform.WebViewURL = "https://example.org/news";
  platform.ShowWebView();
  for (const int index : {0, 1, 2, 9}) platform.ShowWebView(index);
  // Six calls open four pages: the one with an empty WebViewURL opens none, and of the indexes 2
  // and 9 just one does, again with idx 7.
  EXPECT_THAT(pagesOpened(), ElementsAre(testing::AllOf(HasSubstr("news?gcode="), EndsWith("&platform=1")),
                                         EndsWith("&idx=7"), "https://example.org/own", EndsWith("&idx=7")));
}

TEST_F(Front, AnItemsMovieIsOpenedOneAtATime) {
  using ITEM = Define::ITEM_TYPE;
  // Writes into the loaded tables themselves, so that item 1 is the only row with an address.
  for (const CharacterBookInfo& row : tables()._characterBookInfoList)
    const_cast<CharacterBookInfo&>(row).web_desc_param = row.iteminfo_id == 1 ? "https://example.org/m" : "";
  desktop::replace("CommonPlugin.ShowWebviewByUI", desktop::success());
  desktop::recordCalls();
  const auto show = [](int32_t id) { util::OpenWebMovie(util::GetMovieUrl(ITEM::ITEM_TYPE_CHARACTER, id)); };
  // Item 2 has an empty address and 999 is expected to give none. The second call for item 1 comes
  // too soon after the first, so a single page opens.
  show(2), show(999), show(1), show(1);
  EXPECT_THAT(pagesOpened(), ElementsAre("https://example.org/m/en/char_1_en.mp4"));
  // After 0.2 seconds the same movie may be opened again, which makes two pages in all.
  pass(0.2), show(1);
  EXPECT_EQ(pagesOpened().size(), 2u);
}

TEST_F(Front, TheStoresServicesHearOnlyOfThoseSignedInThere) {
  for (const bool isSignedIn : {false, true}) {
    desktop::replace("PlayGamePlugin.IsAuthenticated", desktop::returns(isSignedIn));
    desktop::recordCalls();
    GPGSController::Leaderboard_SetScore(5), GPGSController::Achievement_Unlock("first_win");
    GPGSController::ShowAchievement(), GPGSController::ShowLeaderBoard();
    pass(0.2);
    // size_t(isSignedIn) is 0 or 1, so one line checks both rounds: silence when signed out,
    // exactly one call when signed in.
    for (const std::string call :
         {"ReportScore", "ReportProgress", "ShowAchievementsByUI", "ShowLeaderboardByUI"})
      EXPECT_EQ(desktop::heard("PlayGamePlugin." + call).size(), size_t(isSignedIn)) << call;
  }
}

TEST_F(Front, AnAchievementOfAMissionIsReportedOnce) {
  desktop::replace("PlayGamePlugin.IsAuthenticated", desktop::returns(true));
  desktop::recordCalls();
  P_GC_REWARD_USER_MISSION_ACHIEVE told;
  player().send(told), pass(0.5);
  // A message whose google field is empty must not reach the store; the same message with a key
  // must.
  EXPECT_TRUE(desktop::heard("PlayGamePlugin.ReportProgress").empty());
  told.google = "first_win";
  player().send(told), pass(0.5);
  EXPECT_EQ(desktop::heard("PlayGamePlugin.ReportProgress").size(), 1u);
}

TEST_F(Front, ThePushStatusIsSettledWithEachSignIn) {
  // Each case pairs the reply about the push status with the calls that should follow. Status -1
  // leads to an update, 0 to a question, and 2 or a failed request to neither.
  const struct {
    desktop::Reply status;
    size_t updates, questions;
  } cases[] = {{desktop::success({{"status", -1}}), 1, 0},
               {desktop::success({{"status", 0}}), 0, 1},
               {desktop::success({{"status", 2}}), 0, 0},
               {desktop::failure(-1), 0, 0}};
  for (const auto& one : cases) {
    SCOPED_TRACE(&one - cases);
    size_t updates = 0, questions = 0;
    desktop::replace("MessagePlugin.RequestPushStatus", one.status);
    // Counts the call and then reports a failure, so the sign-in also has to finish when the
    // update does not succeed.
    desktop::replace("MessagePlugin.UpdateAdPushStatus",
                     [&](const desktop::Call&) { return ++updates, desktop::failure(-1); });
    desktop::replace("AuthPlugin.ShowKRAgreeAdPushUI",
                     [&](const desktop::Call&) { return ++questions, desktop::success(); });
    TesslyController::instance().Login();
    // The sign-in runs over several frames. The counts are final once it no longer connects and
    // its popups are gone.
    waitUntil([&] { return !TesslyController::instance().tesslyLoginConnecting && popups() == 0; });
    EXPECT_EQ(updates, one.updates);
    EXPECT_EQ(questions, one.questions);
  }
  // The handlers refer to counters that lived inside the loop, so they are taken away here.
  desktop::restore();
}

TEST_F(Front, NoAnswerAboutTheStorageHoldsUpTheStart) {
  int asked = 0;
  desktop::replace("System.SDK_INT", desktop::returns(int64_t(23)));
  desktop::replace("PermissionPlugin.IsPermissionGranted", desktop::returns(false));
  // The view for the permission answers that it is not supported, which must count as an end of
  // the question and not as something to wait for.
  desktop::replace("PermissionPlugin.ShowDetailPermissionView",
                   [&](const desktop::Call&) { return ++asked, desktop::notSupported(); });
  TesslyController::instance().ProcessPermission();
  // Checked right after the call, before frames have passed: the permission is not yet settled at
  // this point.
  EXPECT_FALSE(TesslyController::instance()._isAllowedPermission);
  waitUntil([] { return TesslyController::instance()._isAllowedPermission; });
  EXPECT_EQ(asked, 1);
  desktop::restore();
}

TEST_F(Front, AnalyticsNameTheirEvents) {
  std::vector<std::string> names;
  AttributionController::Values values;
  AttributionController::make();
  const auto listening = AttributionController::instance()->sent.listen(
      [&](const std::string& name, const AttributionController::Values& with) {
        names.push_back(name), values.insert(with.begin(), with.end());
      });
  // The two level-ups together give af_level_achieved and level_complete_99.
  RUVPluginHelper::SendEvent_LevelUp(6), RUVPluginHelper::SendEvent_LevelUp(99);
  RUVPluginHelper::SendEvent(InAppLog::AdView, ADVERTISING_TYPE::AD_GUILD_RAID_TICKET);
  RUVPluginHelper::SendEvent(InAppLog::Hardcore_Game_Start), RUVPluginHelper::SendEvent(InAppLog::Into_Lobby);
  EXPECT_THAT(names, ElementsAre("af_level_achieved", "level_complete_99", "af_ad_view", "Into_Lobby"));
  EXPECT_EQ(values["af_adrev_ad_type"], "AD_GUILD_RAID_TICKET");
}

TEST_F(Front, BannersAreReadByTheirCount) {
  deployment().values["NuboServer"] = servers().address();
  for (const int count : {0, 2}) {
    servers().replace("/banner/list", [count](const servers::WebRequest&) {
      // The array holds two banners in both rounds while count says 0 or 2. The list has to follow
      // count, so the first round must come out empty.
      const boost::json::object banner{{"idx", 4}};
      return servers::json({{"result", {{"count", count}, {"banner", boost::json::array{banner, banner}}}}});
    });
    const auto sent = WebNetworkMgr::SendBanner();
    waitUntil([&] { return sent.done(); });
    EXPECT_EQ(std::ssize(sent.value()->lstItem), count);
  }
}

TEST(Encrypter, GivesBackAllOfAText) {
  // Relies on no key being set yet, so it has to come before the line that sets one.
  EXPECT_THROW(Encrypter::Encrypt("no key"), std::runtime_error);
  deployment().values["tessly_key"] = std::string(32, 'k');
  for (const std::string text : {"", "sixteen letters.", "주사위와 a longer text than one block"})
    EXPECT_EQ(Encrypter::Decrypt(Encrypter::Encrypt(text)), text);
}

}  // namespace
