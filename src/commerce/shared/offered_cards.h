#pragma once

#include <cstdint>
#include <vector>

// Of the popup SKILLCARD_DAYPASS_INFO.
struct SkillCardOfferArg {
  int32_t _itemType = 0;
  std::vector<int32_t> cards = {};  // of a subscription
  int32_t selectionBox = 0;         // of a term pass
};
