// A magic card is worth one value early in the match and another one late. Turns are counted in rounds left.
#pragma once

#include <cstdint>
#include <optional>

class ingame_main;

struct USE_MAGIC_CARD_BUFF {
  int32_t GetValue(int32_t turn) const { return _turn < turn ? _beforeValue : _afterValue; }
  int32_t _turn = 0, _beforeValue = 0, _afterValue = 0;
};
std::optional<USE_MAGIC_CARD_BUFF> UseMagicCardBuffInfo(const ingame_main& main, bool isSpecial);
