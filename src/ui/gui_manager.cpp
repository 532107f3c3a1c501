#include "ui/gui_manager.h"

#include "app/game_global.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/world.h"
#include "ui/current_gui.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/panel.h"

using engine::Object;
using engine::Ref;

namespace {

constexpr int panelDepths[GUIManager::MAX_POPUP] = {50, 60, 70, 80, 90};

const engine::ComponentClass<GUIManager> registered{"GUIManager"};

Ref<GUIManager>& instance() {
  static Ref<GUIManager> instance;
  return instance;
}

void place(Object& object, const Ref<Object>& parent) {
  object.setParent(parent.get(), false);
  object.setPosition({});
  object.setScale({1, 1, 1});
}

// Gives the panels or cameras new depths, from `from` upwards. Their order stays, and so do equal depths.
template <class T, class Read, class Write>
void renumber(std::vector<Ref<T>> all, int from, Read read, Write write) {
  std::ranges::sort(all, {}, [&](const Ref<T>& one) { return read(*one); });
  int depth = from - 1;
  std::optional<float> before;
  for (const Ref<T>& one : all) {
    const float old = read(*one);
    if (before != old) ++depth;
    before = old;
    write(*one, depth);
  }
}

void emptyBelow(Object& pivot) {
  for (size_t i = 0; i < pivot.childCount(); ++i) {
    Object& child = pivot.child(i);
    if (!child.activeInHierarchy()) continue;
    if (child.name() == "AnchorBottom")
      emptyBelow(child);
    else if (child.name() != "Camera")
      child.destroy();
  }
}

}  // namespace

// --- coming and going

GUIManager* GUIManager::Instance() {
  if (!engine::World::exists() || engine::World::current().quitting()) return nullptr;
  if (global().isInMatch()) {
    engine::logError("GUIManager called in game scene.");
    return nullptr;
  }
  if (!instance()) {
    Object& container = Object::create("GUIManagerContainer");
    container.keepAcrossScenes();
    instance() = container.add<GUIManager>();
    engine::log("UIManagerContainer was created");
  }
  return instance().get();
}

bool GUIManager::IsValidScene() {
  const SceneKind scene = global().currentScene;
  return scene != GameGlobal::SCENE::SCENE_NONE && scene != GameGlobal::SCENE::SCENE_GAME;
}

GUIManager* currentGui() { return GUIManager::IsValidScene() ? GUIManager::Instance() : nullptr; }

// 0 after the player has quit: for the rest of that frame `Instance` returns null.
int GUIManager::openPopups() {
  const GUIManager* gui = instance() ? currentGui() : nullptr;
  return gui ? gui->GetPopupCount() : 0;
}
// What a change of scene waits for. These leave by themselves.
static int popupsToClose() {
  int open = GUIManager::openPopups();
  for (const PopupType::Type toast : {PopupType::LUXURY_TOAST, PopupType::GUILD_TOAST_SKIN_ALERT})
    if (open > 0 && instance()->GetPopupRoot(toast)) --open;
  return open;
}
static const engine::Fill awaited{SceneFlow::openPopups, popupsToClose};

void GUIManager::Destroy() {
  if (instance()) instance()->object().destroyNow();
}

void GUIManager::quit() { instance() = {}; }

void GUIManager::created() {
  const Ref<Object> root = engine::assets::instantiate("ExcludeAssetBundle/UIRoot", &object());
  if (!root) return engine::logError("there is no template ExcludeAssetBundle/UIRoot");
  _pivotUIRoot = root->find("PivotUIRoot");
  _PivotChat = root->find("PivotChat");
  for (int i = 0; i < MAX_POPUP; ++i) {
    const std::string number = std::to_string(i + 1);
    GUILayer& layer = arrPopupInfo_[i];
    layer._Pivot = root->find("PivotPopup/Popup" + number);
    layer._Layer = engine::layerByName("DEPTH" + number);
    layer._Camera = layer._Pivot->inChildren<engine::Camera>(true);
    layer._Pivot->setActive(false);
  }
  _PivotToast = root->find("PivotToast");
  _PivotAlwaysOnTop = root->find("PivotAlwaysOnTop");
  _PivotAlwaysOnTopAnchorBottom = root->find("PivotAlwaysOnTop/AnchorBottom");
  SetActiveToastCamera(false);
  BackButtonController::instance();  // the key works before anybody has asked for it
}

// --- screens

void GUIManager::dropScreens(SceneKind scene) {
  const auto isDropped = [startsOver = SceneRules::of(scene).startsOver](const auto& entry) {
    return startsOver || SceneRules::of(entry.first).madeAnew;
  };
  for (const auto& entry : dicGoUiRoot_)
    if (isDropped(entry) && entry.second) entry.second->destroy();
  std::erase_if(dicGoUiRoot_, isDropped);
}

UIRootEx* GUIManager::CreateCurrentRootUI(SceneKind scene, std::string_view className,
                                          std::string_view templatePath) {
  dropScreens(scene);
  if (_goCurrentRootUI) {
    // The old one covers the gap until the new one has been laid out.
    const auto isShownAndAlike = [&](const auto& entry) {
      return entry.second == _goCurrentRootUI && SceneRules::of(entry.first).looksAlike;
    };
    if (SceneRules::of(scene).looksAlike && std::ranges::any_of(dicGoUiRoot_, isShownAndAlike))
      start(hideInNextFrame(_goCurrentRootUI));
    else
      _goCurrentRootUI->setActive(false);
  }
  if (UIRootEx* known = GetSceneRoot(scene)) {
    known->object().setActive(true);
    return known;
  }
  const Ref<Object> screen = engine::assets::instantiate(templatePath, _pivotUIRoot.get());
  if (!screen) {
    engine::logError("there is no template " + std::string(templatePath) + " for scene " +
                     std::to_string(scene));
    return nullptr;
  }
  dicGoUiRoot_[scene] = _goCurrentRootUI = screen;
  place(*screen, _pivotUIRoot);
  const Ref<engine::Component> added = screen->addByName(className);
  return dynamic_cast<UIRootEx*>(added.get());
}

engine::Routine GUIManager::hideInNextFrame(Ref<Object> screen) {
  co_await engine::nextFrame();
  if (screen && screen != _goCurrentRootUI) screen->setActive(false);
}

UIRootEx* GUIManager::GetSceneRoot(SceneKind scene) {
  UIRootEx* const root = GetSceneRootOnly(scene);
  if (root != nullptr) _goCurrentRootUI = root->object();
  return root;
}

UIRootEx* GUIManager::GetSceneRootOnly(SceneKind scene) const {
  const auto found = dicGoUiRoot_.find(scene);
  return found != dicGoUiRoot_.end() && found->second ? found->second->get<UIRootEx>().get() : nullptr;
}

// --- popups

void GUIManager::DisableEmptyPopupPivot() {
  for (GUILayer& layer : arrPopupInfo_)
    if (!layer._GoPopup) layer._Pivot->setActive(false);
}

void GUIManager::RemovePopup(const Object& popup) {
  for (GUILayer& layer : arrPopupInfo_)
    if (layer._GoPopup.get() == &popup) layer._GoPopup = {};
  DisableEmptyPopupPivot();
}

GUILayer* GUIManager::GetEmptyPopupInfo() {
  DisableEmptyPopupPivot();
  GUILayer* free = nullptr;
  for (int i = MAX_POPUP - 1; i >= 0; --i) {
    GUILayer& layer = arrPopupInfo_[i];
    if (layer._GoPopup && !(layer._PopupBase && layer._PopupBase->_PopupInfo._isClosing)) break;
    free = &layer;
  }
  if (free != nullptr) free->_Pivot->setActive(true);
  return free;
}

const GUILayer* GUIManager::SetPopup(Object& popup, bool changeLayer) {
  GUILayer* layer = GetEmptyPopupInfo();
  // A template that is drawn on the uppermost layer stays there, whatever is free below.
  if (GUILayer& top = arrPopupInfo_.back(); layer != nullptr && popup.layer() == top._Layer) {
    layer = &top;
    top._Pivot->setActive(true);
  }
  if (layer == nullptr) {
    popup.destroyNow();
    PopupManager::ShowToastID("error_popup_full");
    return nullptr;
  }
  layer->_GoPopup = popup;
  layer->_PopupBase = popup.get<POPUP_Base>();
  place(popup, layer->_Pivot);
  if (changeLayer) {
    popup.setLayer(layer->_Layer, true);
  } else {
    const int own = popup.layer();  // what has another one is drawn by the popup's cameras
    popup.forEach([&](Object& part) {
      if (part.layer() == own) part.setLayer(layer->_Layer);
    });
    ChangeCameraDepth(popup, *layer);
  }
  ChangePanelDepth(popup, layer->_Layer, 0);
  return layer;
}

void GUIManager::ChangePanelDepth(Object& object, int layer, int addDepth) {
  const auto found = std::ranges::find(arrPopupInfo_, layer, &GUILayer::_Layer);
  if (found == arrPopupInfo_.end())
    return engine::log("ChangePanelDepth failed. layer:" + std::to_string(layer));
  renumber(
      object.allInChildren<widget::Panel>(true), panelDepths[found - arrPopupInfo_.begin()] + addDepth + 1,
      [](const widget::Panel& panel) { return panel.depth(); },
      [](widget::Panel& panel, int depth) { panel.setDepth(depth); });
}

void GUIManager::ChangeCameraDepth(Object& object, const GUILayer& layer) {
  renumber(
      object.allInChildren<engine::Camera>(true), static_cast<int>(layer._Camera->depth) + 1,
      [](const engine::Camera& camera) { return camera.depth; },
      [](engine::Camera& camera, int depth) { camera.depth = static_cast<float>(depth); });
}

int GUIManager::GetPopupCount() const {
  return static_cast<int>(
      std::ranges::count_if(arrPopupInfo_, [](const GUILayer& layer) { return layer._GoPopup.alive(); }));
}

int GUIManager::GetLastPopupDepth() const {
  for (int i = MAX_POPUP - 1; i >= 0; --i)
    if (arrPopupInfo_[i]._GoPopup) return i;
  return -1;
}

POPUP_Base* GUIManager::GetPopupRoot(PopupType::Type popupType) const {
  for (const GUILayer& layer : arrPopupInfo_)
    if (layer._GoPopup && layer._PopupBase && layer._PopupBase->_PopupInfo.popupType == popupType)
      return layer._PopupBase.get();
  return nullptr;
}

POPUP_Base* GUIManager::findPopup(PopupType::Type popupType) const {
  if (POPUP_Base* layered = GetPopupRoot(popupType)) return layered;
  for (const auto& above : _PivotAlwaysOnTop->allInChildren<POPUP_Base>())
    if (above->_PopupInfo.popupType == popupType) return above.get();
  return nullptr;
}

bool GUIManager::isCommon(PopupType::Type popupType) {
  return popupType > PopupType::COMMON_BEGIN && popupType < PopupType::COMMON_END;
}

void GUIManager::DestroyCommonPopup() {
  for (const GUILayer& layer : arrPopupInfo_) {
    if (!layer._GoPopup || !layer._PopupBase) continue;
    if (isCommon(layer._PopupBase->_PopupInfo.popupType)) layer._GoPopup->destroyNow();
  }
}

void GUIManager::DestroyAllPopup() {
  for (const GUILayer& layer : arrPopupInfo_)
    if (layer._GoPopup) layer._GoPopup->destroyNow();
}

void GUIManager::ClearAllPopup() {
  for (GUILayer& layer : arrPopupInfo_)
    if (const Ref<Object> popup = std::exchange(layer._GoPopup, {})) popup->destroy();
}

// --- above all popups

void GUIManager::SetToast(Object& toast) { place(toast, _PivotToast); }

void GUIManager::SetAlwaysOnTopOnlyPivot(Object& object) { place(object, _PivotAlwaysOnTop); }

void GUIManager::SetAlwaysOnTop(Object& object) {
  SetAlwaysOnTopOnlyPivot(object);
  object.setLayer(_PivotAlwaysOnTop->layer(), true);
}

void GUIManager::SetActiveToastCamera(bool on) { _PivotToast->find("Camera")->setActive(on); }
void GUIManager::SetActiveAlwaysOnTopCamera(bool on) { _PivotAlwaysOnTop->find("Camera")->setActive(on); }
void GUIManager::ClearAlwaysOnTop() { emptyBelow(*_PivotAlwaysOnTop); }
