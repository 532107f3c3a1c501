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
  PopupManager::HideWaitLockPacket();  // nobody waits
  PopupManager::ShowWaitLockPacket();
  PopupManager::ShowWaitLockPacket();
  PopupManager::HideWaitLockPacket();
  EXPECT_TRUE(covered() && global().IsLockPacket());
  PopupManager::HideWaitLockPacket();
  EXPECT_FALSE(covered() || global().IsLockPacket());

  PopupManager::ShowWaitLockPacket();
  PopupManager::ShowWaitLockPacket();
  global().ClearLock();  // the connection is lost
  EXPECT_FALSE(covered() || global().IsLockPacket());
}

TEST_F(WaitsForAnswers, EndWithTheirOwnOverlayOnly) {
  std::optional<WaitLock> older(std::in_place);
  global().ClearLock();  // an error of the server ends all waits
  const WaitLock newer;
  older.reset(), PopupManager::HideWaitLockPacket();
  EXPECT_TRUE(global().IsLockPacket());
}

struct WaitOverlay : Playing {};

TEST_F(WaitOverlay, LiesOverEverythingUntilTheWaitEnds) {
  open(PopupType::OKCANCEL);
  PopupManager::ShowWaitShopPopup(), pass(0.5);
  EXPECT_FALSE(canTap("btn_ok"));
  picture("wait_shop");
  PopupManager::HideWaitShopPopup();

  PopupManager::ShowWaitLockPacket(), pass(0.1);
  const engine::Object& dice = the("PivotLoading");
  const engine::Vec3 corner = dice.toWorld().point({40, 0, 0});
  pass(0.3);
  EXPECT_EQ(dice.layer(), engine::layerByName("ALWAYSONTOP"));
  EXPECT_NE(dice.toWorld().point({40, 0, 0}), corner) << "it turns";
  picture("wait_request");
  PopupManager::HideWaitLockPacket();
  tap("btn_ok");
}

}  // namespace
