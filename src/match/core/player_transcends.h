// What transcendence has attached to a player's skill cards during the match.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>

#include "engine/event.h"

struct SKILLCARD_TRANSCEND_BUFF_INFO;

class PlayerTranscends {
 public:
  void AddToSkillTranscendAbility(int32_t skillId, int32_t transcendId);
  void RemoveSkillTranscendAbility(int32_t skillId);
  // The three values by which the card's abilities of this type (SKILL_TRANSCEND_ABILITY_TYPE) raise it.
  std::array<int32_t, 3> GetSkillTranscendAbilityValue(int32_t skillId, int32_t abType) const;

  // What the panels tell: the last that came of those that count as a buff or a debuff. None once its card has
  // lost it, whatever the other cards still have.
  struct TranscendBuff {
    int32_t skillCardID;
    const SKILLCARD_TRANSCEND_BUFF_INFO* row;
  };
  std::optional<TranscendBuff> transcendBuff;
  engine::Event<> transcendBuffChanged;

 private:
  std::map<int32_t, int32_t> abilities_;  // by card
};
