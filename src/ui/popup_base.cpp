#include "ui/popup_base.h"

#include "ui/popup_manager.h"
#include "widgets/listener.h"

void POPUP_Base::OnInitialized() {
  if (const auto board = object().find("back_board/Sprite"))
    widget::Listener::of(*board).click.set([this](engine::Object&) { OnButton_btn_back_board(); }, this);
}

void POPUP_Base::OnButton_btn_back_board() {
  if (const auto click = _cbClickBackBoard) click();  // it may end this popup
}

void POPUP_Base::Close(PopupInfo::EVENT_TYPE::Type why) {
  if (_PopupInfo.isImmediately)
    PopupManager::ClosePopupExImmediately(&object());
  else
    PopupManager::ClosePopupEx(&object(), why);
}

void POPUP_Base::InitBack(std::function<void()> close, std::string_view path) {
  if (const auto button = object().find(path))
    widget::Listener::of(*button).click.set([close](engine::Object&) { close(); }, this);
  _backButtonEvent = BackButtonController::AddComponentEvent(*this, close);
  _cbClickBackBoard = std::move(close);
}
