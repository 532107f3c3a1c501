#include "ui/wait_overlays.h"

#include "app/game_global.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "ui/gui_manager.h"

using engine::Object;
using engine::Ref;

namespace {

struct Overlay {
  int32_t popupType;
  Ref<Object> object = {};

  bool show() {
    if (!GUIManager::IsValidScene()) return false;
    GUIManager* const gui = GUIManager::Instance();
    if (gui == nullptr) return false;
    if (!object) {
      object = engine::assets::instantiate(popupTemplate(popupType).path);
      if (!object) return false;
      gui->SetWaitLockPacket(*object);
    }
    object->setActive(true);
    return true;
  }
  void hide() {
    if (object) object->setActive(false);
  }
};

Overlay request{PopupType::WAITING_LOCK_PACKET}, purchase{PopupType::WAITING_SHOP};
int waiting = 0;  // each of them holds one lock of the input

void forgetAll() {
  waiting = 0;
  request.hide();
}
const bool connected = [] {
  InputLock::setCleared(forgetAll);
  return true;
}();
const engine::Reset reset{[] { waiting = 0; }};

}  // namespace

void WaitOverlays::ShowWaitLockPacket() {
  if (!request.show()) return;
  ++waiting;
  GameGlobal::Instance().SetLockPacket(true);
}

void WaitOverlays::HideWaitLockPacket() {
  if (waiting == 0) return;
  GameGlobal::Instance().SetLockPacket(false);
  if (--waiting == 0) request.hide();
}

void WaitOverlays::SetLockPacketLoadingImage(bool shown) {
  if (!request.object) return;
  if (const auto image = request.object->find("PivotLoading/img_loading")) image->setActive(shown);
}

void WaitOverlays::ShowWaitShopPopup() { purchase.show(); }
void WaitOverlays::HideWaitShopPopup() { purchase.hide(); }
