// A room is formed, its match starts or is resumed, and it ends.
#pragma once

#include <memory>

// Held by whoever leads into the match that is awaited: the waiting room, the popup of the search. One that
// starts while nobody does is entered at once.
class MatchEntrance {
 public:
  MatchEntrance();
  static bool isHeld();

 private:
  std::shared_ptr<void> hold_;
};

// For the waiting room and the popup of the search. Does nothing when the start was taken back or the
// connection is lost.
void enterStartedMatch();

// For matches of tournaments, which the server begins without a search.
void enterTournamentMatch();

// Goes on with a match whose connection was lost. False when the start is that of a new match.
bool resumeMatch();
