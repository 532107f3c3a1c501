// With this argument, PopupType::SKILL_POPUP_TRANSCEND_BUY asks for the price of a level of the season pass,
// and buys it.
#pragma once

#include <cstdint>
#include <string>

struct PassLevelArg {
  std::string desc, okBtnStringKey;
  int32_t itemType = 0, iteminfoID = 0;
  int64_t price = 0;
};
