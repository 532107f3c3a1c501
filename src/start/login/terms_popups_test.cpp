#include "core/saved.h"
#include "engine/assets.h"
#include "platform/desktop/back_end.h"
#include "platform/front/tessly_controller.h"
#include "testing/playing.h"
#include "ui/gui_manager.h"
#include "ui/popup_base.h"
#include "ui/popup_types.h"
#include "widgets/toggle.h"

namespace {

struct Terms : Playing {
  void show(const char* path) {
    const auto popup = engine::assets::instantiate(path);
    GUIManager::Instance()->SetPopup(*popup, true);
    popup->get<POPUP_Base>()->OnInitialized();
    pass(0.5);
  }
};

// A desktop has no screen for the terms, so its platform answers with a failure.
TEST_F(Terms, ThatWereNotAgreedToAreRememberedSoAndThePopupGoes) {
  const Saved<bool>& agreed = StoredSettingKeys::SET_EULA;
  agreed.set(true);
  open(PopupType::WRAP);
  tap("Cancel");
  waitUntil([&] { return popups() == 0; });
  EXPECT_FALSE(agreed);
  EXPECT_FALSE(TesslyController::instance().isAllowedEULA);
}

TEST_F(Terms, ThatWereAgreedToAreRemembered) {
  desktop::replace("CommonPlugin.ShowPolicyUI", desktop::success());
  open(PopupType::WRAP);
  waitUntil([&] { return popups() == 0; });
  EXPECT_TRUE(StoredSettingKeys::SET_EULA);
  EXPECT_TRUE(TesslyController::instance().isAllowedEULA);
}

TEST_F(Terms, AreTickedOneByOne) {
  show("Prefab/COMMON_POPUP_TERM");
  tap("toggle_2");
  picture("terms_toggles");
  EXPECT_FALSE(the("toggle_1").get<widget::Toggle>()->value());
  EXPECT_TRUE(the("toggle_2").get<widget::Toggle>()->value());
}

TEST_F(Terms, TheGuideToRecordingShowsAndroidsPageUntilItIsClosed) {
  for (const bool byKey : {false, true}) {
    show("Prefab/COMMON_POPUP_RECORD_GUIDE");
    EXPECT_TRUE(sees("aos/label") && !sees("ios/label"));
    picture("record_guide");
    if (byKey)
      back();
    else
      tap("btn_close");
    EXPECT_EQ(popups(), 0);
  }
}

}  // namespace
