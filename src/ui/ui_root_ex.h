// The base of every screen, and by POPUP_Base of every popup. It stands on the root of its template.
#pragma once

#include "ui/back_button.h"
#include "ui/bound.h"

class UIRootEx : public engine::Component {
 public:
  bool _isInitialized() const { return initialized_; }

  // Runs once, when the screen comes into being or earlier. Derived classes call the base first.
  virtual void Initialize();
  // Ends what runs; the next `Initialize` sets the screen up again.
  virtual void Release();

  // Asked before the back-key stack while this is the screen shown; true when it served the key.
  virtual bool OnBackKey() { return false; }

  void created() override {
    if (!initialized_) Initialize();
  }
  void destroyed() override;

 protected:
  BackButtonController::Item _backButtonEvent;  // leaves the back-key stack with the screen

 private:
  bool initialized_ = false;
};
