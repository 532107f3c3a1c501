#include "app/game_global.h"
#include "core/game_state.h"
#include "core/player_options.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "lobby/settings/push_permission.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "platform/desktop/back_end.h"
#include "platform/sdk/consent.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_types.h"

namespace {

struct Settings : Playing {
  void openSettings() { open(PopupType::OPTION); }
  // The music is muted while the panel is still open, and `leaveBy` then decides whether that
  // lasts: the close button takes it back, the OK button keeps it.
  void muteMusic(const char* leaveBy) {
    tap("option_BGM/Button");
    tap(text::of("BGM_Mute"));
    EXPECT_TRUE(SoundManager::MuteBGM()) << "a choice is heard at once";
    picture("settings_music");
    tap(leaveBy);
  }
};

TEST_F(Settings, OfferThePrivacyFormOnlyToThoseWhoAreAskedForConsent) {
  openSettings();
  EXPECT_FALSE(sees("option_gdpr"));
  back();
  const auto consented = static_cast<int32_t>(ConsentInformation::Status::Obtained);
  desktop::replace("ConsentPlugin.ConsentStatus", desktop::returns(consented));
  // Both messages are announced ahead of the tap, since showing the form ends in an error here.
  // The call itself must still have been made, and exactly once.
  expectError("] ShowPrivacyOptionsForm");
  expectError("form with error: Not Supported");
  openSettings();
  tap("option_gdpr/Button");
  picture("settings_privacy");
  EXPECT_EQ(desktop::heard("ConsentPlugin.ShowPrivacyOptionsForm").size(), 1u);
}

TEST_F(Settings, MutedSoundAndAnotherLanguageSurviveARestart) {
  openSettings();
  picture("settings_options");
  tap("option_SoundEffect/on_off_bt");
  muteMusic("POPUP_BGM/btn_close");
  EXPECT_FALSE(SoundManager::MuteBGM()) << "it was only tried";
  muteMusic("POPUP_BGM/btn_ok");

  // Read before the language changes. After the restart `text::of` would give the Korean title,
  // and the check that the English one is gone would look for the wrong words.
  const std::string englishTitle = text::of("option_title");
  tap("option_language/Button");
  tap("btn_kr");
  picture("settings_language");
  tap("POPUP_LANGUAGE/btn_ok");
  restart();

  EXPECT_TRUE(SoundManager::MuteBGM());
  EXPECT_TRUE(SoundManager::MuteEffectSound());
  EXPECT_EQ(ResourceManager::LangType(), ResourceManager::LANGUAGE_TYPE::LT_KOREAN);
  openSettings();
  EXPECT_FALSE(shows(englishTitle));
  picture("settings_korean");
}

TEST_F(Settings, TheServerLearnsWhatConcernsTheProfileAndTheDeviceKeepsTheGraphics) {
  // Only a change from this value is checked later, so it doesn't matter which way the switch
  // stood at first.
  const bool wasFindable = player().userInfo.friend_search_flag;
  openSettings();
  tap("option_Permission/on_off_bt");
  tap("option_Picture/on_off_bt");
  EXPECT_EQ(player().userInfo.sex, Define::SEX_TYPE::SEX_TYPE_PRIVATE) << "nobody has asked yet";
  tap("detailoptionBtn");
  tap("radio/man");
  // Two choices in a row, of which the last has to win: the server must end with PRIVATE.
  tap("option_13/radio/open");
  tap("option_13/radio/close");
  tap("radio/low");
  picture("settings_details");
  EXPECT_NE(player().userInfo.friend_search_flag, wasFindable);
  EXPECT_TRUE(player().userInfo.picture_reject_flag);
  // The client's own copy has to agree with the server's record already now, without a new login.
  EXPECT_TRUE(global().OwnerInfo.picture_reject_flag);
  EXPECT_EQ(player().userInfo.sex, Define::SEX_TYPE::SEX_TYPE_MALE);
  EXPECT_EQ(player().userInfo.detail_info_type, Define::DETAIL_INFO_TYPE::DETAIL_INFO_TYPE_PRIVATE);
  EXPECT_EQ(options::graphics.get(), options::Graphics::low);

  // The option is the opposite of the server's flag: photos on means `picture_reject_flag` is
  // false. Here the two contradict each other, and after the login the server's word must win, so
  // the option is false again.
  options::profilePhotos.set(true);  // as on another device
  restart();
  EXPECT_FALSE(options::profilePhotos);
  EXPECT_TRUE(player().userInfo.picture_reject_flag);
}

TEST_F(Settings, ASwitchThatTheServerRefusesIsToldAgain) {
  const bool wasFindable = player().userInfo.friend_search_flag;
  openSettings();
  servers().refuse<P_CG_UPDATE_USER_INFO>(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION);
  tap("option_Permission/on_off_bt");
  // One second is enough for the refusal to arrive. After `restore` nothing is tapped any more, so
  // the later change can only come from the client sending the switch again by itself.
  pass(1);
  EXPECT_EQ(player().userInfo.friend_search_flag, wasFindable);
  servers().restore();
  pass(5);
  EXPECT_NE(player().userInfo.friend_search_flag, wasFindable);
}

TEST_F(Settings, TheBackKeyClosesAPanelBeforeThePopup) {
  desktop::replace("System.hasSystemFeature", desktop::returns(false));  // as on a phone
  openSettings();
  tap("gameInfoBtn");
  picture("settings_about");
  tap("btn_account_connect");
  // The page behind `gameInfoBtn` takes no press of its own: the first uncovers the connect
  // button, the second closes the whole popup and leaves none.
  back();
  EXPECT_TRUE(canTap("btn_account_connect"));
  back();
  EXPECT_EQ(popups(), 0);
}

TEST_F(Settings, PagesOpenInThePlatformsBrowser) {
  // `System.openURL` isn't replaced in this test, so recording is switched on before the tap that
  // calls it.
  desktop::recordCalls();
  openSettings();
  tap("gameInfoBtn");
  EXPECT_FALSE(sees("btn_rulebook")) << "its page is switched off";
  tap("btn_provision");
  const auto opened = desktop::heard("System.openURL");
  // An assertion rather than an expectation, as `opened[0]` mustn't be read from an empty list.
  ASSERT_EQ(opened.size(), 1u);
  EXPECT_THAT(opened[0].text(0), testing::EndsWith("/terms"));
}

TEST_F(Settings, APageWithoutABrowserIsToldWithItsAddress) {
  desktop::useBrowser([](const std::string&) { return false; });
  openSettings();
  tap("gameInfoBtn");
  tap("btn_provision");
  waitFor("/terms");
  pass(0.5);
  picture("settings_no_browser");
  tap("@platform_copy_address");
  waitFor("@platform_address_copied");
  tap("btn_cscenter");
  // Waiting for the address first makes the next check mean something: the message is on screen,
  // and the query is missing from it.
  waitFor("/help");
  EXPECT_FALSE(shows("?user=")) << "the player's number isn't shown around";
  back();
  EXPECT_TRUE(canTap("btn_cscenter"));
}

TEST_F(Settings, TheAccountsScreenSaysWhereAGuestIsKept) {
  openSettings();
  tap("gameInfoBtn");
  tap("btn_profile");
  waitFor("@platform_account_guest");
  pass(0.5);
  picture("settings_account");
  tap("OK");
  // Without the phone's answer the button leads straight to the message about guests. With it,
  // further down, a popup of its own comes first and has to be agreed to.
  tap("btn_account_connect");
  waitFor("@platform_account_guest");
  tap("OK");
  desktop::replace("System.hasSystemFeature", desktop::returns(false));  // as on a phone
  tap("btn_account_connect");
  picture("settings_link");
  tap("POPUP_ACCOUNT_CONNECT/btn_ok");
  waitFor("@platform_account_guest");
  tap("OK");
  EXPECT_TRUE(canTap("btn_account_connect")) << "the question has been answered";
}

// Three attempts with different answers from the device: a failure that is told, a lasting denial
// with a fruitless visit to the app's settings, and a visit that grants the permission. Only the
// last may bring `pushOff` from 1 to 0.
TEST_F(Settings, PushIsSwitchedOnOnlyOnceTheDeviceAllowsIt) {
  using Status = PushDevice::Status;
  std::set<std::string, std::less<>> granted;
  // Makes a device function that answers at once: the answer is completed before it is returned.
  // `granted` is shared by reference, so `isGranted` sees what a call has added, while `result`
  // and `grants` are copied because the function runs after `answering` has returned.
  const auto answering = [&](PushDevice::Result result, const char* grants = "") {
    return [&granted, result, grants](std::string_view) {
      granted.emplace(grants);
      const engine::Answer<PushDevice::Result> answer;
      answer.complete(result);
      return answer;
    };
  };
  PushDevice& device = gameState<PushDevice>();
  device.needsPermission = true;
  device.isGranted = [&](std::string_view permission) { return granted.contains(permission); };
  device.showAlarmSetting = answering({});
  options::pushOff.set(1);
  openSettings();
  const auto tryToSwitchOn = [&] {
    tap("option_Push_1/on_off_bt");
    waitFor(text::of("notice_android_33"));
    tap("Anchor/btn_ok");
  };

  device.request = answering({-7, "Busy"});
  tryToSwitchOn();
  EXPECT_TRUE(shows("Busy(-7)"));
  device.request = answering({Tessly::AndroidPermission::deniedErrorCode, "", Status::USER_DENIED_DONT_ASK});
  device.showAppSettings = answering({});
  tryToSwitchOn();
  EXPECT_EQ(options::pushOff, 1);

  // `request` still gives the lasting denial from the attempt before, so the permission can come
  // only through the app's settings.
  device.showAppSettings = answering({0, "", Status::USER_ALLOWED}, "POST_NOTIFICATIONS");
  tryToSwitchOn();
  // The permission alone isn't enough: a second question, about the schedule, is answered before
  // the option changes. Switching off again takes one tap and no question.
  waitFor(text::of("notice_android_schedule"));
  tap("Anchor/btn_ok");
  EXPECT_EQ(options::pushOff, 0);
  tap("option_Push_1/on_off_bt");
  EXPECT_NE(options::pushOff, 0);
}

TEST_F(Settings, TheCreditsRollToTheirEndOrAreSkipped) {
  const std::string nickname = global().OwnerInfo.nickName.str();
  openSettings();
  tap("gameInfoBtn");
  tap("btn_staff");
  pass(7.5);
  EXPECT_THAT(textOf("roll/names"), testing::HasSubstr(nickname));
  EXPECT_FALSE(canTap("btn_staff"));
  picture("settings_credits");
  // The first of three endings: the roll runs out by itself within 20 seconds. Skipping and the
  // back key follow.
  waitUntil([&] { return !sees("btn_skip"); }, 20);
  tap("btn_staff");
  tap("btn_skip");
  tap("btn_staff");
  back();
  EXPECT_TRUE(canTap("btn_staff")) << "the back key ends only the credits";
}

TEST_F(Settings, OnlyWhoIsInNoGuildCanCloseTheAccount) {
  // Serves as a marker: forgetting the account's settings turns vibration on again, so `false`
  // shows that they are still there.
  options::vibration.set(false);
  global().ownRecords().OwnerInfo.guildSeq = 7;
  openSettings();
  tap("btn_account_break");
  EXPECT_TRUE(shows(text::of("ACCOUNT_BREAK_FAIL_BY_GUILD")));
  tap("Anchor/btn_ok");
  // `closeAccount` hasn't run, so the handler finds no request of its own in `Withdrawal` and
  // returns after a warning, although `success` is true.
  P_GC_ACCOUNT_WITHDRAWAL unasked;
  unasked.success = true;
  player().send(unasked);
  pass(1);
  EXPECT_FALSE(options::vibration || shows(text::of("s1976"))) << "anybody on the line can say so";

  global().ownRecords().OwnerInfo.guildSeq = 0;
  tap("btn_account_break");
  picture("settings_withdraw");
  tap("POPUP_WITHDRAW/btn_ok");
  // `forgetAccount` clears the settings before the logout that brings up this text, so vibration
  // can be checked as soon as it shows.
  waitFor(text::of("s1976"));
  EXPECT_TRUE(options::vibration) << "the device has forgotten the account's choices";
  picture("settings_goodbye");
  tap("btn_ok");
}

}  // namespace
