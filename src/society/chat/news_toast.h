// Popups that show one piece of news after another in the strip at the top of the screen.
#pragma once

#include "core/game_state.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"

template <class Toast>
struct LastToast {
  engine::Ref<Toast> popup;
};

// The popup that shows one kind of news: the open one, else a new one. None if it can't be opened.
template <class Toast>
engine::Ref<Toast> newsToast(PopupType::Type popupType, const char* ingamePivot = "") {
  engine::Ref<Toast>& last = gameState<LastToast<Toast>>().popup;
  if (last && last->isOpen()) return last;
  const auto made = PopupManager::ShowPopupEx(
      {.popupType = popupType, .isLock = false, .alwaysOnTop = true, .ingameAlwaysTopPivot = ingamePivot});
  last = made ? made->template get<Toast>() : nullptr;
  return last;
}
