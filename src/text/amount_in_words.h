#pragma once

#include <cstdint>
#include <string>

#include "data/records/kinds.h"

struct REWARD_ITEM_INFO;

// An amount as a sentence says it: "30 Diamonds" where lists have "Diamonds 30". Things that aren't money read
// the same in both.
std::string amountInWords(ItemKind itemType, int64_t amount, int32_t itemInfoID = 0);
std::string amountInWords(const REWARD_ITEM_INFO& item);
