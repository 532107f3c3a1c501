// The wedding map.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the request to use a wedding gift and the match messages about the bouquet and the
// gifts. The request sends only an ability id, and the gift update lists two abilities and two
// counts.
struct P_CG_USE_WEDDING_GIFT : net::Request<Packet_CG::CG_USE_WEDDING_GIFT> {
  int32_t useAbilityId = 0;
  void fields(auto&& f) { FIELDS(useAbilityId); }
};

struct P_GC_MOVE_TO_BOUQUET : net::MatchMessage<Packet_GC::GC_MOVE_TO_BOUQUET> {
  // The one bouquet message that names a player; the others identify the bouquet by its ability.
  int64_t targetPlayerId = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) { FIELDS(targetPlayerId, activeCount); }
};

struct P_GC_SPWAN_BOUQUET : net::MatchMessage<Packet_GC::GC_SPWAN_BOUQUET> {
  int32_t abilityId = 0;
  // Only the appearance gives the block, so a later P_GC_UPDATE_BOUQUET relies on what was learned
  // here.
  int32_t blockId = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) { FIELDS(abilityId, blockId, activeCount); }
};

struct P_GC_UPDATE_BOUQUET : net::MatchMessage<Packet_GC::GC_UPDATE_BOUQUET> {
  int32_t abilityId = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) { FIELDS(abilityId, activeCount); }
};

struct P_GC_UPDATE_WEDDING_GIFT : net::MatchMessage<Packet_GC::GC_UPDATE_WEDDING_GIFT> {
  std::array<int32_t, 2> abilities{};
  // Two counts beside two abilities, both zeroed by their braces.
  std::array<int32_t, 2> counts{};
  void fields(auto&& f) { FIELDS(abilities, counts); }
};
