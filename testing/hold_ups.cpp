/*
 * Checks the causes of waiting in a fixed order and names just the first, so an input lock hides a
 * waiting overlay.
 */
#include "testing/hold_ups.h"

#include "app/game_global.h"
#include "testing/shown_popups.h"
#include "ui/popup_types.h"

std::string whatHoldsUp() {
  if (global()._nextScene != GameGlobal::SCENE::SCENE_NONE) return "a change of scene";
  if (global().IsLockPacket()) return "an input lock";
  return isWaitingOverlayShown() ? "a waiting overlay" : "";
}

bool isWaitingOverlayShown() {
  return isPopupShown(PopupType::WAITING_LOCK_PACKET) || isPopupShown(PopupType::WAITING_SHOP);
}
