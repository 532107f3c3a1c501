#include "session/system_manager.h"

#include "core/build_setting.h"
#include "testing/playing.h"

namespace {

struct SystemManagerTest : Playing {};

TEST_F(SystemManagerTest, AnUnbrokenStrokeOnTheTitleSwitchesTheLogOn) {
  using enum engine::TouchPhase;
  const float right = static_cast<float>(engine::Screen::width()) - 10,
              top = static_cast<float>(engine::Screen::height()) - 10;
  const engine::Vec2 start{right / 2, top}, corners[] = {{right, top}, {10, top}, {10, 10}, {right, 10}};
  const auto stroke = [&](bool liftsHalfway) {
    const auto touch = [&](engine::Vec2 at, engine::TouchPhase phase) {
      engine::Input::get().touch(0, at, phase), frame();
    };
    touch(start, began);
    for (const engine::Vec2& corner : corners) {
      touch(corner, moved);
      if (liftsHalfway && &corner == &corners[1]) touch(corner, cancelled), touch(start, began);
    }
    touch(corners[3], cancelled);
    return std::exchange(BuildSetting::_isShowLog, false);
  };
  SystemManager::Instance();
  EXPECT_FALSE(stroke(false)) << "in the lobby";
  go(SCENE_LOGIN);
  EXPECT_FALSE(stroke(true));
  EXPECT_TRUE(stroke(false));
}

}  // namespace
