// The base of every popup outside of the match's own: POPUP_<template name>.
#pragma once

#include "ui/gui_layer.h"
#include "ui/popup_info.h"
#include "ui/ui_root_ex.h"

class POPUP_Base : public UIRootEx {
 public:
  PopupInfo _PopupInfo{.popupType = PopupInfo::noPopup};  // known from `OnLayerChanged` on

  // --- in this order when it opens
  virtual void OnLayerChanged(const GUILayer&) {}  // the popup has its layer
  virtual void OnInitialized();                    // the popup is open; derived classes call the base

  virtual void OnButton_btn_back_board();  // a tap beside the popup

  void Close(PopupInfo::EVENT_TYPE::Type why = PopupInfo::EVENT_TYPE::NONE);
  bool isOpen() const { return !_PopupInfo._isClosing; }
  // These run the request's action for "yes" or "no", and then close the popup.
  void Accept();
  void Cancel();

  virtual bool takes(const std::any& /*arg*/) const { return true; }  // if false, the popup isn't opened

 protected:
  // Sets the one way out of the popup: the button at `path`, the back key and a tap beside the popup all call
  // `close`, as often as it leaves the popup open. By default they cancel.
  void InitBack(std::function<void()> close = {}, std::string_view path = "btn_close");
  template <class T>
  void InitBack(void (T::*close)(), std::string_view path = "btn_close") {
    InitBack([self = static_cast<T*>(this), close] { (self->*close)(); }, path);
  }
  void Set_CbClickBackBoard(std::function<void()> click) { cbClickBackBoard_ = std::move(click); }

 private:
  friend class PopupManager;
  void beginToClose();

  std::function<void()> cbClickBackBoard_;
};

// A popup that is told something. Whoever opens it passes an `Arg` in the request's `arg`; one of another
// type is logged and opens nothing, none at all stands for `Arg{}`.
template <class Arg>
class PopupWith : public POPUP_Base {
 public:
  bool takes(const std::any& given) const override {
    return !given.has_value() || given.type() == typeid(Arg);
  }

 protected:
  Arg& arg() {
    if (!_PopupInfo.arg.has_value()) _PopupInfo.arg = Arg{};
    return *std::any_cast<Arg>(&_PopupInfo.arg);
  }
};
