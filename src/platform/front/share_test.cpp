/*
 * Plays sharing through from Share() to what the server hears, with the system's share call
 * replaced by one that succeeds where a picture is sent. The Front tests cover the reward, a
 * failed capture and the free charge; SharingInAMatch checks the indicator and the popup within a
 * scripted match. Time moves through pass(), which has to outlast the waits inside the sharing
 * routines before a button can be tapped.
 */
#include "platform/front/share.h"

#include <filesystem>

#include "app/game_global.h"
#include "app/holdings.h"
#include "core/time_manager.h"
#include "engine/files.h"
#include "engine/main_thread.h"
#include "match/script/test_script.h"
#include "net/messages/friends.h"
#include "net/messages/shop.h"
#include "platform/desktop/back_end.h"
#include "platform/front/player_helpers.h"
#include "servers/mailbox.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "widgets/label.h"
#include "widgets/texture.h"

namespace {

using Front = Playing;
struct SharingInAMatch : ScriptedMatch {};

TEST_F(Front, ASharedPictureIsSavedAndRewardedOnce) {
  desktop::replace("System.shareFile", desktop::returns(true));
  // Returns how many claims the server has heard since the test began, not just in this round.
  // That is why the expected results run 0, 1 and again 1.
  const auto share = [this](const char* button) {
    ShareController::instance().Share({}, SNS_REWARD_TYPE::SNS_REWARD_BATTLE_RESULT, {});
    // Comes while the first share is still taking its picture, so it must be dropped: one popup
    // appears, and its title is that of the match result and not of the rank.
    ShareController::instance().Share({}, SNS_REWARD_TYPE::SNS_REWARD_RANK, {});
    // Longer than the second for which ShareScreenshot keeps the logo, so the next round is not
    // refused as still processing.
    pass(1.5);
    EXPECT_EQ(popups(), 1);
    EXPECT_TRUE(shows("Show off your match"));
    picture("share");
    tap(button);
    return servers().heard<P_CG_USE_SNS_REWARD>().size();
  };
  const auto hasPicture = [] {
    for (const auto& file : std::filesystem::directory_iterator(engine::files::persistentData()))
      if (file.path().extension() == ".png") return true;
    return false;
  };
  const size_t mails = player().state<servers::Mailbox>().mails.size();
  // Closing the popup must neither save a file nor send a claim.
  EXPECT_EQ(share("btn_close"), 0u);
  EXPECT_FALSE(hasPicture());
  EXPECT_EQ(share("btn_ok"), 1u);
  EXPECT_TRUE(hasPicture());
  waitFor(text::of("AD_reward_alert_desc"));
  pass(5);
  EXPECT_EQ(share("btn_ok"), 1u);
  EXPECT_FALSE(shows(text::of("AD_reward_alert_desc"))) << "the next reward is not due yet";
  // Two pictures were shared, but only the first earned a reward, which arrived as one mail.
  EXPECT_EQ(player().state<servers::Mailbox>().mails.size(), mails + 1);
}

TEST_F(Front, SharingGoesOnAfterAPictureThatFailed) {
  const auto share = [this] {
    ShareController::instance().Share({}, SNS_REWARD_TYPE::SNS_REWARD_BATTLE_RESULT, {});
    pass(1.5);
    return popups();
  };
  expectError("no window");
  // The error ends the routine that takes the picture, so Processing() turns false and the next
  // share is accepted.
  engine::Screen::setCapture([]() -> engine::Picture { throw std::runtime_error("no window"); });
  EXPECT_EQ(share(), 0);
  engine::Screen::setCapture({});
  EXPECT_EQ(share(), 1);
}

TEST_F(Front, SharingForAFreeChargeFillsTheWallet) {
  desktop::replace("System.shareFile", desktop::returns(true));
  servers().replace([](servers::Connection& connection, const P_CG_USE_FREE_CHARGE&) {
    P_GC_USE_FREE_CHARGE reply;
    reply.walletInfo.vey_value = 1234;
    // With the charge time moved up to the present no free charge is left, so the second round
    // shares its picture but sends no request.
    reply.chargeInfo.limitchargetime_free = now();
    connection.send(reply);
  });
  holdings().userChargeInfo.limitchargetime_free = 0;
  for (int round = 0; round < 2; ++round) {
    ShareController::instance().Share({}, ShareController::ShareType::VEY, {});
    pass(1.5);
    tap("btn_ok");
  }
  EXPECT_EQ(servers().heard<P_CG_USE_FREE_CHARGE>().size(), 1u) << "none was left for the second";
  EXPECT_EQ(global().WalletInfo.vey_value, 1234);
}

TEST_F(SharingInAMatch, TheResultShowsWhatSharingEarnsUntilItIsShared) {
  desktop::replace("System.shareFile", desktop::returns(true));
  begin();
  // The result screen of a won match holds the share button and the indicator that are checked
  // below.
  send("GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=1");
  pass(12);
  picture("share_result");
  ASSERT_TRUE(shown("cpature_reward", "reward_dia/Label"));
  EXPECT_EQ(shown("cpature_reward", "reward_dia/Label")->get<widget::Label>()->text(), "+5");
  tap("btn_share");
  pass(1.5);
  picture("share_result_popup");
  tap("COMMON_POPUP_SCREENSHOT", "Anchor/btn_ok");
  while (engine::tasksElsewhere() > 0) world.frame(0);  // encoding the picture takes real time
  // Once the picture is encoded, the routine still needs frames to write it, share it and switch
  // off the indicator.
  pass(1);
  EXPECT_TRUE(shown("btn_share"));
  // The share button stays, while the indicator's background must be gone after sharing.
  EXPECT_FALSE(shown("cpature_reward", "bg") || shown("morrowvane"));
}

TEST_F(SharingInAMatch, ShowsItsPictureForSharingAndTheGuideToAnotherAccount) {
  begin();
  // Leaves another popup open, to show that the screenshot popup still appears with it.
  util::ShowOtherAccountPopup();
  pass(0.5);
  picture("other_account_match");
  EXPECT_TRUE(shown("POPUP_other_account"));
  ShareController::instance().Share({}, SNS_REWARD_TYPE::SNS_REWARD_BATTLE_RESULT, {});
  pass(1.5);
  picture("share_match");
  ASSERT_TRUE(shown("COMMON_POPUP_SCREENSHOT", "Anchor/Texture"));
  // The popup sets a texture only if it was given a picture, so this proves that the capture
  // arrived.
  EXPECT_TRUE(shown("COMMON_POPUP_SCREENSHOT", "Anchor/Texture")->get<widget::Texture>()->texture());
}

}  // namespace
