// The scenes of a phone's build that come before the logos.
#include "platform/desktop/back_end.h"
#include "testing/playing.h"

namespace {

using desktop::heard;
using desktop::replace;

struct EntryScenes : Playing {
  EntryScenes() {
    startsAsAWhole = true;
    startsByItself = false;
  }
};

TEST_F(EntryScenes, LetNobodyOnWithoutTheStorage) {
  replace("System.hasPermission", desktop::returns(false));
  start();
  world().loadScene("scene_permission");
  pass(0.5);
  EXPECT_EQ(heard("System.requestPermission").size(), 1u);
  world().focus(false);
  world().focus(true);
  tap("btn_settings");
  picture("permission_scene");
  EXPECT_THAT(heard("System.startActivity").at(0).text(1), testing::StartsWith("package:"));
  desktop::restore();
  world().focus(false);
  world().focus(true);
  waitUntil([this] { return world().sceneName() == "scene_splash"; });
}

}  // namespace
