#include "session/system_manager.h"

#include "core/build_setting.h"
#include "testing/playing.h"

namespace {

TEST_F(Playing, AnUnbrokenStrokeOnTheTitleSwitchesTheLogOn) {
  using enum engine::TouchPhase;
  const engine::Vec2 corners[] = {{1270, 710}, {10, 710}, {10, 10}, {1270, 10}};
  const auto stroke = [&](bool liftsHalfway) {
    const auto touch = [&](engine::Vec2 at, engine::TouchPhase phase) {
      engine::Input::get().touch(0, at, phase), frame();
    };
    touch({640, 700}, began);
    for (const engine::Vec2& corner : corners) {
      touch(corner, moved);
      if (liftsHalfway && &corner == &corners[1]) touch(corner, cancelled), touch({640, 700}, began);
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
