// A room is formed, its match starts or is resumed, and it ends.
#pragma once

// For the waiting room and the popup of the search. Does nothing when the start was taken back or the
// connection is lost.
void enterStartedMatch();

// Goes on with a match whose connection was lost. False when the start is that of a new match.
bool resumeMatch();
