#include "items/corner_widgets.h"

#include "app/holdings.h"
#include "core/time_manager.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using CornerButton = Playing;

TEST_F(CornerButton, SharesScreensOfTheCollection) {
  for (const int32_t scene : {SCENE_CHARACTER, SCENE_DICE, SCENE_COLLECT, SCENE_COMPLETE, SCENE_MASTERY}) {
    go(scene);
    pass(0.5);
    for (int taps = 0; taps < 8 && shows(text::of("guide_tap_to_go_on")); ++taps) tapAt({640, 60});
    EXPECT_EQ(bool(sees("cpature_reward/bg")), scene == SCENE_CHARACTER) << "only that earns something";
    tap("btn_capture");
    pass(1.5);
    picture("shared_" + std::to_string(scene));
    EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::SCREENSHOT)) << scene;
    PopupManager::CloseAllPopup();
  }
  holdings().userChargeInfo.limitchargetime_sns_character = now() + 100;
  go(SCENE_CHARACTER);
  EXPECT_FALSE(sees("cpature_reward/bg")) << "it has been earned";
}

}  // namespace
