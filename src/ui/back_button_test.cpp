#include "ui/back_button.h"

#include "app/game_global.h"
#include "engine/world.h"
#include "ui/gui_manager.h"
#include "ui/test_ui.h"

namespace {

using BackButton = UiTest;

TEST_F(BackButton, AsksBeforeTheGameEnds) {
  game().currentScene = GameGlobal::SCENE::SCENE_LOBBY;
  BackButtonController::instance();
  const auto ask = [&] {
    back();
    return GUIManager::openPopups() == 1;
  };
  EXPECT_TRUE(ask());
  EXPECT_FALSE(ask());  // the second press takes it away
  EXPECT_TRUE(ask());
  EXPECT_FALSE(world.quitting());
  tapAt({-160, -136});
  EXPECT_TRUE(world.quitting());
}

}  // namespace
