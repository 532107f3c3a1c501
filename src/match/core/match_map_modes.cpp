#include "match/core/match_map_modes.h"

const MatchMapModes::EnhancedLandmarkInfo* MatchMapModes::GetBuildEnhanceLandmark(int32_t blockId) const {
  const auto found = _enhancedLandmarkInfo.find(blockId);
  return found == _enhancedLandmarkInfo.end() ? nullptr : &found->second;
}

const MatchMapModes::SkillDescrtionTarget* MatchMapModes::GetSkillDescriptionTarget(
    int32_t skillType, int64_t triggerPlayerId) const {
  const auto targets = SkillDescriptionTargets.find(skillType);
  if (targets == SkillDescriptionTargets.end()) return nullptr;
  const auto found =
      std::ranges::find(targets->second, triggerPlayerId, &SkillDescrtionTarget::triggerPlayerId);
  return found == targets->second.end() ? nullptr : &*found;
}

int32_t MatchMapModes::CalcGuardianPointLevel(int32_t points) const {
  if (points < 1) return 0;
  for (int32_t step = 1; step <= maxStep; ++step)
    if (points <= step * _pivotValue + (step == maxStep ? _pivotRemain : 0)) return step;
  return 0;
}
