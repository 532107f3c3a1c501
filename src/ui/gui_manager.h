// Everything that is seen outside of the match: the screen, popups in five layers above each other, toasts,
// and what is always on top. The match destroys it and has a root of its own.
#pragma once

#include "app/scene_kind.h"
#include "ui/popup_base.h"

class GUIManager : public engine::Component {
 public:
  static constexpr int MAX_POPUP = 5;

  static GUIManager* Instance();  // made on first use; null in the match and while the program ends
  static bool IsValidScene();     // neither the match nor no scene at all
  static int openPopups();        // in the layers, also while they fade out; 0 in the match
  static void Destroy();

  // --- screens; hidden ones keep their state
  // Shows the screen of a scene. It is made from its template at the first visit, or at each (SceneRules::madeAnew).
  UIRootEx* CreateCurrentRootUI(SceneKind scene, std::string_view className, std::string_view templatePath);
  // The screen becomes the current one; null when the scene has none.
  UIRootEx* GetSceneRoot(SceneKind scene);
  UIRootEx* GetSceneRootOnly(SceneKind scene) const;
  engine::Ref<engine::Object> _goCurrentRootUI;

  // --- popups
  // Puts a popup into the layer above the uppermost one that isn't closing, or into the uppermost one if its template
  // is drawn there. If no layer is free, destroys the popup and returns null.
  const GUILayer* SetPopup(engine::Object& popup, bool changeLayer);
  GUILayer* GetEmptyPopupInfo();                  // the first of these, switched on; null when none is free
  void RemovePopup(const engine::Object& popup);  // for a closed popup: frees its layer
  int GetPopupCount() const;
  int GetLastPopupDepth() const;  // index of the uppermost layer with a popup; -1: none
  POPUP_Base* GetPopupRoot(PopupType::Type popupType) const;
  POPUP_Base* findPopup(PopupType::Type popupType) const;  // in the layers, or else above them
  template <class T>
  T* GetPopupRoot() const;  // popups first, then what is always on top, then toasts
  const GUILayer& layer(int index) const { return arrPopupInfo_.at(index); }
  void DisableEmptyPopupPivot();
  static bool isCommon(PopupType::Type popupType);  // a message or a question, of which one is open at a time
  void DestroyCommonPopup();
  void DestroyAllPopup();
  void ClearAllPopup();  // destroys them at the end of the frame

  // Puts the panels below `object` into the depths of a layer, cameras above that layer's; their order and
  // ties stay.
  void ChangePanelDepth(engine::Object& object, int layer, int addDepth);
  static void ChangeCameraDepth(engine::Object& object, const GUILayer& layer);

  // --- above all popups
  void SetToast(engine::Object& toast);
  void SetWaitLockPacket(engine::Object& overlay) { SetAlwaysOnTopOnlyPivot(overlay); }
  void SetAlwaysOnTop(engine::Object& object);
  void SetAlwaysOnTopOnlyPivot(engine::Object& object);  // the object keeps its layers
  void SetActiveToastCamera(bool on);
  void SetActiveAlwaysOnTopCamera(bool on);
  void ClearAlwaysOnTop();
  engine::Ref<engine::Object> _pivotUIRoot, _PivotChat, _PivotToast, _PivotAlwaysOnTop,
      _PivotAlwaysOnTopAnchorBottom;

  void created() override;
  void quit() override;

 private:
  void dropScreens(SceneKind scene);
  engine::Routine hideInNextFrame(engine::Ref<engine::Object> screen);

  std::array<GUILayer, MAX_POPUP> arrPopupInfo_;
  std::map<int32_t, engine::Ref<engine::Object>> dicGoUiRoot_;  // screens by scene
};

template <class T>
T* GUIManager::GetPopupRoot() const {
  for (const GUILayer& layer : arrPopupInfo_)
    if (layer._GoPopup)
      if (const auto found = layer._GoPopup->get<T>()) return found.get();
  for (const auto& pivot : {_PivotAlwaysOnTop, _PivotToast})
    if (pivot)
      if (const auto found = pivot->inChildren<T>()) return found.get();
  return nullptr;
}
