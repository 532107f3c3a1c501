#include "ui/wait_overlays.h"

#include <cmath>

#include "app/game_global.h"
#include "core/game_state.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/world.h"
#include "ui/back_button.h"
#include "ui/gui_manager.h"
#include "ui/popup_base.h"
#include "ui/popup_types.h"
#include "ui/wait_lock.h"
#include "widgets/events.h"
#include "widgets/last_click.h"

using engine::Object;
using engine::Ref;

namespace {

Ref<POPUP_Base> urgent;  // the question that all make way for
bool isUrgentOpen() { return urgent && urgent->isOpen(); }

struct Overlay {
  PopupType::Type popupType;
  Ref<Object> object = {};
  bool isWanted = false;
  double begin = 0, end = 0;  // of the last wait

  bool show() {
    if (!GUIManager::IsValidScene()) return false;
    GUIManager* const gui = GUIManager::Instance();
    if (gui == nullptr) return false;
    if (!object) {
      object = engine::assets::instantiate(popupTemplate(popupType).path);
      if (!object) return false;
      gui->SetWaitLockPacket(*object);
      isWanted = false;
      end = -INFINITY;
    }
    // Requests that follow each other at once are one wait to the player, and its dice don't come anew each time.
    constexpr double pause = 0.1;
    const double now = engine::World::current().time.now;
    if (!isWanted && now - end > pause) begin = now;
    isWanted = true;
    refresh();
    for (const auto& clips : object->allInChildren<engine::ClipPlayer>(true))
      if (const auto clip = clips->state("appear")) clip->time = static_cast<float>(now - begin);
    return true;
  }
  void hide() {
    if (isWanted) end = engine::World::current().time.now;
    isWanted = false;
    refresh();
  }
  void refresh() const {
    if (object) object->setActive(isWanted && !isUrgentOpen());
  }
};

Overlay request{PopupType::WAITING_LOCK_PACKET}, shopChange{PopupType::WAITING_SHOP};

struct WaitingRequests {
  std::map<const WaitLock*, InputHold> locks;
};
auto& locks() { return gameState<WaitingRequests>().locks; }

void forgetAll() {
  locks().clear();
  request.hide();
}

// While the UI takes no touches, the back key waits as well, where `Wait` holds it.
void switchInput(bool on) {
  if (!engine::World::exists() || engine::World::current().quitting()) return;
  const bool isShut = !on && !isUrgentOpen();
  widget::Events::get().ignoreAll = isShut;
  BackButtonController::instance().Wait = isShut;
}

void refreshAll() {
  request.refresh();
  shopChange.refresh();
  switchInput(!global().IsLockPacket());
}

const engine::Fill touches{InputLock::switchTouches, switchInput};
const engine::Fill waits{InputLock::endWaits, forgetAll};

}  // namespace

engine::Routine WaitLock::cover() {
  co_await engine::until([] { return widget::Events::get().activePresses() == 0; });
  if (request.show()) locks().try_emplace(this);
}

WaitLock::~WaitLock() {
  covering_.end();
  widget::endHurriedTaps();  // the answer may bring the next price, or the next row
  if (locks().erase(this) != 0 && locks().empty()) request.hide();
}

engine::Routine makeWayFor(Ref<POPUP_Base> question) {
  urgent = question;
  refreshAll();
  co_await engine::until([=] { return !question || !question->isOpen(); });
  refreshAll();
}

void WaitOverlays::SetLockPacketLoadingImage(bool shown) {
  if (!request.object) return;
  if (const auto image = request.object->find("PivotLoading/img_loading")) image->setActive(shown);
}

void WaitOverlays::ShowWaitShopPopup() { shopChange.show(); }
void WaitOverlays::HideWaitShopPopup() { shopChange.hide(); }
