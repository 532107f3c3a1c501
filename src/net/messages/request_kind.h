// What a request to the game server means while it is unanswered. Its class says so by its base (packet_base.h).
#pragma once

enum class RequestKind {
  request,   // may cost something, or lead to another screen: only the player sends it again
  question,  // changes nothing: asked again where it is refused
  claim,     // twice does no harm: a mission pays its reward once, and worn dice stay worn
  report,    // tells what the player has done, and the game goes on without an answer
  note,      // often no answer tells that it has arrived, and the same once more changes nothing
  setting,   // a note of all that the player has chosen: only the last one counts
};

constexpr bool costsNothing(RequestKind kind) {
  return kind == RequestKind::question || kind == RequestKind::claim || kind == RequestKind::report;
}
constexpr bool isKeptUnanswered(RequestKind kind) { return kind >= RequestKind::note; }
