#pragma once

#include <cstdint>
#include <vector>

// The argument of the popup SKILLCARD_DAYPASS_INFO.
struct OfferedCardsArg {
  int32_t _itemType = 0;
  std::vector<int32_t> cards = {};  // the cards of a subscription
  int32_t selectionBox = 0;         // the box of a pass that runs for some time
};
