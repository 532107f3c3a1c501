/*
 * Decides what a press of the back key closes. Popups and panels put entries on a stack, of which
 * the newest visible one is served; `BackKey` claims, sorted by their order, are asked at certain
 * points before or after that. `update` notices the press and starts a short rest, and `press`
 * goes through the rules of the scene until one takes the key. The controller is a single object
 * kept across scenes, but its stack is dropped when the first entry of another scene is added.
 */
#include "ui/back_button.h"

#include "app/game_global.h"
#include "data/records/user_advertising.h"
#include "engine/cause.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/world.h"
#include "ui/adverts.h"
#include "ui/gui_manager.h"
#include "ui/match_back_key.h"
#include "ui/movies/movie_player.h"
#include "ui/popup_base.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/events.h"
#include "widgets/last_click.h"

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<BackButtonController> registered{"BackButtonController"};

// Built at first use, so a `BackKey` that is a static object elsewhere can register before this
// file's own statics are ready. Claims are not removed again, so what `serve` captures must last
// as long.
std::multimap<BackKeyOrder, std::function<bool()>>& claims() {
  static std::multimap<BackKeyOrder, std::function<bool()>> claims;
  return claims;
}

bool claimed(BackKeyOrder first, BackKeyOrder last) {
  // Claims are asked by their order, and equal ones as they were registered; the first to answer
  // true ends the search.
  for (auto at = claims().lower_bound(first); at != claims().upper_bound(last); ++at)
    if (at->second()) return true;
  return false;
}

void serveMatch() {
  if (global().isIngameTutorial) return matchBackKey.serveTutorial();
  // What lies above the choices gets the key first. Closing the choices closes much of it as well, and one
  // press should close only one thing.
  const bool isServed = claimed(BackKeyOrder::autoPlay, BackKeyOrder::messages);
  matchBackKey.closeChoices();
  if (!isServed) claimed(BackKeyOrder::exit, BackKeyOrder::exit);
}

}  // namespace

BackKey::BackKey(BackKeyOrder order, std::function<bool()> serve) {
  claims().emplace(order, std::move(serve));
}

BackButtonController& BackButtonController::instance() {
  static Ref<BackButtonController> instance;
  if (!instance) {
    Object& holder = Object::create("BackButtonController");
    holder.keepAcrossScenes();
    instance = holder.add<BackButtonController>();
  }
  return *instance;
}

BackButtonController::Item BackButtonController::AddComponentEvent(engine::Component& owner,
                                                                   std::function<void()> serve,
                                                                   Object* shown) {
  BackButtonController& self = instance();
  self.Wait = false;
  const SceneKind scene = global().currentScene;
  if (std::exchange(self.scene_, scene) != scene) self.stack_.clear();
  // Older entries of the same owner take the new handler too, so whichever of them is served runs
  // the latest one.
  for (Entry& entry : self.stack_)
    if (entry.owner.get() == &owner) entry.serve = serve;
  self.stack_.push_back(
      {self.nextIndex_++, owner, shown != nullptr ? shown : &owner.object(), std::move(serve)});
  return {self.stack_.back().index};
}

BackButtonController::Item BackButtonController::Keep(engine::Component& owner, std::function<void()> serve) {
  const Item item = AddComponentEvent(owner, std::move(serve));
  instance().stack_.back().stays = true;
  return item;
}

void BackButtonController::Remove(Item item) {
  // A negative index stands for no entry. The world is checked first because `instance()` may have
  // to create an object.
  if (item.index >= 0 && engine::World::exists())
    std::erase_if(instance().stack_, [&](const Entry& entry) { return entry.index == item.index; });
}

void BackButtonController::WaitFor(float seconds) { restart(wait(seconds), "wait"); }

engine::Routine BackButtonController::wait(float seconds) {
  Wait = true;
  co_await engine::seconds(seconds);
  Wait = false;
}

engine::Routine BackButtonController::rest() {
  resting_ = true;
  co_await engine::seconds(0.2);
  resting_ = false;
}

void BackButtonController::update() {
  if (resting_ || !engine::Input::get().pressed(engine::Key::escape) || !widget::isBackKeyMeant()) return;
  engine::log("Back button pressed.");
  const engine::Because why(engine::Cause::player);
  // For 0.2 seconds further presses are ignored, so that a quick second one doesn't close the next
  // thing as well.
  start(rest());
  press();
}

void BackButtonController::press() {
  const SceneKind scene = global().currentScene;
  const auto isShown = [](const Entry& entry) {
    return entry.owner && entry.shown && entry.shown->activeInHierarchy();
  };
  const auto newest = std::ranges::find_if(stack_.rbegin(), stack_.rend(), isShown);
  // If the newest visible entry belongs to a popup, neither the chat nor the screen below may take
  // the key first.
  const bool isBelowPopup = newest != stack_.rend() && dynamic_cast<POPUP_Base*>(newest->owner.get());
  if (scene == SCENE::SCENE_GAME) {
    if (matchBackKey.isHeld() || (!isBelowPopup && claimed(BackKeyOrder::chat, BackKeyOrder::chat))) return;
    if (!serveNewest()) serveMatch();
    return;
  }
  if (scene == SCENE::SCENE_LOGIN) return toggleQuitDialog();
  // The tutorial's claim is asked even while `Wait` is set; after it, `Wait` or an invalid scene
  // swallows the press.
  if (claimed(BackKeyOrder::tutorial, BackKeyOrder::tutorial) || Wait || !GUIManager::IsValidScene()) return;
  if (widget::Events::get().ignoreAll) return;  // a new popup ends `Wait`, but nobody can touch it yet
  GUIManager* const gui = GUIManager::Instance();
  if (gui == nullptr) return;
  const Ref<Object> waiting = gui->_PivotAlwaysOnTop->find("COMMON_POPUP_WAITING_LOCK_PACKET");
  if (waiting && waiting->active()) return;
  if (MobileMovieManager::isMovie() && engine::World::current().sceneName() != "scene_update") return;
  // A screen may first have something on it to end, but not below a popup.
  if (!isBelowPopup && gui->_goCurrentRootUI)
    if (const auto screen = gui->_goCurrentRootUI->get<UIRootEx>(); screen && screen->OnBackKey()) return;
  // In the tutorial the press ends here, so it opens no quit dialog and asks no exit claim.
  if (serveNewest() || global().isIngameTutorial) return;
  if (scene == SCENE::SCENE_LOBBY) toggleQuitDialog();
  if (scene == SCENE::SCENE_RUN) claimed(BackKeyOrder::exit, BackKeyOrder::exit);
}

bool BackButtonController::serveNewest() {
  while (!stack_.empty()) {
    // The entry leaves the stack before its handler runs, as the handler may add or remove entries
    // itself. Those that are gone or hidden are dropped on the way. One that stays is put back
    // before the call, so that its handler can still remove it.
    const Entry entry = std::move(stack_.back());
    stack_.pop_back();
    if (!entry.owner || !entry.shown || !entry.shown->activeInHierarchy()) continue;
    if (entry.stays) stack_.push_back(entry);
    engine::guarded("back key", entry.serve);
    return true;
  }
  return false;
}

void BackButtonController::toggleQuitDialog() {
  // A second press closes the dialog that the first one opened.
  if (quitDialog_) return std::exchange(quitDialog_, {})->destroy();
  const bool hasAdvert =
      !global().isIn(SCENE::SCENE_LOGIN) && adverts.isOffered(ADVERTISING_TYPE::AD_GAME_END);
  quitDialog_ =
      PopupManager::ShowPopupEx({.popupType = hasAdvert ? PopupType::ENDING_AD : PopupType::ENDING});
}
