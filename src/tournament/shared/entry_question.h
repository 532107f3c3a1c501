// The player's entry in a tournament, for the screens that show nothing before they know it, and that lead on to
// the player's match when it comes.
#pragma once

#include "ui/replies.h"

// Asks until it is told: the servers may refuse at first.
template <class Entry>
engine::Routine askForEntry(net::Sent (*ask)()) {
  for (float pause = 2; !co_await reply<Entry>(ask()); pause *= 2) co_await engine::seconds(pause);
}
