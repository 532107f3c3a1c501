#pragma once

#include <cstdint>
#include <string>

struct REWARD_ITEM_INFO;

// An amount as a sentence says it: "30 Diamonds" where lists have "Diamonds 30". Things that aren't money read
// the same in both.
std::string amountInWords(int32_t itemType, int64_t amount, int32_t itemInfoID = 0);
std::string amountInWords(const REWARD_ITEM_INFO& item);
