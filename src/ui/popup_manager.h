// Opens and closes popups:
//
//   PopupManager::ShowPopupEx({.popupType = PopupType::MAIL});
//
// A screen whose actions use the screen itself opens with its own `open`, or asks with `confirm`.
// In the match, its own popups (offers, loans) go through ingame_popup_manager instead.
#pragma once

#include "engine/event.h"
#include "ui/popup_info.h"
#include "ui/toasts.h"
#include "ui/wait_overlays.h"

class PopupManager : public engine::Component, public Toasts, public WaitOverlays {
 public:
  static PopupManager& Instance();  // made on first use

  // The popup's object; none when it has no template, no class or no free layer, or doesn't take its `arg`.
  static engine::Ref<engine::Object> ShowPopupEx(PopupInfo info);
  // Opens the popup once no other one is open. Only the newest request waits.
  static void ShowWaitPopupEx(PopupInfo info);
  // Closes one, then shows the other and calls `action`. Only the newest request waits.
  static void CloseAndShowPopupEx(engine::Object* close, PopupInfo open, std::function<void()> action = {});

  static void ClosePopupEx(engine::Object* popup,
                           PopupInfo::EVENT_TYPE::Type why = PopupInfo::EVENT_TYPE::NONE);
  static void ClosePopupExImmediately(engine::Object* popup);  // without clip and end actions
  static void CloseAllPopup();
  void AddDeleteList(engine::Object& go);  // the object is destroyed in the next frame

  // Of the layers; null in the match. A popup that fades out is still found: `isOpen` tells.
  static POPUP_Base* GetPopupRoot(PopupType::Type popupType);

  // Add: a popup of a type was opened, the first since one of that type closed. Remove: one has closed, maybe not
  // the last; of several that fade out only the first is told. `CloseAllPopup` tells nothing.
  engine::Event<PopupType::Type> OnPopupTypesAdd, OnPopupTypesRemove;

 private:
  void addBackdrop(engine::Object& popup, bool black);
  // False when the match has no place for it.
  static bool hangIntoMatch(engine::Object& popup, const PopupInfo& info, bool hasCamera);
  void present(POPUP_Base& opened, const char* clip);
  void removeAtOnce(engine::Object& popup, PopupType::Type popupType);
  engine::Routine appear(engine::Ref<engine::Object> popup, std::string clip);
  engine::Routine vanish(engine::Ref<engine::Object> popup, std::string clip,
                         PopupInfo::EVENT_TYPE::Type why);
  static engine::Routine destroyInNextFrame(engine::Ref<engine::Object> go);
  engine::Routine showWhenFree(PopupInfo info);
  engine::Routine showAfter(engine::Ref<engine::Object> closing, PopupInfo info,
                            std::function<void()> action);

  // The first popup of each type, until any of that type closes.
  std::map<PopupType::Type, engine::Ref<UIRootEx>> popupTypes_;
};
