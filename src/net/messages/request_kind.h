// What a request to the game server means while it is unanswered. Its class says so:
//
//   struct P_CG_COUPON_LIST : PACKET_BASE {
//     static constexpr int ID = Packet_CG::CG_COUPON_LIST;
//     static constexpr RequestKind REQUEST{.isQuestion = true};
//
// One that says nothing is locked, and may have been paid for: a second tap must not send it again.
#pragma once

#include <string_view>

struct RequestKind {
  bool isLocked = true;     // the waiting overlay shows, and all later requests wait for the answer
  bool isQuestion = false;  // changes nothing: asked again where it is refused
  bool isFree = false;      // twice does no harm: a mission pays its reward once, and worn dice stay worn
  bool isReport = false;    // tells what the player has done, and the game goes on without an answer
  bool isKeptUnanswered =
      false;  // often no answer tells that it has arrived, and the same once more changes nothing
  bool isSetting = false;  // such a one that tells all of the player's choices: only the last one counts

  constexpr bool costsNothing() const { return isFree || isQuestion; }
};

// Of a former request, whose class says nothing: by its number and its name.
RequestKind formerRequest(int id, std::string_view name);
