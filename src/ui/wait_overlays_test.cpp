#include "ui/wait_overlays.h"

#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/test_ui.h"
#include "ui/wait_lock.h"

namespace {

struct WaitsForAnswers : UiTest {
  WaitsForAnswers() { game().currentScene = GameGlobal::SCENE::SCENE_LOBBY; }
};

TEST_F(WaitsForAnswers, LockTheInput) {
  const auto covered = [] {
    const auto overlay = GUIManager::Instance()->_PivotAlwaysOnTop->find("COMMON_POPUP_WAITING_LOCK_PACKET");
    return overlay && overlay->active();
  };
  std::optional<WaitLock> one(std::in_place), another(std::in_place);
  one.reset();
  EXPECT_TRUE(covered() && global().IsLockPacket());
  another.reset();
  EXPECT_FALSE(covered() || global().IsLockPacket());

  one.emplace();
  another.emplace();
  global().ClearLock();  // the connection is lost
  EXPECT_FALSE(covered() || global().IsLockPacket());
}

TEST_F(WaitsForAnswers, EndWithTheirOwnOverlayOnly) {
  std::optional<WaitLock> older(std::in_place);
  global().ClearLock();  // an error of the server ends all waits
  const WaitLock newer;
  older.reset();
  EXPECT_TRUE(global().IsLockPacket());
}

struct WaitOverlay : Playing {};

TEST_F(WaitOverlay, LiesOverEverythingUntilTheWaitEnds) {
  open(PopupType::OKCANCEL);
  PopupManager::ShowWaitShopPopup();
  pass(0.5);
  EXPECT_FALSE(canTap("btn_ok"));
  picture("wait_shop");
  PopupManager::HideWaitShopPopup();

  std::optional<WaitLock> request(std::in_place);
  pass(0.1);
  const engine::Object& dice = the("PivotLoading");
  const engine::Vec3 corner = dice.toWorld().point({40, 0, 0});
  pass(0.3);
  EXPECT_EQ(dice.layer(), engine::layerByName("ALWAYSONTOP"));
  EXPECT_NE(dice.toWorld().point({40, 0, 0}), corner) << "it turns";
  picture("wait_request");
  request.reset();
  tap("btn_ok");
}

TEST_F(WaitOverlay, ShowsItsDiceOnceWaitsAddUp) {
  std::optional<WaitLock> request(std::in_place);
  pass(0.2);
  EXPECT_FALSE(sees("img_loading"));
  for (int answers = 0; answers < 3; ++answers) {
    request.reset();
    request.emplace();
    pass(0.2);
  }
  EXPECT_TRUE(sees("img_loading"));
  request.reset();
  pass(1);
  request.emplace();
  pass(0.2);
  EXPECT_FALSE(sees("img_loading"));
}

}  // namespace
