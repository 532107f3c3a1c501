// What transcendence has attached to a player's skill cards during the match.
#pragma once

#include <array>
#include <cstdint>
#include <map>

class PlayerTranscends {
 public:
  void AddToSkillTranscendAbility(int32_t skillId, int32_t transcendId) { abilities_[skillId] = transcendId; }
  void RemoveSkillTranScendAbility(int32_t skillId) { abilities_.erase(skillId); }
  // The three values by which the card's abilities of this type (SKILL_TRANSCEND_ABILITY_TYPE) raise it.
  std::array<int32_t, 3> GetSkillTranScendAbilityValue(int32_t skillId, int32_t abType) const;

 private:
  std::map<int32_t, int32_t> abilities_;  // by card
};
