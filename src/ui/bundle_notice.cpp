#include "ui/bundle_notice.h"

#include "app/game_global.h"
#include "app/soft_restart.h"
#include "net/game/network_manager.h"
#include "rules/tournament_rules.h"
#include "ui/message_dialogs.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/wait_lock.h"

namespace {

struct Notice {
  engine::Ref<engine::Object> dialog;
};

// A new start with its download may outlast the time in which a contest waits for its player.
bool isMatchAtStake() {
  constexpr int64_t longestStart = 300;  // seconds
  return util::isOwnMatchNear(longestStart);
}

// It would cover the call to the match.
engine::Routine endBeforeMatch(engine::Ref<POPUP_Base> notice) {
  co_await engine::until([=] { return !notice || isMatchAtStake(); });
  if (notice) notice->Close();
}

}  // namespace

// It may go with its scene, and is told again in the next one.
void ShowBundleChangePopup() {
  BundleChange& change = bundleChange();
  engine::Ref<engine::Object>& dialog = gameState<Notice>().dialog;
  if (change._isIgnoreChangedBundle || !change._isChangedBundle || dialog || isMatchAtStake()) return;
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
    engine::startFree(endBeforeMatch(plain), "endBeforeMatch");
    if (!global().isInMatch()) plain->SetDisconnectPopupMode();
  }
  NetworkManager::Instance().expectMessages(false);  // the player may take their time
}

void releaseBundleNotice() {
  bundleChange()._isIgnoreChangedBundle = false;
  ShowBundleChangePopup();
}
