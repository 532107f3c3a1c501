// Statistics of items for a spreadsheet.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "data/records/kinds.h"

namespace devtools {

// The enhance level, grade and id of each item, by type.
using ItemStatistics = std::map<int32_t, std::vector<std::array<int32_t, 3>>>;

// Writes FOLDER/ITEM_TYPE_DICE.csv for the dice (a Define::ITEM_TYPE), and says on the console how it went.
void SaveUserDataToCsv(ItemKind itemType, const ItemStatistics& dicData,
                       const std::string& folder = "F:\\csv");

}  // namespace devtools
