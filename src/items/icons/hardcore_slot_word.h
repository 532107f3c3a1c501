// What the text keys of the hard-core mode's slots call the kinds of items.
#pragma once

#include <cstdint>
#include <string_view>

std::string_view hardcoreSlotWord(int32_t itemType);  // empty for what has no slot
