/*
 * Plays toasts through PopupManager and lets time pass, to check their order, how long they stay
 * and which piece is visible. The first fixture reads the common piece's label directly, the
 * second looks for texts on the screen.
 */
#include "ui/toasts.h"

#include "data/records/define.h"
#include "testing/playing.h"
#include "ui/popup_manager.h"
#include "ui/test_ui.h"

namespace {

struct ToastQueue : UiTest {
  // ShowToastQueue drops its text during a match, so the tests run in the lobby.
  ToastQueue() { game().currentScene = GameGlobal::SCENE::SCENE_LOBBY; }
  static std::string shown() {
    const auto* toast = GUIManager::Instance()->GetPopupRoot<POPUP_common_popup_resize_toast>();
    return toast ? toast->object().find("pivot/common/lblMessage")->get<widget::Label>()->text() : "";
  }
};

TEST_F(ToastQueue, ShowsOneAfterAnotherUntilOneIsUrgent) {
  PopupManager::ShowToastQueue("", "first", 1);
  PopupManager::ShowToastQueue("", "second", 2);
  PopupManager::ShowToastQueue("", "third", 1);
  pass(0.5);
  EXPECT_EQ(shown(), "first");
  // The three texts are under 40 bytes, so only playSpeed changes their time: the second takes
  // half as long as the others.
  pass(2.3);
  EXPECT_EQ(shown(), "second");
  pass(0.9);
  EXPECT_EQ(shown(), "third") << "the second went twice as fast";
  PopupManager::ShowToast("urgent");
  EXPECT_EQ(shown(), "urgent");
  pass(2.5);
  EXPECT_EQ(shown(), "");
}

TEST_F(ToastQueue, ALongTextStaysLonger) {
  const std::string text =
      "Some dice have sockets. The one that you carve into the golden socket is your second dice.";
  // Its 90 bytes slow the clip 2.25 times, so it still shows at 4.5 s, when a short text would be
  // gone.
  PopupManager::ShowToast(text);
  pass(4.5);
  EXPECT_EQ(shown(), text);
  pass(1);
  EXPECT_EQ(shown(), "");
}

struct ShownToasts : Playing {};

TEST_F(ShownToasts, EachKindShowsAloneAndGoesByItself) {
  PopupManager::ShowToastResellResult(1234567, Define::ITEM_TYPE::ITEM_TYPE_GOLD, -1);
  pass(0.6);
  EXPECT_THAT(textOf("character_sell_result/label_white"), testing::HasSubstr("1,234,567"));
  picture("toast_resell");
  PopupManager::ShowToast("Win your first match!", Toasts::TOAST::GUIDE_MISSION);
  pass(0.6);
  EXPECT_TRUE(shows("first match") && !shows("1,234,567"));
  picture("toast_mission");
  PopupManager::ShowToastTitle("Season's end", "You are in Gold.", Toasts::TOAST::TITLE_COMMON);
  // Waits behind the titled toast, since queueing doesn't replace what is playing. When its turn
  // comes, Play hides the titled piece.
  PopupManager::ShowToastQueue("", "Gifts have come.", 1);
  pass(0.6);
  EXPECT_TRUE(shows("Season's end") && shows("in Gold"));
  picture("toast_titled");
  waitFor("Gifts have come.");
  EXPECT_FALSE(shows("Season's end"));
  waitUntil([&] { return !shows("Gifts have come."); });
}

}  // namespace
