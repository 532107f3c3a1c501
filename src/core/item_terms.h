// Cards, goods and decorations may be lent for a time.
#pragma once

#include "core/time_manager.h"

// An item whose term ends at 0 or earlier stays for good.
inline bool isTermOver(int64_t end, int64_t time = ::now()) { return end > 0 && end < time; }
