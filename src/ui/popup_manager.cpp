#include "ui/popup_manager.h"

#include "app/game_global.h"
#include "app/late_taps.h"
#include "core/plain_text.h"
#include "engine/assets.h"
#include "engine/cause.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "engine/text_parts.h"
#include "engine/world.h"
#include "net/web/web_network_mgr.h"
#include "ui/back_board.h"
#include "ui/gui_manager.h"
#include "ui/not_open_yet.h"
#include "ui/popup_sounds.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/touch_blocker.h"
#include "widgets/events.h"
#include "widgets/last_click.h"
#include "widgets/make.h"
#include "widgets/panel.h"
#include "widgets/texture.h"

using engine::ClipPlayer;
using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<PopupManager> registered{"PopupManager"};

bool isTapEnding() {
  return std::ranges::any_of(widget::Events::get().touches(), [](const auto& touch) { return touch->over; });
}

std::string className(const PopupInfo& info, std::string_view path) {
  if (!info.scriptName.empty()) return info.scriptName;
  return "POPUP_" + data::lowerCase(engine::lastPart(path));
}

POPUP_Base* findOrAddClass(Object& popup, const std::string& name) {
  if (const auto standing = popup.get<POPUP_Base>()) return standing.get();
  return dynamic_cast<POPUP_Base*>(popup.addByName(name).get());
}

// Closes what gives way to a new popup: another common one, and the tooltips.
void makeWay(GUIManager& gui, PopupType::Type comingType) {
  if (GUIManager::isCommon(comingType)) gui.DestroyCommonPopup();
  for (const PopupType::Type tooltip : {PopupType::SKILLCARD_DESC_TOOLTIP, PopupType::IMPRINT_BOOK_TOOLTIP})
    if (POPUP_Base* shown = gui.findPopup(tooltip)) PopupManager::ClosePopupExImmediately(&shown->object());
}

// Makes a popup and hands it the request. Null when there is no template or class for it, or when it doesn't
// take the argument.
POPUP_Base* make(const char* path, const std::string& className, PopupInfo info) {
  const Ref<Object> popup = engine::assets::instantiate(path);
  if (!popup) {
    engine::logError("there is no template " + std::string(path));
    return nullptr;
  }
  POPUP_Base* const made = findOrAddClass(*popup, className);
  const bool fits = made != nullptr && made->takes(info.arg);
  if (made != nullptr && !fits)
    engine::logError(popupTypeName(info.popupType) + " takes no " +
                     engine::detail::typeName(info.arg.type()));
  if (!fits) {
    popup->destroyNow();
    return nullptr;
  }
  made->_PopupInfo = std::move(info);
  if (popup->layer() == engine::layerByName("ALWAYSONTOP")) made->_PopupInfo.alwaysOnTop = true;
  return made;
}

// Puts the popup into one of the screen's layers, or above them. None when all layers are taken.
std::optional<GUILayer> hangIntoScreen(GUIManager& gui, Object& popup, bool isOnTop, bool hasCamera) {
  if (!isOnTop) {
    const GUILayer* free = gui.SetPopup(popup, !hasCamera);
    return free != nullptr ? std::optional(*free) : std::nullopt;
  }
  if (hasCamera)
    gui.SetAlwaysOnTopOnlyPivot(popup);
  else
    gui.SetAlwaysOnTop(popup);
  GUILayer layer;
  layer._Layer = popup.layer();
  return layer;
}

// Puts a lock over the popup, so that nothing of it can be touched, its lists included.
Object& lockInput(Object& popup) { return util::coverWhole(popup, "LockInput"); }

void remove(Object& popup) {
  popup.setActive(false);
  popup.destroy();
  if (global().isInMatch()) return;
  if (GUIManager* gui = GUIManager::Instance()) gui->RemovePopup(popup);
}

void closeMatchPopup() {
  if (POPUP_Base* popup = PopupManager::GetPopupRoot(PopupType::COMMON_MATCH)) popup->Close();
}
const engine::Fill closes{RoomState::closeMatchPopup, closeMatchPopup},
    closesAll{SceneFlow::closePopups, PopupManager::CloseAllPopup};

}  // namespace

PopupManager& PopupManager::Instance() {
  static Ref<PopupManager> instance;
  if (!instance) {
    Object& container = Object::create("PopupManagerContainer");
    container.keepAcrossScenes();
    instance = container.add<PopupManager>();
    engine::log("PopupManager was created");
  }
  return *instance;
}

// --- opening

Ref<Object> PopupManager::ShowPopupEx(PopupInfo info) {
  const PopupTemplate made = popupTemplate(info.popupType);
  engine::log("ShowPopup:" + popupTypeName(info.popupType));
  if (made.path == nullptr) engine::logError("there is no popup type " + std::to_string(info.popupType));
  const bool match = global().isInMatch();
  GUIManager* const gui = match ? nullptr : GUIManager::Instance();
  if (made.path == nullptr || (!match && gui == nullptr)) return {};
  const std::string name = className(info, made.path);
  if (engine::ComponentType::find(name) == nullptr) {
    engine::logWarning("there is no class " + name + " for a popup");
    if (!match && isTapEnding()) tellNotOpenYet();
    return {};
  }
  if (gui != nullptr) makeWay(*gui, info.popupType);

  POPUP_Base* const popupClass = make(made.path, name, std::move(info));
  if (popupClass == nullptr) return {};
  const Ref<Object> popup = popupClass->object();
  const PopupInfo& request = popupClass->_PopupInfo;
  std::optional<GUILayer> layer;
  if (gui != nullptr) {
    layer = hangIntoScreen(*gui, *popup, request.alwaysOnTop, made.hasCamera);
    if (!layer) return {};
  } else if (!hangIntoMatch(*popup, request, made.hasCamera)) {
    popup->destroyNow();
    return {};
  }
  popupClass->OnLayerChanged(layer.value_or(GUILayer()));
  Instance().present(*popupClass, made.showAni);
  const engine::Because why(engine::Cause::program);  // what it asks for as it opens, it asks by itself
  popupClass->OnInitialized();
  return popup;
}

// Gives an opened popup its backdrop, its sound and its clip, and tells of the first one of a type.
void PopupManager::present(POPUP_Base& opened, const char* clip) {
  Object& popup = opened.object();
  const PopupInfo& request = opened._PopupInfo;
  if (request.isLock) addBackdrop(popup, request.isLockBlack);
  util::PlayPopupInSound();
  if (request.isLock) widget::endTaps();  // hurried ones would answer it unread
  if (const Ref<ClipPlayer> player = popup.get<ClipPlayer>(); player && *clip != 0) {
    if (GUIManager::isCommon(request.popupType))
      start(appear(popup, clip));
    else
      player->play(clip);
  }
  const PopupType::Type type = request.popupType;
  if (Ref<UIRootEx>& first = popupTypes_[type]; !first) {
    first = &opened;
    OnPopupTypesAdd(type);
    if (!GUIManager::isCommon(type)) web::askWhatFailed();
  }
}

// In the match, popups lie above everything that its always-on-top panel holds.
bool PopupManager::hangIntoMatch(Object& popup, const PopupInfo& info, bool hasCamera) {
  const std::string& pivot = info.ingameAlwaysTopPivot;
  const Ref<Object> parent = engine::World::current().find(
      "INGAME_UI_ROOT/" + (pivot.empty() ? std::string("AlwaysOnTop/Panel") : pivot));
  if (!parent) return false;
  int depths = 0;
  for (size_t i = 0; i < parent->childCount(); ++i)
    if (const auto panel = parent->child(i).get<widget::Panel>()) depths += panel->depth();
  constexpr int aboveMatchPopups = 200;
  const int base = std::max(aboveMatchPopups, depths + 1);
  widget::Panel& own = popup.getOrAdd<widget::Panel>();
  own.setDepth(0);
  for (const auto& panel : popup.allInChildren<widget::Panel>(true))
    panel->setDepth(panel->depth() + 2 * base);
  popup.setParent(parent.get(), false);
  popup.setPosition({});
  popup.setScale({1, 1, 1});
  popup.setLayer(parent->layer(), !hasCamera);
  return true;
}

void PopupManager::addBackdrop(Object& popup, bool black) {
  Object& board = widget::addChild(popup, backBoardName);
  if (const auto own = popup.get<widget::Panel>()) board.add<widget::Panel>().setDepth(own->depth() - 1);
  Object& sprite = util::AddTouchBlocker(board, "Sprite", -1);
  if (!black) return;
  sprite.get<widget::Widget>()->destroyNow();
  auto& dimming = sprite.add<widget::Texture>();
  dimming.setPath("Sprite/bg_black");
  dimming.setEnabled(true);  // takes the touches, also without its picture
  dimming.setSize(10000, 10000);
  dimming.setDepth(-1);
  dimming.setAlpha(0.7f);
}

engine::Routine PopupManager::appear(Ref<Object> popup, std::string clip) {
  const Ref<Object> lock = lockInput(*popup);
  co_await popup->get<ClipPlayer>()->run(clip);
  if (lock) lock->destroy();
}

void PopupManager::ShowWaitPopupEx(PopupInfo info) {
  PopupManager& manager = Instance();
  manager.restart(manager.showWhenFree(std::move(info)), "CoShowPopupWaitEx");
}

engine::Routine PopupManager::showWhenFree(PopupInfo info) {
  const SceneKind scene = global().currentScene;
  co_await util::CoWaitPopup();
  if (global().isIn(scene)) ShowPopupEx(std::move(info));
}

// --- closing

void PopupManager::ClosePopupEx(Object* popup, PopupInfo::EVENT_TYPE::Type why) {
  const Ref<POPUP_Base> popupClass = popup == nullptr ? nullptr : popup->get<POPUP_Base>();
  if (!popupClass) return engine::log("ClosePopupEx Failed. popupObj is null");
  PopupInfo& info = popupClass->_PopupInfo;
  if (info._isClosing) return;
  popupClass->beginToClose();
  util::PlayPopupOutSound();
  const std::string clip = popupTemplate(info.popupType).closeAni;
  PopupManager& manager = Instance();
  if (!popup->get<ClipPlayer>() || clip.empty()) return manager.removeAtOnce(*popup, info.popupType);
  // This toast leaves by itself, and must not swallow the tap that the player happens to make just then.
  if (info.popupType != PopupType::LUXURY_TOAST) lockInput(*popup);
  manager.start(manager.vanish(popup, clip, why));
}

engine::Routine PopupManager::vanish(Ref<Object> popup, std::string clip, PopupInfo::EVENT_TYPE::Type why) {
  co_await popup->get<ClipPlayer>()->run(clip);
  if (popup && !popup->active()) co_await engine::nextFrame();  // taken away meanwhile, it is gone by then
  if (!popup) co_return;
  const PopupInfo info = popup->get<POPUP_Base>()->_PopupInfo;
  using EVENT_TYPE = PopupInfo::EVENT_TYPE;
  const auto& action = why == EVENT_TYPE::OK ? info.endAniOkAction : info.endAniCancelAction;
  if (why != EVENT_TYPE::NONE && action) engine::guarded("closed popup", action);
  if (popup) remove(*popup);
  if (popupTypes_.erase(info.popupType) != 0) OnPopupTypesRemove(info.popupType);
  constexpr PopupType::Type books[] = {PopupType::CHARACTER_BOOK, PopupType::CHARACTER_BOOK_INFO,
                                       PopupType::SKILL_BOOK};
  if (std::ranges::count(books, info.popupType) == 0) co_return;
  co_await engine::nextFrame();  // by then the closed popup has let go of its many pictures
  engine::assets::freeUnused();
}

void PopupManager::ClosePopupExImmediately(Object* popup) {
  const Ref<POPUP_Base> popupClass = popup == nullptr ? nullptr : popup->get<POPUP_Base>();
  if (!popupClass) return engine::log("ClosePopupEx Failed. popupObj is null");
  popupClass->beginToClose();
  util::PlayPopupOutSound();
  Instance().removeAtOnce(*popup, popupClass->_PopupInfo.popupType);
}

void PopupManager::removeAtOnce(Object& popup, PopupType::Type popupType) {
  remove(popup);
  popupTypes_.erase(popupType);
  OnPopupTypesRemove(popupType);
}

void PopupManager::CloseAllPopup() {
  for (const auto& [type, popup] : std::exchange(Instance().popupTypes_, {})) {
    if (!popup) continue;
    POPUP_Base& closed = *popup->object().get<POPUP_Base>();
    closed._PopupInfo._isClosing = true;
    if (closed._PopupInfo.isLock) letNoTapThrough();
    remove(popup->object());
  }
  // `popupTypes_` knows no more than one popup of each type. This closes the others that lie in the layers.
  if (GUIManager::openPopups() > 0) GUIManager::Instance()->ClearAllPopup();
}

POPUP_Base* PopupManager::GetPopupRoot(PopupType::Type popupType) {
  return GUIManager::openPopups() > 0 ? GUIManager::Instance()->GetPopupRoot(popupType) : nullptr;
}

void PopupManager::AddDeleteList(Object& go) { start(destroyInNextFrame(go)); }

engine::Routine PopupManager::destroyInNextFrame(Ref<Object> go) {
  co_await engine::nextFrame();
  if (go) go->destroy();
}

void PopupManager::CloseAndShowPopupEx(Object* close, PopupInfo open, std::function<void()> action) {
  PopupManager& manager = Instance();
  manager.stop("CoCloseAndShowPopupEx");
  ClosePopupEx(close);
  manager.start(manager.showAfter(close, std::move(open), std::move(action)), "CoCloseAndShowPopupEx");
}

engine::Routine PopupManager::showAfter(Ref<Object> closing, PopupInfo info, std::function<void()> action) {
  co_await closed(closing);
  ShowPopupEx(std::move(info));
  if (action) action();
}
