// The abilities that players gain on some theme maps, and the marks and weapons that they carry there.
#pragma once

#include "data/tables/table.h"

struct CLOCKWORK_ABILITY_DATA;
struct GALAXY_INFO;
struct GALAXY_MAP_INFO;
struct GALAXY_PROB;
struct GUARDIAN_ABILITY_DATA;
struct MASQUERADE_ABILITY_INFO;
struct MASQUERADE_CONDITION_INFO;
struct MASQUERADE_TURN_INFO;
struct PHANTOM_ABILITY_DATA;
struct PHANTOM_DATA;
struct TOY_ABILITY_DATA;
struct WEDDING_ABILITY_DATA;
struct WESTERN_MARK_DATA;
struct WESTERN_WEAPON_DATA;

class ThemeAbilityTables {
 public:
  const MASQUERADE_ABILITY_INFO* GetMasqueradeAbility(int32_t abilityId) const;
  const MASQUERADE_CONDITION_INFO* GetMasqueradeCondition(int32_t conditionId) const;
  const MASQUERADE_TURN_INFO* GetMasqueradeTurn(int32_t turn) const;
  int32_t GetMaxMasqueradeTurn() const;

  std::vector<const PHANTOM_ABILITY_DATA*> GetPhantomAbilityDatas(int32_t seasonId) const;
  std::vector<const CLOCKWORK_ABILITY_DATA*> GetClockworkAbilityDatas(int32_t seasonId) const;

  // `season` is the map's: MapTables::GetMapSeason.
  const WESTERN_WEAPON_DATA* GetWesternWeapon(int32_t season, int32_t id) const;
  std::vector<const WESTERN_WEAPON_DATA*> GetWesternWeapons(int32_t season, int32_t level) const;
  const WESTERN_MARK_DATA* GetWesternMark(int32_t season, int32_t id) const;
  const WESTERN_MARK_DATA* GetWesternMarkType(int32_t season, int32_t type) const;

  data::TableMap<MASQUERADE_ABILITY_INFO> _dicMasqueradeAbility;
  data::TableMap<MASQUERADE_CONDITION_INFO> _dicMasqueradeCondition;
  data::TableMap<MASQUERADE_TURN_INFO> _dicMasqueradeTurn;
  data::TableMap<PHANTOM_DATA> PhantomDatas;  // by type
  data::TableMap<PHANTOM_ABILITY_DATA> _phantomAbilities;
  data::TableMap<CLOCKWORK_ABILITY_DATA> _clockworkAbilities;
  data::TableMap<GUARDIAN_ABILITY_DATA> GuardianAbilityDatas;
  data::TableMap<WEDDING_ABILITY_DATA> WeddingAbilityDatas;
  data::TableList<TOY_ABILITY_DATA> ToyAbilityData;
  data::TableGroups<WESTERN_MARK_DATA> WesternMarkDatas;      // by season
  data::TableGroups<WESTERN_WEAPON_DATA> WesternWeaponDatas;  // by season
  data::TableList<GALAXY_INFO> GalaxyInfos;
  data::TableList<GALAXY_MAP_INFO> GalaxyMapInfos;
  data::TableGroups<GALAXY_PROB> GalaxyProbDic;

 protected:
  ThemeAbilityTables();
  ~ThemeAbilityTables();
};
