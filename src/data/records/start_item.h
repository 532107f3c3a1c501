// The items that a player can take into one match, by their ids: those of ITEM_TYPE_INSTANCE.
#pragma once

#include <cstdint>

struct StartItem {
  enum Id : int32_t { takeOver = 1, firstDouble, bonusMoney, firstCity, secondDice };
};
