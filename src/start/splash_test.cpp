#include "start/splash.h"

#include "engine/settings.h"
#include "platform/desktop/back_end.h"
#include "platform/front/analytics.h"
#include "platform/front/tessly_controller.h"
#include "testing/playing.h"

namespace {

using desktop::heard;
using desktop::replace;

struct Logos : Playing {
  Logos() {
    startsAsAWhole = true;
    startsByItself = false;
  }
  void reach(const char* scene) {
    waitUntil([&] { return world().sceneName() == scene; });
  }
  static void withoutStorage() {
    replace("System.SDK_INT", desktop::returns(int32_t{23}));
    replace("PermissionPlugin.IsPermissionGranted", desktop::returns(false));
  }
  static desktop::Reply denial(const char* status) {
    return desktop::failure(-604, "no", {{"permission_status", status}});
  }
  static size_t asked(const std::string& method) { return heard("PermissionPlugin." + method).size(); }
};

TEST_F(Logos, ATapSkipsNothing) {
  start();
  tap("skip");
  EXPECT_TRUE(sees("logo"));
  reach("scene_update");
  EXPECT_EQ(heard("ConsentPlugin.Update").size(), 1u);
  EXPECT_EQ(asked("RequestPermission"), 0u);
  EXPECT_EQ(AttributionController::instance()->customerId(), TesslyController::GetDeviceId());
}

TEST_F(Logos, ATestersConsentIsAskedForAsInTheEEA) {
  engine::settings::setInt("Is_QA_VERSION", 1);
  start();
  pass(0.2);
  constexpr size_t pretendsEEA = 1;
  EXPECT_TRUE(heard("ConsentPlugin.Update").at(0).flag(pretendsEEA));
}

TEST_F(Logos, ARefusedStorageIsAskedForTwiceAndThenInTheSettings) {
  withoutStorage();
  replace("PermissionPlugin.RequestPermission", denial("USER_DENIED"));
  replace("PermissionPlugin.ShowApplicationDetailSetting", denial("DETAIL_NOT_OPEN"));
  start();
  waitFor("needs the storage");
  picture("permission_alert");
  EXPECT_EQ(asked("ShowDetailPermissionView"), 1u);
  EXPECT_EQ(asked("RequestPermission"), 2u);
  tap("Settings");
  waitFor("needs the storage");
  replace("PermissionPlugin.ShowApplicationDetailSetting", desktop::success());
  tap("Settings");
  reach("scene_update");

  restart();
  withoutStorage();
  replace("PermissionPlugin.RequestPermission", denial("USER_DENIED_DONT_ASK"));
  const size_t explained = asked("ShowDetailPermissionView"), requests = asked("RequestPermission");
  tap("Quit");
  EXPECT_TRUE(world().quitting());
  EXPECT_EQ(asked("ShowDetailPermissionView"), explained);
  EXPECT_EQ(asked("RequestPermission"), requests + 1);
}

TEST_F(Logos, ARefusedOptionalPermissionHoldsNothingUp) {
  withoutStorage();
  replace("PermissionPlugin.RequestPermission", denial("USER_DENIED"));
  start();
  pass(0.2);
  world().findComponent<Splash>()->RequestPermission_AndroidGlobal(true);
  pass(0.5);
  EXPECT_EQ(world().sceneName(), "scene_update");
  EXPECT_EQ(asked("RequestPermission"), 1u);
}

}  // namespace
