// The map of warps and battlefields.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_STARWARS_INSTALL_WARP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_STARWARS_INSTALL_WARP;
  P_CG_STARWARS_INSTALL_WARP() { type = ID; }
  int32_t install_wrap_block_id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(install_wrap_block_id);
  }
};

struct P_CG_STARWARS_OWNER_CITY : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_STARWARS_OWNER_CITY;
  P_CG_STARWARS_OWNER_CITY() { type = ID; }
  int32_t block_id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(block_id);
  }
};

struct P_CG_STARWARS_REMOTE_BETTING_BLOCK : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_STARWARS_REMOTE_BETTING_BLOCK;
  P_CG_STARWARS_REMOTE_BETTING_BLOCK() { type = ID; }
  int32_t block_id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(block_id);
  }
};

struct P_GC_SPWAN_WARP : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SPWAN_WARP;
  int32_t block_id = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(block_id);
  }
};

struct P_GC_REMOVE_WARP : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_REMOVE_WARP;
  int32_t block_id = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(block_id);
  }
};

struct P_GC_CAN_INSTALL_WARP_COUNT : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_CAN_INSTALL_WARP_COUNT;
  int32_t able_count = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(able_count);
  }
};

struct P_GC_STARWARS_ARRIVED_OWNER_CITY : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_STARWARS_ARRIVED_OWNER_CITY;
};

struct P_GC_STARWARS_CHARGE_WARP : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_STARWARS_CHARGE_WARP;
  int32_t able_install_warp_count = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(able_install_warp_count);
  }
};

struct P_GC_STARWARS_ARRIVED_START_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_STARWARS_ARRIVED_START_BLOCK;
};

struct P_GC_STARWARS_SCORE : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_STARWARS_SCORE;
  int32_t red_team_score = 0;
  int32_t blue_team_score = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(red_team_score, blue_team_score);
  }
};

struct P_GC_STARWARS_OWNER_BATTLE_FIELD : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_STARWARS_OWNER_BATTLE_FIELD;
  bool is_ownerd = false;
  int32_t ownerd_field = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(is_ownerd, ownerd_field);
  }
};

struct P_GC_STARWARS_METOR : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_STARWARS_METOR;
  std::array<int32_t, 4> block_id{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(block_id);
  }
};
