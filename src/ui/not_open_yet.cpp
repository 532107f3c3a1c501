#include "ui/not_open_yet.h"

#include "app/scene_flow.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"

static const engine::Fill missing{SceneFlow::tellMissingScene, [] {
                                    DirectMoveManager::Instance().Clear();
                                    tellNotOpenYet();
                                  }};

void tellNotOpenYet() { PopupManager::ShowToastID("not_open_yet"); }

void showAskedPopup(PopupInfo info) {
  if (!PopupManager::ShowPopupEx(std::move(info))) tellNotOpenYet();
}
