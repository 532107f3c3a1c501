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
  int64_t GetWarScheduleTime(int32_t warState) const {  // when that state begins; 0: not known
    const auto found = _warTimeTable.find(warState);
    return found == _warTimeTable.end() ? 0 : found->second;
  }

  bool hasTimeTable = false;
  int32_t state = war_state::na;
  int32_t _warMode = war_mode::eof;
  int32_t _warMapId = -1;
  int32_t _myNationGroup = war_group::eof;
  int32_t _isEnableWar = -1;  // matches lost; -1 until the record has come
  int32_t _isGiveUp = -1;     // 1: has given up the arena's season
  std::map<int32_t, int64_t> _warTimeTable;
  struct Side {
    int32_t group = war_group::eof;
    std::string nickName;  // of its representative
    int32_t winCount = 0;
  };
  std::vector<Side> _warMatchGroups;
  std::optional<USER_MATCHUP_ARENA_EQUIP_INFO> UserMatchUpEquipInfo;
};
