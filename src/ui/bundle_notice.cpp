#include "ui/bundle_notice.h"

#include "app/game_global.h"
#include "app/soft_restart.h"
#include "net/game/network_manager.h"
#include "ui/message_dialogs.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/wait_lock.h"

void ShowBundleChangePopup() {
  BundleChange& change = bundleChange();
  if (change._isIgnoreChangedBundle || !std::exchange(change._isChangedBundle, false)) return;
  const auto dialog = PopupManager::ShowPopupEx({.popupType = PopupType::OK,
                                                 .message = change._changeBundlePopupMsg,
                                                 .okAction = [] { restartGame(); },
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
