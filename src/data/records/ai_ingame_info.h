// A match as the skill-card advice service gets to see it.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct AI_INGAME_GOLDCOW_INFO {
  int64_t OwnerIndex = 0;  // place among the players, from 1
  int32_t Step = 0;
};

struct AI_INGAME_MAP_BLOCK_BUFF_INFO {
  int32_t type = 0;
  int32_t turn = 0;
  double value = 0;
};

struct AI_INGAME_MAP_BLOCK_INFO {
  int32_t id = 0;
  int32_t type = 0;
  int64_t owner = -1;
  int32_t grade = 0;
  int64_t toll = 0;
  std::vector<AI_INGAME_MAP_BLOCK_BUFF_INFO> buffs;
};

struct AI_INGAME_PLAYER_SKILL {
  int32_t id = 0;  // of a skill card in the player's hand
};

struct AI_PLAYER_INFO {
  bool bankruptcy = false;
  int32_t buff = 0;
  int32_t buyoutCount = 0;
  int32_t currentBlockId = 0;
  int32_t loanCount = 0;
  int64_t playMoney = 0;
  std::vector<AI_INGAME_PLAYER_SKILL> skills;
  int32_t teamType = 0;  // Define::TEAM_TYPE
};

struct AI_INGAME_INFO {
  int32_t mapID = 0;
  int32_t remainedTurns = 0;
  int32_t doubles = 0;
  int64_t startMoney = 0;
  AI_INGAME_GOLDCOW_INFO goldCow;
  std::vector<AI_INGAME_MAP_BLOCK_INFO> map;
  std::vector<AI_PLAYER_INFO> players;

  void SetBaseData(int32_t mapID, int32_t remainTurn, int32_t doubleCount, int64_t startMoney);
  void SetGoldCowData(int64_t owner, int32_t step) { goldCow = {owner, step}; }
  // Takes the place of the block with the same id.
  void SetMapBlockData(AI_INGAME_MAP_BLOCK_INFO blockInfo);
  void ClearPlayerInfoData() { players.clear(); }
  // Appends.
  void SetPlayerInfoData(AI_PLAYER_INFO playerInfo) { players.push_back(std::move(playerInfo)); }

  std::string json() const;
};
