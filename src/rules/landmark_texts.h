// What a landmark of a board does, in words.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

struct ITEM_LANDMARK;

// When it is active.
std::string landmarkCondition(const ITEM_LANDMARK& row);

// Its condition, its ability and its charge, one after the other.
std::string landmarkAbility(const ITEM_LANDMARK& row, int32_t level, std::string_view between = "\n",
                            double addedRate = 0);
