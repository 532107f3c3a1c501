// The tarot maps.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares two parallel sets of tarot messages, one plain and one for the four tarot. In each set
// a request names the chosen card with its targets, one match message offers cards and another
// reports the active one.
struct P_CG_SELECT_TAROT : net::Request<Packet_CG::CG_SELECT_TAROT> {
  int32_t tarotID = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) { FIELDS(tarotID, targetBlockID, targetPlayerID); }
};

// Has the same layout as P_CG_SELECT_TAROT but its own type and id, so the two cannot be mixed up.
struct P_CG_SELECT_FOUR_TAROT : net::Request<Packet_CG::CG_SELECT_FOUR_TAROT> {
  int32_t fourTarotID = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) { FIELDS(fourTarotID, targetBlockID, targetPlayerID); }
};

struct P_GC_SELECT_TAROT : net::MatchMessage<Packet_GC::GC_SELECT_TAROT> {
  // Both elements start at 0 through the braces.
  std::array<int32_t, 2> selectTarot{};
  void fields(auto&& f) { FIELDS(selectTarot); }
};

struct P_GC_ACTIVE_TAROT : net::MatchMessage<Packet_GC::GC_ACTIVE_TAROT> {
  int32_t activeTarotID = 0;
  // The points travel with the plain tarot only; P_GC_ACTIVE_FOUR_TAROT has just an id.
  int32_t midasPoint = 0;
  int32_t rebelPoint = 0;
  int32_t maxPoint = 0;
  void fields(auto&& f) { FIELDS(activeTarotID, midasPoint, rebelPoint, maxPoint); }
};

struct P_GC_SELECT_FOUR_TAROT : net::MatchMessage<Packet_GC::GC_SELECT_FOUR_TAROT> {
  std::array<int32_t, 2> selectFourTarot{};
  // The plain choice has no such cause.
  int32_t _causeId = 0;
  void fields(auto&& f) { FIELDS(selectFourTarot, _causeId); }
};

struct P_GC_ACTIVE_FOUR_TAROT : net::MatchMessage<Packet_GC::GC_ACTIVE_FOUR_TAROT> {
  int32_t activeFourTarotID = 0;
  void fields(auto&& f) { FIELDS(activeFourTarotID); }
};
