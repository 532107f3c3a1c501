// A button of the headquarters that would only tell a new member to wait is grey. It still tells so.
#pragma once

#include "widgets/button.h"

inline void showGreen(const widget::Button& button, bool isOpen) {
  if (const auto picture = button.target ? button.target->object().get<widget::Sprite>() : nullptr)
    picture->setName(isOpen ? "button_green" : "button_grey");
}
