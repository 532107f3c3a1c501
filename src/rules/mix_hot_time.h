// The hours in which mixing skill cards has better odds.
#pragma once

#include <cstdint>
#include <optional>
#include <span>

struct SKILLCARD_MIX_HOTTIME_INFO;

// None unless a hot time runs; else the earliest end of all that are not over.
std::optional<int64_t> mixHotTimeEnd(std::span<const SKILLCARD_MIX_HOTTIME_INFO> windows, int64_t now);
std::optional<int64_t> mixHotTimeEnd();
