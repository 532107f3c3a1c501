// The base of every popup outside of the match's own: POPUP_<template name>.
#pragma once

#include "ui/gui_layer.h"
#include "ui/popup_info.h"
#include "ui/ui_root_ex.h"

class POPUP_Base : public UIRootEx {
 public:
  PopupInfo _PopupInfo{.popupType = PopupType::NONE};  // known from `OnLayerChanged` on

  // --- in this order when it opens
  virtual void OnLayerChanged(const GUILayer&) {}  // it has its place
  virtual void OnInitialized();                    // it is open; derived classes call the base

  virtual void OnButton_btn_back_board();  // a tap beside the popup

  void Close(PopupInfo::EVENT_TYPE::Type why = PopupInfo::EVENT_TYPE::NONE);

 protected:
  // The button at `path`, the back key and a tap beside the popup all do `close`.
  void InitBack(std::function<void()> close, std::string_view path = "btn_close");
  template <class T>
  void InitBack(void (T::*close)(), std::string_view path = "btn_close") {
    InitBack([self = static_cast<T*>(this), close] { (self->*close)(); }, path);
  }
  void Set_CbClickBackBoard(std::function<void()> click) { _cbClickBackBoard = std::move(click); }

 private:
  std::function<void()> _cbClickBackBoard;
};
