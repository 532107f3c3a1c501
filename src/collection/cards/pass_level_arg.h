// PopupType::SKILL_POPUP_TRANSCEND_BUY as the season pass opens it: it asks for the price of a level, and buys it.
#pragma once

#include <cstdint>
#include <string>

struct PassLevelArg {
  std::string desc, okBtnStringKey;
  int32_t itemType = 0, iteminfoID = 0;
  int64_t price = 0;
};
