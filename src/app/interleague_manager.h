// Where the national war stands, and the player in it.
#pragma once

#include "core/game_state.h"
#include "core/named_constants.h"
#include "data/records/mode_presets.h"

struct war_state {
  NAMED_CONSTANTS(na, ready, start, wait, calc, open, final, eof)
};
struct war_group {
  NAMED_CONSTANTS(A, B, eof)
};
struct war_mode {
  NAMED_CONSTANTS(SINGLE, FACTION_BATTLE, MATCHUP_ARENA, SINGLE_RESTRICT, eof)
};

struct InterleagueManager {
  static InterleagueManager& instance() { return gameState<InterleagueManager>(); }

  int32_t GetWarCurrentState() const { return state; }

  bool hasTimeTable = false;
  int32_t state = war_state::na;
  int32_t _warMode = war_mode::eof;
  int32_t _myNationGroup = war_group::eof;
  int32_t _isEnableWar = -1;  // matches lost; -1 until the record has come
  int32_t _isGiveUp = -1;     // 1: has given up the arena's season
  std::optional<USER_MATCHUP_ARENA_EQUIP_INFO> UserMatchUpEquipInfo;
};
