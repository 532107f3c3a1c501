// Follows the tournaments' schedules wherever the player is, unless they play a match: the lobby's buttons count down
// to what comes next, and who has a match is called to its waiting room. Who plays is only told.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/component.h"

struct MatchCall {
  std::string_view text;  // its key
  bool (*isOpen)();       // the match can still be joined when the player answers
  int32_t room;           // the scene where the match is awaited
  void (*enter)();        // leads there
  int64_t joinsEnd = 0;   // the call counts down to it; 0: the time isn't known
  std::string name = {};  // the contest's, where the text doesn't tell it from the others
};
// Asks the player to a match of their own until they answer. `match` tells it from the contest's others. A search
// for another match is ended, but who has found one plays it first.
void callToMatch(std::string_view contest, int64_t match, MatchCall call);

void tellOfNoMatch(std::string message);  // to who waits for a match: it isn't played
// Leads them to the lobby when they have read it, and after some seconds also who has put the game aside: nobody is
// called to their next match in a waiting room.
engine::Routine leaveOnceTold();
// In the waiting room of a later match it would be taken for the end of that one.
bool isBeforeNextMatch(const std::string& decision);

// Who plays is not called away. Who only watches a match can leave it for an own one, and so can who stays on its result.
class CallsFromMatches : public engine::Component {
 public:
  void created() final;

 private:
  virtual void begin() = 0;
  virtual void beginForWhoPlays() {}
  engine::Routine beginForWhoStays();
};
