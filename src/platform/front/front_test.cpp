// Notices, sharing, reminders, analytics and the small questions about the device.
#include <filesystem>

#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/privileges.h"
#include "app/tessly_notice.h"
#include "core/deployment.h"
#include "core/time_manager.h"
#include "engine/files.h"
#include "engine/settings.h"
#include "match/script/test_script.h"
#include "net/messages/friends.h"
#include "net/messages/login.h"
#include "platform/desktop/back_end.h"
#include "platform/front/analytics.h"
#include "platform/front/encrypter.h"
#include "platform/front/local_push.h"
#include "platform/front/notice_args.h"
#include "platform/front/player_helpers.h"
#include "platform/front/promotions.h"
#include "platform/front/share.h"
#include "platform/front/tessly_controller.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/scene_message_ex.h"

namespace {

using testing::ElementsAre;
using Front = Playing;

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
  for (int n = 0; n < 3; ++n)
    Brevant::TesslyNotice::Instance().imageNotice.emplace_back(Tessly::Json(
        boost::json::object{{"image_path", servers().address() + "/notice.png?n=" + std::to_string(n)}}));
  open({.popupType = PopupType::IMG_NOTICE, .arg = ImageNoticeArg{.CurIndex_ = 1, .MaxIndex_ = 2}});
  picture("notice_images"), tap("Next"), tap("Next"), tap("checkbox"), tap("btn_cancel");
  std::string order;
  for (const auto& request : servers().heard("/notice.png")) order += request.text("n");
  EXPECT_EQ(order, "120");
  EXPECT_TRUE(engine::settings::has("LOBBY_NOTIFICATION_CHECK_TIME"));
}

TEST_F(Front, ASharedPictureIsSavedAndRewardedOnce) {
  desktop::replace("System.shareFile", desktop::returns(true));
  const auto share = [this](const char* button) {
    ShareController::instance().Share({}, SNS_REWARD_TYPE::SNS_REWARD_BATTLE_RESULT, {});
    ShareController::instance().Share({}, SNS_REWARD_TYPE::SNS_REWARD_RANK, {});
    pass(1.5);
    EXPECT_EQ(popups(), 1);
    EXPECT_TRUE(shows("Show off your match"));
    picture("share"), tap(button);
    return servers().heard<P_CG_USE_SNS_REWARD>().size();
  };
  const auto hasPicture = [] {
    for (const auto& file : std::filesystem::directory_iterator(engine::files::persistentData()))
      if (file.path().extension() == ".png") return true;
    return false;
  };
  EXPECT_EQ(share("btn_close"), 0u);
  EXPECT_FALSE(hasPicture());
  EXPECT_EQ(share("btn_ok"), 1u);
  EXPECT_TRUE(hasPicture());
  EXPECT_EQ(share("btn_ok"), 1u);
}

TEST_F(ScriptedMatch, ShowsItsPictureForSharingAndTheGuideToAnotherAccount) {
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
  desktop::replace("AuthPlugin.Logout", desktop::failure(-1));
  tap("btn_ok");
  EXPECT_EQ(servers().heard<P_CG_LOG_OTHER_LOGIN>().size(), 1u);
  EXPECT_TRUE(shows("could not be logged out"));
  EXPECT_FALSE(engine::settings::has("ORDER_ACCOUNT"));
}

TEST_F(Front, RemindersFollowTheirRules) {
  const int64_t now = TimeManager::GetCurrntUTCTime(), week = 604800;
  using Tournament = ReminderFacts::Tournament;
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
    SCOPED_TRACE(&one - cases);
    int32_t planned = 0;
    desktop::replace("MessagePlugin.SendLocalPush", [&](const desktop::Call& call) {
      planned = int32_t(call.integer(0));
      return desktop::nothing;
    });
    reminderFacts() = one.facts;
    engine::settings::setInt("PushSet", one.isPushOn ? 0 : 2);
    LocalPushController::PushContentsOn();
    EXPECT_EQ(planned, one.planned);
  }
  desktop::restore();
}

TEST_F(Front, ThePushStatusIsSettledWithEachSignIn) {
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
    desktop::replace("MessagePlugin.UpdateAdPushStatus",
                     [&](const desktop::Call&) { return ++updates, desktop::failure(-1); });
    desktop::replace("AuthPlugin.ShowKRAgreeAdPushUI",
                     [&](const desktop::Call&) { return ++questions, desktop::success(); });
    TesslyController::instance().Login();
    waitUntil([&] { return !TesslyController::instance().tesslyLoginConnecting && popups() == 0; });
    EXPECT_EQ(updates, one.updates);
    EXPECT_EQ(questions, one.questions);
  }
  desktop::restore();
}

TEST_F(Front, NoAnswerAboutTheStorageHoldsUpTheStart) {
  int asked = 0;
  desktop::replace("System.SDK_INT", desktop::returns(int64_t(23)));
  desktop::replace("PermissionPlugin.IsPermissionGranted", desktop::returns(false));
  desktop::replace("PermissionPlugin.ShowDetailPermissionView",
                   [&](const desktop::Call&) { return ++asked, desktop::notSupported(); });
  TesslyController::instance().ProcessPermission();
  EXPECT_FALSE(TesslyController::instance()._isAllowedPermission);
  waitUntil([] { return TesslyController::instance()._isAllowedPermission; });
  EXPECT_EQ(asked, 1);
  desktop::restore();
}

TEST_F(Front, ATutorialIsDoneByItsFlagOrByTheVersionServersWord) {
  privileageInfo().tutorial = {0, 1, 0};
  GameGlobal::Instance().patch_TutorialPassList = {2};
  EXPECT_FALSE(SceneMessageEx::IsTutorialCompleted("tutorial_first_match"));
  EXPECT_TRUE(SceneMessageEx::IsTutorialCompleted("tutorial_cards"));
  EXPECT_TRUE(SceneMessageEx::IsTutorialCompleted("tutorial_enhance"));
  expectError("NULL tutorialName:nothing");
  EXPECT_TRUE(SceneMessageEx::IsTutorialCompleted("nothing"));
}

TEST_F(Front, AnalyticsNameTheirEvents) {
  std::vector<std::string> names;
  AttributionController::make();
  const auto listening = AttributionController::instance()->sent.listen(
      [&](const std::string& name, const AttributionController::Values&) { names.push_back(name); });
  RUVPluginHelper::SendEvent_LevelUp(6), RUVPluginHelper::SendEvent_LevelUp(99);
  RUVPluginHelper::SendEvent(InAppLog::Hardcore_Game_Start), RUVPluginHelper::SendEvent(InAppLog::Into_Lobby);
  EXPECT_THAT(names, ElementsAre("af_level_achieved", "level_complete_99", "Into_Lobby"));
}

TEST_F(Front, BannersAreReadByTheirCount) {
  deployment().values["NuboServer"] = servers().address();
  for (const int count : {0, 2}) {
    servers().replace("/banner/list", [count](const servers::WebRequest&) {
      const boost::json::object banner{{"idx", 4}};
      return servers::json({{"result", {{"count", count}, {"banner", boost::json::array{banner, banner}}}}});
    });
    const auto sent = WebNetworkMgr::SendBanner();
    waitUntil([&] { return sent.done(); });
    EXPECT_EQ(std::ssize(sent.value()->lstItem), count);
  }
}

TEST(DeviceChecks, ReadLanguagesAndSizes) {
  const std::pair<const char*, int32_t> languages[] = {{"kr", 0}, {"fr", 1},    {"ja", 2},
                                                       {"zh", 3}, {"zh-TW", 4}, {"zh-Hans-CN", 3}};
  for (const auto& [code, language] : languages) EXPECT_EQ(util::GetTesslyLanguage(code), language) << code;
  EXPECT_EQ(util::GetMB(1572864), "1.5");
  EXPECT_EQ(util::GetMB(131072), "0.12");
}

TEST(Encrypter, GivesBackAllOfAText) {
  EXPECT_THROW(Encrypter::Encrypt("no key"), std::runtime_error);
  deployment().values["tessly_key"] = std::string(32, 'k');
  for (const std::string text : {"", "sixteen letters.", "주사위와 a longer text than one block"})
    EXPECT_EQ(Encrypter::Decrypt(Encrypter::Encrypt(text)), text);
}

}  // namespace
