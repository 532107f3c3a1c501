#include "app/game_global.h"
#include "testing/playing.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

constexpr const char* notOpen = "not open yet";

using NotOpenYet = Playing;

TEST_F(NotOpenYet, IsSaidOnlyOfWhatThePlayerAskedFor) {
  PopupManager::ShowPopupEx({.popupType = PopupType::OK, .scriptName = "POPUP_of_a_later_day"});
  pass(0.5);
  EXPECT_FALSE(shows(notOpen));
  global().ChangeScene(SCENE_PLAY_BOX_RESULT);
  waitFor(notOpen);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

}  // namespace
