// The hours in which mixing skill cards has better odds.
#pragma once

#include <cstdint>
#include <optional>
#include <span>

struct SKILLCARD_MIX_HOTTIME_INFO;

// While a hot time of the card mix runs: the earliest end of those that are not over.
std::optional<int64_t> mixHotTimeEnd(std::span<const SKILLCARD_MIX_HOTTIME_INFO> windows, int64_t now);
std::optional<int64_t> mixHotTimeEnd();
