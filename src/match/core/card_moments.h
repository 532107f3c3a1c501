// Moments of cards (match_parts.h).
#pragma once

struct FullHandWaits {};       // another card comes while one has still to be discarded
struct EventCardComes {};      // the next card is a gift of the map or of an event
struct DiceControlGivenUp {};  // by the viewer, for a card that is about to be used
