// When something ends that may also have no end: a sale, or the term of a card, goods or a decoration that is
// lent for a time. An end of 0 or earlier stands for none.
#pragma once

#include "core/time_manager.h"

// Whether it is over, from the second `end` on.
inline bool hasEnded(int64_t end, int64_t time = ::now()) { return end > 0 && end <= time; }

// The same for an item that a player owns and for a mall's offer at the moment of the purchase, which still work in
// that second.
inline bool isTermOver(int64_t end, int64_t time = ::now()) { return end > 0 && end < time; }
