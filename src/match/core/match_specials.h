// What only some matches have: enhanced landmarks, skills that name their targets, a guild's raid, the tolls of
// the fourth anniversary. The server sets it; in all others it stays as it is here.
#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/reactive.h"

struct MatchSpecials {
  // --- landmarks that players have built, by block
  struct EnhancedLandmarkInfo {
    int64_t playerId = -1;
    int32_t landmarkId = 0;
  };
  std::map<int32_t, EnhancedLandmarkInfo> _enhancedLandmarkInfo;
  bool IsBuildEnhanceLandmark(int32_t blockId) const { return GetBuildEnhanceLandmark(blockId); }
  const EnhancedLandmarkInfo* GetBuildEnhanceLandmark(int32_t blockId) const;

  // --- what skills did to whom, for their descriptions; by skill type
  struct SkillDescriptionTarget {
    int64_t triggerPlayerId = -1, targetPlayerId = -1;
    int32_t value = 0;
  };
  std::map<int32_t, std::vector<SkillDescriptionTarget>> SkillDescriptionTargets;
  const SkillDescriptionTarget* GetSkillDescriptionTarget(int32_t skillType, int64_t triggerPlayerId) const;

  // --- a guild's raid: what it has taken from the boss
  engine::Property<int64_t> _guildRaidAchieveCurrency{0};
  void AddGuildRaidCurrency(int64_t amount);  // stays at 0 or above

  double _multiplyBlockDefaultToll = 100;  // percent of every toll, on the map of the fourth anniversary
};
