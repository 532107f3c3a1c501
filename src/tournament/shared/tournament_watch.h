// Follows the tournaments' schedules wherever the player is, but for the match: the lobby's buttons count down to
// what comes next, and who has a match is called to its waiting room.
#pragma once

#include <cstdint>
#include <string_view>

struct MatchCall {
  std::string_view text;  // its key
  bool (*isOpen)();       // the match can still be joined when the player answers
  void (*enter)();
  int64_t joinsEnd = 0;  // the call counts down to it; 0: the time isn't known
};
// Asks the player to a match of their own until they answer. `match` tells it from the contest's others. A search
// for another match is ended.
void callToMatch(std::string_view contest, int64_t match, MatchCall call);
