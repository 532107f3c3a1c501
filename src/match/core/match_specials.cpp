#include "match/core/match_specials.h"

const MatchSpecials::EnhancedLandmarkInfo* MatchSpecials::GetBuildEnhanceLandmark(int32_t blockId) const {
  const auto found = _enhancedLandmarkInfo.find(blockId);
  return found == _enhancedLandmarkInfo.end() ? nullptr : &found->second;
}

const MatchSpecials::SkillDescriptionTarget* MatchSpecials::GetSkillDescriptionTarget(
    int32_t skillType, int64_t triggerPlayerId) const {
  const auto targets = SkillDescriptionTargets.find(skillType);
  if (targets == SkillDescriptionTargets.end()) return nullptr;
  const auto found =
      std::ranges::find(targets->second, triggerPlayerId, &SkillDescriptionTarget::triggerPlayerId);
  return found == targets->second.end() ? nullptr : &*found;
}

void MatchSpecials::AddGuildRaidCurrency(int64_t amount) {
  const int64_t now = _guildRaidAchieveCurrency;
  constexpr int64_t most = std::numeric_limits<int64_t>::max();
  _guildRaidAchieveCurrency = amount > most - now ? most : std::max<int64_t>(0, now + amount);
}
