// The toy map.
#pragma once

#include "data/records/theme_map_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the request to use a toy's ability and the match messages that update, install and
// uninstall toys. The three match messages share the TOY_INFO record, and the update can also sort
// its toys by team.
struct P_CG_USE_TOY_ABILITY : net::Request<Packet_CG::CG_USE_TOY_ABILITY> {
  int32_t toySlot = 0;
  int32_t targetBlockId = 0;
  int64_t targetPlayerId = 0;
  void fields(auto&& f) { FIELDS(toySlot, targetBlockId, targetPlayerId); }
};

struct P_GC_UPDATE_TOYS : net::MatchMessage<Packet_GC::GC_UPDATE_TOYS> {
  // Without braces, the elements start with whatever values TOY_INFO gives itself.
  std::array<TOY_INFO, 8> toys;
  void fields(auto&& f) { FIELDS(toys); }

  // The toys of each team, in the order of the message.
  std::map<int32_t, std::vector<TOY_INFO>> toyInfos() const;
};

struct P_GC_INSTALL_TOY : net::MatchMessage<Packet_GC::GC_INSTALL_TOY> {
  TOY_INFO toyInfo;
  void fields(auto&& f) { FIELDS(toyInfo); }
};

struct P_GC_UNINSTALL_TOY : net::MatchMessage<Packet_GC::GC_UNINSTALL_TOY> {
  // Visited before the toy, so the flag must stay first in FIELDS.
  bool isCleanup = false;
  TOY_INFO toyInfo;
  void fields(auto&& f) { FIELDS(isCleanup, toyInfo); }
};
