// The part of a popup that dims what is behind it and takes the touches there. PopupManager adds it.
#pragma once

#include "engine/object.h"
#include "widgets/listener.h"

inline constexpr const char* backBoardName = "back_board";
inline engine::Ref<engine::Object> backBoardOf(const engine::Object& popup) {
  return popup.find(backBoardName);
}

// For a question whose "no" costs something: a finger that touches the screen beside it must not answer.
inline void takeNoTapsBeside(const engine::Object& question) {
  const auto board = backBoardOf(question);
  if (const auto touched = board ? board->find("Sprite") : nullptr)
    widget::Listener::of(*touched).click.clear();
}
