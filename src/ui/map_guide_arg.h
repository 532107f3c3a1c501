// What the popup MAP_POPUP_GUIDE explains, before a match or in it.
#pragma once

#include <cstdint>

struct MapGuideArg {
  enum GUIDE_TYPE : int32_t { MAP, LAB, MAIN_STORY, SUB_STORY, MERCENARY, TODAY_SKILL, GUILD_RAID };
  GUIDE_TYPE _guideType = MAP;
  int32_t _mapID = 0;
  int32_t _nationalWarType = -1;  // the SELECT_PLAY_TYPE of a war or of the arena
  int32_t _guidRaidBossId = 0;
  bool _isOverLimitBetting = false;
};
