// An amount of money for a label with a bitmap font, which draws the units as signs.
#pragma once

#include "text/money_texts.h"

namespace text {

inline std::string bitmapMoney(int64_t amount) { return MoneyTexts::GetStringFromMoney(amount, true); }

}  // namespace text
