// The room that a match is played in, and the matching around it.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/codec.h"

struct MATCH_CHANNEL_STATS {
  int32_t playType = 0;
  int32_t mapID = 0;
  int32_t count = 0;  // players waiting
  void fields(auto&& f) { FIELDS(playType, mapID, count); }
};

// The room of a host that has invited the player.
struct JOIN_ROOM {
  int64_t hostId = -1;
  int32_t hostServerId = -1;
  int32_t pt = -1;  // Define::PLAY_TYPE
  int32_t mapId = -1;
  std::array<int32_t, 8> mapPreset{};
};

struct SYS_BUFF_INFO {
  int32_t buffType = 0;
  int32_t buffValue = 0;
  void fields(auto&& f) { FIELDS(buffType, buffValue); }
};

struct GALAXY_DATA {
  int32_t galaxyID = 0;
  void fields(auto&& f) { FIELDS(galaxyID); }
};

struct ROOM_INFO {
  int32_t mapID = 0;
  int32_t nowUserCount = 0;
  int32_t maxUserCount = 0;
  int32_t state = 0;     // Define::ROOM_STATE
  int32_t playType = 0;  // Define::PLAY_TYPE
  int32_t trialStage = 0;
  int32_t daySkillSettingIndex = 0;
  std::array<war_skill, 4> SkillInfo;
  int32_t htGleaningBonus = 0;  // this and the next five: the hot-time bonuses of this room
  int32_t htGoldBonus = 0;
  int32_t htLPBonus = 0;
  int32_t htEXPBonus = 0;
  int32_t htGuildPointBonus = 0;
  int32_t htDropSettingID = 0;
  int32_t gameServerID = 0;
  int64_t roomID = 0;
  int64_t roomStartTime = 0;
  int64_t roomGameStart = 0;  // start money
  int64_t roomGameMoney = 0;
  int32_t teamTagGroup = 0;
  GALAXY_DATA galaxyData;
  int32_t guildRaidBossId = 0;
  int32_t trialStageSelectBuffID = 0;
  std::array<int32_t, 4> userHardcore{};
  int32_t multiplyValue = 100;  // percent of the money amounts; comes with the start of a match
  void fields(auto&& f) {
    FIELDS(mapID, nowUserCount, maxUserCount, state, playType, trialStage, daySkillSettingIndex, SkillInfo,
           htGleaningBonus, htGoldBonus, htLPBonus, htEXPBonus, htGuildPointBonus, htDropSettingID,
           gameServerID, roomID, roomStartTime, roomGameStart, roomGameMoney, teamTagGroup, galaxyData,
           guildRaidBossId, trialStageSelectBuffID, userHardcore);
  }
};
