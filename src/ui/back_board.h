// The part of a popup that dims what is behind it and takes the touches there. PopupManager adds it.
#pragma once

#include "engine/object.h"

inline constexpr const char* backBoardName = "back_board";
inline engine::Ref<engine::Object> backBoardOf(const engine::Object& popup) {
  return popup.find(backBoardName);
}
