#include "ui/back_button.h"

#include "app/game_global.h"
#include "engine/world.h"
#include "ui/gui_manager.h"
#include "ui/test_ui.h"

namespace {

using BackButton = UiTest;

TEST_F(BackButton, AsksBeforeTheGameEnds) {
  BackButtonController::instance();
  const auto ask = [&] {
    back();
    return GUIManager::openPopups();
  };
  for (const int32_t scene : {SCENE::SCENE_LOGIN, SCENE::SCENE_LOBBY}) {
    game().currentScene = scene;
    EXPECT_EQ(ask(), 1);
    EXPECT_EQ(ask(), 0) << "the second press takes it away";
  }
  EXPECT_EQ(ask(), 1);
  EXPECT_FALSE(world.quitting());
  tapAt({-160, -136});
  EXPECT_TRUE(world.quitting());
}

}  // namespace
