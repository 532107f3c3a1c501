#include "match/core/player_transcends.h"

#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"

namespace {

const SKILLCARD_TRANSCEND_BUFF_INFO* buffRow(int32_t transcendId) {
  const auto* ability = SKILLCARD_TRANSCEND_ABILITY_TABLE::of(transcendId);
  if (!ability) return nullptr;
  return data::firstWhere(
      tables()._skillCardTranscendBuffInfoList,
      [&](const SKILLCARD_TRANSCEND_BUFF_INFO& row) { return row.abilityType == ability->ability1.type; });
}

}  // namespace

void PlayerTranscends::AddToSkillTranscendAbility(int32_t skillId, int32_t transcendId) {
  abilities_[skillId] = transcendId;
  const auto* row = buffRow(transcendId);
  if (!row) return;
  transcendBuff = {skillId, row};
  transcendBuffChanged();
}

void PlayerTranscends::RemoveSkillTranscendAbility(int32_t skillId) {
  const auto attached = abilities_.extract(skillId);
  if (!attached || !transcendBuff || transcendBuff->skillCardID != skillId) return;
  transcendBuff.reset();
  transcendBuffChanged();
}

std::array<int32_t, 3> PlayerTranscends::GetSkillTranscendAbilityValue(int32_t skillId,
                                                                       int32_t abType) const {
  std::array<int32_t, 3> values{};
  const auto attached = abilities_.find(skillId);
  if (attached == abilities_.end()) return values;
  const auto* row = SKILLCARD_TRANSCEND_ABILITY_TABLE::of(attached->second);
  if (!row) return values;
  for (const SKILLCARD_TRANSCEND_ABILITY& ability : {row->ability1, row->ability2}) {
    if (ability.type != abType) continue;
    values[0] += std::max(ability.value1, 0);
    values[1] += std::max(ability.value2, 0);
    values[2] += std::max(ability.value3, 0);
  }
  return values;
}
