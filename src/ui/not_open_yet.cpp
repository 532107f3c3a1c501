#include "ui/not_open_yet.h"

#include "app/flow_hooks.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"

static const bool connected = [] {
  flowHooks.sceneIsMissing = [] {
    DirectMoveManager::Instance().Clear();
    tellNotOpenYet();
  };
  return true;
}();

void tellNotOpenYet() { PopupManager::ShowToastID("not_open_yet"); }

void showAskedPopup(PopupInfo info) {
  if (!PopupManager::ShowPopupEx(std::move(info))) tellNotOpenYet();
}
