// The phantom map.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the request to use a phantom and the match messages that start and update the phantom
// map. Members are visited in the order of FIELDS, which follows their declaration.
struct P_CG_USE_PHANTOM : net::Request<Packet_CG::CG_USE_PHANTOM> {
  int32_t targetBlockId = -1;
  int64_t targetPlayerId = 0;
  int32_t abilityId = 0;
  void fields(auto&& f) { FIELDS(targetBlockId, targetPlayerId, abilityId); }
};

struct P_GC_UPDATE_PHANTOM : net::MatchMessage<Packet_GC::GC_UPDATE_PHANTOM> {
  // Two arrays of two stand beside two arrays of eight, so their indexes are not interchangeable.
  std::array<int32_t, 2> playerGroups{};
  std::array<int32_t, 2> IreCounts{};
  int32_t usedAbililtyId = 0;
  std::array<int32_t, 8> abilities{};
  std::array<int32_t, 8> restrictionList{};
  int32_t causeType = 0;
  void fields(auto&& f) {
    FIELDS(playerGroups, IreCounts, usedAbililtyId, abilities, restrictionList, causeType);
  }
};

struct P_GC_PHANTOM_START : net::MatchMessage<Packet_GC::GC_PHANTOM_START> {
  std::array<int32_t, 24> phantomGrades{};
  // Multipliers are doubles, so they can hold fractions; there are 24, as many as the grades.
  std::array<double, 24> phantomMultiply{};
  int32_t buffType = 0;
  int32_t causeType = 0;
  void fields(auto&& f) { FIELDS(phantomGrades, phantomMultiply, buffType, causeType); }
};
