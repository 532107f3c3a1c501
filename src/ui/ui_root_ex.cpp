#include "ui/ui_root_ex.h"

void UIRootEx::Initialize() { initialized_ = true; }

void UIRootEx::Release() {
  stopAll();
  initialized_ = false;
}

void UIRootEx::destroyed() { BackButtonController::Remove(std::exchange(_backButtonEvent, {})); }
