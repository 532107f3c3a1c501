// The map of warps and battlefields.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the messages for warps, cities, scores and battlefields. Requests name a single block,
// and the match messages report what happened to warps or to the teams. Several structs have the
// same shape and differ only in the packet id of their base, so the type, not the content, tells
// them apart.
struct P_CG_STARWARS_INSTALL_WARP : net::Request<Packet_CG::CG_STARWARS_INSTALL_WARP> {
  int32_t install_wrap_block_id = 0;
  void fields(auto&& f) { FIELDS(install_wrap_block_id); }
};

struct P_CG_STARWARS_OWNER_CITY : net::Request<Packet_CG::CG_STARWARS_OWNER_CITY> {
  int32_t block_id = 0;
  void fields(auto&& f) { FIELDS(block_id); }
};

struct P_CG_STARWARS_REMOTE_BETTING_BLOCK : net::Request<Packet_CG::CG_STARWARS_REMOTE_BETTING_BLOCK> {
  int32_t block_id = 0;
  void fields(auto&& f) { FIELDS(block_id); }
};

// Same single block as P_GC_REMOVE_WARP; only the id separates the appearance of a warp from its
// removal.
struct P_GC_SPWAN_WARP : net::MatchMessage<Packet_GC::GC_SPWAN_WARP> {
  int32_t block_id = 0;
  void fields(auto&& f) { FIELDS(block_id); }
};

struct P_GC_REMOVE_WARP : net::MatchMessage<Packet_GC::GC_REMOVE_WARP> {
  int32_t block_id = 0;
  void fields(auto&& f) { FIELDS(block_id); }
};

struct P_GC_CAN_INSTALL_WARP_COUNT : net::MatchMessage<Packet_GC::GC_CAN_INSTALL_WARP_COUNT> {
  int32_t able_count = 0;
  void fields(auto&& f) { FIELDS(able_count); }
};

// Carries no members, so it names neither a player nor a block itself.
struct P_GC_STARWARS_ARRIVED_OWNER_CITY : net::MatchMessage<Packet_GC::GC_STARWARS_ARRIVED_OWNER_CITY> {};

struct P_GC_STARWARS_CHARGE_WARP : net::MatchMessage<Packet_GC::GC_STARWARS_CHARGE_WARP> {
  // Holds a count like able_count in P_GC_CAN_INSTALL_WARP_COUNT, but under another message id.
  int32_t able_install_warp_count = 0;
  void fields(auto&& f) { FIELDS(able_install_warp_count); }
};

struct P_GC_STARWARS_ARRIVED_START_BLOCK : net::MatchMessage<Packet_GC::GC_STARWARS_ARRIVED_START_BLOCK> {};

struct P_GC_STARWARS_SCORE : net::MatchMessage<Packet_GC::GC_STARWARS_SCORE> {
  int32_t red_team_score = 0;
  int32_t blue_team_score = 0;
  void fields(auto&& f) { FIELDS(red_team_score, blue_team_score); }
};

struct P_GC_STARWARS_OWNER_BATTLE_FIELD : net::MatchMessage<Packet_GC::GC_STARWARS_OWNER_BATTLE_FIELD> {
  // A separate flag, because ownerd_field starts at 0 and that number alone does not say whether a
  // field is owned.
  bool is_ownerd = false;
  int32_t ownerd_field = 0;
  void fields(auto&& f) { FIELDS(is_ownerd, ownerd_field); }
};

struct P_GC_STARWARS_METOR : net::MatchMessage<Packet_GC::GC_STARWARS_METOR> {
  // An array of four here, although the other structs use block_id for a single number.
  std::array<int32_t, 4> block_id{};
  void fields(auto&& f) { FIELDS(block_id); }
};
