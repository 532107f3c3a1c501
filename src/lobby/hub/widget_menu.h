// The menu that slides out of the lobby's side: a fixed row, and below it the shortcuts that apply now.
#pragma once

#include "lobby/hub/hub_parts.h"

class GUILobbyWidgetMenu : public engine::Component {
 public:
  static constexpr size_t MAX_EXPANDED_MENU_ITEM_COUNT = 4;  // in a row

  void Show();
  void OnButton_btn_close();
  void CloseImmediate();
  void ProcessExpandMenu();  // refreshes all that it shows

  void destroyed() override { BackButtonController::Remove(backButtonEvent_); }

 private:
  void InitComponent();
  void offerTutorials();
  void putIntoSlot(engine::Object& button, size_t place);
  engine::Routine Co_Close();

  Bound<engine::Object> panel_{this, "AnchorLeft/Panel"};
  Bound<widget::Widget> window_{this, "AnchorLeft/Panel/window"};
  BoundList<engine::Object> arrExpandedMenu_{this, "AnchorLeft/Panel/menu_0{2..5}"};
  BackButtonController::Item backButtonEvent_;
  bool isInitialized_ = false, isClosing_ = false;
};
