#include "data/tables/theme_ability_tables.h"

#include "data/records/define.h"
#include "data/records/rows_theme_ability.h"
#include "data/records/theme_ability_id.h"
#include "data/tables/table_reading.h"

using data::allWhere;
using data::by;
using data::firstWhere;

ThemeAbilityTables::ThemeAbilityTables()
    : _dicMasqueradeAbility(by<&MASQUERADE_ABILITY_INFO::abilityId>),
      _dicMasqueradeCondition(by<&MASQUERADE_CONDITION_INFO::conditionId>),
      _dicMasqueradeTurn(by<&MASQUERADE_TURN_INFO::turn>),
      PhantomDatas(by<&PHANTOM_DATA::type>),
      _phantomAbilities(by<&PHANTOM_ABILITY_DATA::abilityId>),
      _clockworkAbilities(by<&CLOCKWORK_ABILITY_DATA::abilityId>),
      GuardianAbilityDatas(by<&GUARDIAN_ABILITY_DATA::abilityId>),
      WeddingAbilityDatas(by<&WEDDING_ABILITY_DATA::abilityId>),
      WesternMarkDatas(by<&WESTERN_MARK_DATA::season>),
      WesternWeaponDatas(by<&WESTERN_WEAPON_DATA::season>),
      GalaxyProbDic(by<&GALAXY_PROB::id>) {}

ThemeAbilityTables::~ThemeAbilityTables() = default;

const MASQUERADE_ABILITY_INFO* ThemeAbilityTables::GetMasqueradeAbility(int32_t abilityId) const {
  return _dicMasqueradeAbility.find(abilityId);
}
const MASQUERADE_CONDITION_INFO* ThemeAbilityTables::GetMasqueradeCondition(int32_t conditionId) const {
  return _dicMasqueradeCondition.find(conditionId);
}
const MASQUERADE_TURN_INFO* ThemeAbilityTables::GetMasqueradeTurn(int32_t turn) const {
  return _dicMasqueradeTurn.find(turn);
}
int32_t ThemeAbilityTables::GetMaxMasqueradeTurn() const {
  return static_cast<int32_t>(_dicMasqueradeTurn.size());
}

std::vector<const PHANTOM_ABILITY_DATA*> ThemeAbilityTables::GetPhantomAbilityDatas(int32_t seasonId) const {
  return allWhere(_phantomAbilities,
                  [&](const PHANTOM_ABILITY_DATA& ability) { return ability.seasonId == seasonId; });
}

std::vector<const CLOCKWORK_ABILITY_DATA*> ThemeAbilityTables::GetClockworkAbilityDatas(
    int32_t seasonId) const {
  return allWhere(_clockworkAbilities, [&](const CLOCKWORK_ABILITY_DATA& ability) {
    return themeAbilitySeason(ability.abilityId) == seasonId;
  });
}

const WESTERN_WEAPON_DATA* ThemeAbilityTables::GetWesternWeapon(int32_t season, int32_t id) const {
  return firstWhere(WesternWeaponDatas.find(season),
                    [&](const WESTERN_WEAPON_DATA& weapon) { return weapon.id == id; });
}

std::vector<const WESTERN_WEAPON_DATA*> ThemeAbilityTables::GetWesternWeapons(int32_t season,
                                                                              int32_t level) const {
  return allWhere(WesternWeaponDatas.find(season), [&](const WESTERN_WEAPON_DATA& weapon) {
    return weapon.level == level && weapon.type != Define::WESTERN_WEAPON_TYPES::NONE && weapon.type != -1;
  });
}

const WESTERN_MARK_DATA* ThemeAbilityTables::GetWesternMark(int32_t season, int32_t id) const {
  return firstWhere(WesternMarkDatas.find(season),
                    [&](const WESTERN_MARK_DATA& mark) { return mark.id == id; });
}

const WESTERN_MARK_DATA* ThemeAbilityTables::GetWesternMarkType(int32_t season, int32_t type) const {
  return firstWhere(WesternMarkDatas.find(season),
                    [&](const WESTERN_MARK_DATA& mark) { return mark.type == type; });
}
