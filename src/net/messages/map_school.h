// The school map.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the school map's messages: requests to predict a club and to use a badge, and match
// messages that report predictions, results and badges. They are plain data, zeroed at the start
// and read or filled through fields.
struct P_CG_PREDICTION_SCHOOL_CLUB : net::Request<Packet_CG::CG_PREDICTION_SCHOOL_CLUB> {
  int32_t _bettingType = 0;
  int32_t _blockID = 0;
  void fields(auto&& f) { FIELDS(_bettingType, _blockID); }
};

struct P_CG_USE_SCHOOL_BADGE : net::Request<Packet_CG::CG_USE_SCHOOL_BADGE> {
  int64_t targetPlayerId = 0;
  int32_t mactType = 0;
  void fields(auto&& f) { FIELDS(targetPlayerId, mactType); }
};

struct P_GC_PREDICTION_SCHOOL_CLUB : net::MatchMessage<Packet_GC::GC_PREDICTION_SCHOOL_CLUB> {
  int64_t currentPlayerId = 0;
  int32_t blockId = 0;
  // Two counts go with a single player and block.
  std::array<int32_t, 2> schoolCount{};
  void fields(auto&& f) { FIELDS(currentPlayerId, blockId, schoolCount); }
};

// Carries the selected and the predicted club together, so the two can be compared without keeping
// an earlier message.
struct P_GC_SELECT_SCHOOL_CLUB_RESULT : net::MatchMessage<Packet_GC::GC_SELECT_SCHOOL_CLUB_RESULT> {
  int64_t predictionPlayerId = 0;
  int32_t selectedClubId = 0;
  int32_t predictionClubId = 0;
  void fields(auto&& f) { FIELDS(predictionPlayerId, selectedClubId, predictionClubId); }
};

struct P_GC_USE_SCHOOL_BADGE : net::MatchMessage<Packet_GC::GC_USE_SCHOOL_BADGE> {
  // Three arrays of four; a change in the size of one calls for a look at the other two.
  std::array<int64_t, 4> PlayerId{};
  std::array<int32_t, 4> EnableCount{};
  std::array<int32_t, 4> state{};
  void fields(auto&& f) { FIELDS(PlayerId, EnableCount, state); }
};

struct P_GC_RUN_SCHOOL_BADGE : net::MatchMessage<Packet_GC::GC_RUN_SCHOOL_BADGE> {
  int32_t causeType = 0;
  int32_t blockId = 0;
  void fields(auto&& f) { FIELDS(causeType, blockId); }
};
