#include "ui/bundle_notice.h"

#include "app/game_global.h"
#include "app/soft_restart.h"
#include "net/game/network_manager.h"
#include "rules/tournament_rules.h"
#include "ui/message_dialogs.h"
#include "ui/popup_types.h"
#include "ui/wait_lock.h"
#include "ui/while_allowed.h"

namespace {

struct Notice {
  engine::Ref<engine::Object> dialog;
};

// It would cover the call to a contest's match, and a new start with its download may outlast the time in which that
// waits for its player.
Refusal whyNotNow() {
  constexpr int64_t longestStart = 300;  // seconds
  return util::isOwnMatchNear(longestStart) ? Refusal::silent() : Refusal();
}

}  // namespace

// It may go with its scene, and is told again in the next one.
void ShowBundleChangePopup() {
  BundleChange& change = bundleChange();
  engine::Ref<engine::Object>& dialog = gameState<Notice>().dialog;
  if (change._isIgnoreChangedBundle || !change._isChangedBundle || dialog) return;
  dialog = showWhileAllowed(whyNotNow, {.popupType = PopupType::OK,
                                        .message = change._changeBundlePopupMsg,
                                        .okAction =
                                            [] {
                                              bundleChange()._isChangedBundle = false;
                                              restartGame();
                                            },
                                        .alwaysOnTop = true});
  if (!dialog) return;
  const auto plain = dialog->get<POPUP_common_popup_resize_ok>();
  engine::startFree(makeWayFor(plain), "makeWayFor");
  if (!global().isInMatch()) plain->SetDisconnectPopupMode();
  NetworkManager::Instance().expectMessages(false);  // the player may take their time
}

void releaseBundleNotice() {
  bundleChange()._isIgnoreChangedBundle = false;
  ShowBundleChangePopup();
}
