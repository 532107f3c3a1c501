#include "ui/bundle_notice.h"

#include "app/game_global.h"
#include "app/soft_restart.h"
#include "net/game/network_manager.h"
#include "ui/message_dialogs.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/wait_lock.h"

namespace {

struct Notice {
  engine::Ref<engine::Object> dialog;
};

}  // namespace

// It may go with its scene, and is told again in the next one.
void ShowBundleChangePopup() {
  BundleChange& change = bundleChange();
  engine::Ref<engine::Object>& dialog = gameState<Notice>().dialog;
  if (change._isIgnoreChangedBundle || !change._isChangedBundle || dialog) return;
  dialog = PopupManager::ShowPopupEx({.popupType = PopupType::OK,
                                      .message = change._changeBundlePopupMsg,
                                      .okAction =
                                          [] {
                                            bundleChange()._isChangedBundle = false;
                                            restartGame();
                                          },
                                      .alwaysOnTop = true});
  if (const auto plain = dialog ? dialog->get<POPUP_common_popup_resize_ok>() : nullptr) {
    engine::startFree(makeWayFor(plain), "makeWayFor");
    if (!global().isInMatch()) plain->SetDisconnectPopupMode();
  }
  NetworkManager::Instance().expectMessages(false);  // the player may take their time
}

void releaseBundleNotice() {
  bundleChange()._isIgnoreChangedBundle = false;
  ShowBundleChangePopup();
}
