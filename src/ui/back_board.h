// The part of a popup that dims what is behind it and takes the touches there. PopupManager adds it.
#pragma once

#include "ui/back_button.h"
#include "widgets/listener.h"

inline constexpr const char* backBoardName = "back_board";
inline engine::Ref<engine::Object> backBoardOf(const engine::Object& popup) {
  return popup.find(backBoardName);
}

// For a question that opens by itself, and whose "no" costs something: a touch beside it and the back key may be meant
// for what lies below.
inline void letOnlyButtonsAnswer(engine::Component& question) {
  const auto board = backBoardOf(question.object());
  if (const auto touched = board ? board->find("Sprite") : nullptr)
    widget::Listener::of(*touched).click.clear();
  BackButtonController::Keep(question, [] {});
}
