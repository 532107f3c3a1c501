#include "ui/wait_overlays.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "ui/gui_manager.h"
#include "ui/news.h"
#include "ui/popup_types.h"
#include "ui/wait_lock.h"
#include "widgets/events.h"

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

struct WaitingRequests {
  std::vector<InputHold> holds;  // one for each ShowWaitLockPacket
  std::map<const WaitLock*, InputHold> locks;
};
WaitingRequests& waiting() { return gameState<WaitingRequests>(); }

void hideWhenOver() {
  if (waiting().holds.empty() && waiting().locks.empty()) request.hide();
}

void forgetAll() {
  waiting().holds.clear();
  waiting().locks.clear();
  request.hide();
}
const bool connected = [] {
  InputLock::setCleared(forgetAll);
  return true;
}();

}  // namespace

void WaitOverlays::ShowWaitLockPacket() {
  if (request.show()) waiting().holds.emplace_back();
}

void WaitOverlays::HideWaitLockPacket() {
  if (waiting().holds.empty()) return;
  waiting().holds.pop_back();
  hideWhenOver();
}

WaitLock::WaitLock() {
  if (request.show()) waiting().locks.try_emplace(this);
}

WaitLock::~WaitLock() {
  if (waiting().locks.erase(this) != 0) hideWhenOver();
}

engine::Routine PoliteWaitLock::show() {
  co_await engine::until([] { return widget::Events::get().activePresses() == 0; });
  lock_.emplace();
}

// Who follows the call has left what was asked for.
engine::Routine YieldingWaitLock::cover() {
  for (const int32_t scene = global().currentScene;;) {
    {
      const PoliteWaitLock lock;
      co_await engine::until(isUrgentOpen);
    }
    co_await engine::until([] { return !isUrgentOpen(); });
    if (!global().isIn(scene) || global()._nextScene != SceneFlow::SCENE::SCENE_NONE) co_return;
  }
}

void WaitOverlays::SetLockPacketLoadingImage(bool shown) {
  if (!request.object) return;
  if (const auto image = request.object->find("PivotLoading/img_loading")) image->setActive(shown);
}

void WaitOverlays::ShowWaitShopPopup() { purchase.show(); }
void WaitOverlays::HideWaitShopPopup() { purchase.hide(); }
