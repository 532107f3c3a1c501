/*
 * Carries a popup from an answer to its end. Accept() and Cancel() run the request's action and
 * then Close(), which leaves the closing to PopupManager. InitBack() gives the same function to
 * the base class and to the tap beside the popup. beginToClose() marks the popup as closing and
 * drops these ways out.
 */
#include "ui/popup_base.h"

#include "app/late_taps.h"
#include "ui/back_board.h"
#include "ui/popup_manager.h"
#include "widgets/last_click.h"
#include "widgets/listener.h"

void POPUP_Base::OnInitialized() {
  const auto board = backBoardOf(object());
  if (const auto touched = board ? board->find("Sprite") : nullptr)
    widget::Listener::of(*touched).click.set([this](engine::Object&) { OnButton_btn_back_board(); }, this);
}

void POPUP_Base::OnButton_btn_back_board() {
  if (widget::endedTyping()) return;                  // what was typed stays
  // Called through a copy, since closing clears the member while the function still runs.
  if (const auto click = cbClickBackBoard_) click();  // it may end this popup
}

void POPUP_Base::Close(PopupInfo::EVENT_TYPE::Type why) {
  if (_PopupInfo.isImmediately)
    PopupManager::ClosePopupExImmediately(&object());
  else
    PopupManager::ClosePopupEx(&object(), why);
}

void POPUP_Base::Accept() {
  // The action may destroy this popup; self is then empty and nothing here is touched.
  const engine::Ref<POPUP_Base> self(this);
  if (const auto action = _PopupInfo.okAction) action();
  if (self) Close(PopupInfo::EVENT_TYPE::OK);
}

void POPUP_Base::Cancel() {
  const engine::Ref<POPUP_Base> self(this);
  if (const auto action = _PopupInfo.cancelAction) action();
  if (self) Close(PopupInfo::EVENT_TYPE::CANCEL);
}

void POPUP_Base::InitBack(std::function<void()> close, std::string_view path) {
  if (!close) close = [this] { Cancel(); };
  UIRootEx::InitBack(close, path);
  // Who can only say "OK" has been told something.
  if (path.ends_with("btn_ok") || path.ends_with("btn_confirm"))
    if (const auto ok = object().find(path)) ok->getOrAdd<widget::GoesOn>();
  cbClickBackBoard_ = std::move(close);
}

// An answered popup can't be answered again while it fades.
void POPUP_Base::beginToClose() {
  _PopupInfo._isClosing = true;
  if (_PopupInfo.isLock) letNoTapThrough();
  cbClickBackBoard_ = nullptr;
  dropBackKey();
  closeChildren();
}
