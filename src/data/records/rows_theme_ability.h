// Theme maps whose players gain abilities of their own.
#pragma once

#include "data/records/codec.h"
#include "data/records/skill_script.h"
#include "data/records/table.h"

struct MASQUERADE_CONDITION_INFO {
  static constexpr data::Table table{148, "map_masquerade_condition"};
  int32_t conditionId = 0;
  int32_t group = 0;
  int32_t conditionType = 0;
  int32_t value = 0;
  int32_t prob = 0;
  data::Text<128> descIndex;
  void fields(auto&& f) { FIELDS(conditionId, group, conditionType, value, prob, descIndex); }
};

struct MASQUERADE_TURN_INFO {
  static constexpr data::Table table{20, "map_masquerade_turn"};
  int32_t turn = 0;
  int32_t userType = 0;
  int32_t turnType = 0;
  int32_t infoIndex = 0;
  int32_t updateTimer = 0;
  void fields(auto&& f) { FIELDS(turn, userType, turnType, infoIndex, updateTimer); }
};

struct MASQUERADE_ABILITY_INFO {
  static constexpr data::Table table{12, "map_masquerade_ability"};
  int32_t abilityId = 0;
  int32_t group = 0;
  int32_t prob = 0;
  void fields(auto&& f) { FIELDS(abilityId, group, prob); }
};

struct PHANTOM_DATA {
  static constexpr data::Table table{28, "map_phantom_data"};
  int32_t type = 0;
  int32_t grade = 0;
  int32_t minMultiply = 0;
  int32_t maxMultiply = 0;
  int32_t prob = 0;
  int32_t angry = 0;
  int32_t mad = 0;
  void fields(auto&& f) { FIELDS(type, grade, minMultiply, maxMultiply, prob, angry, mad); }
};

struct PHANTOM_ABILITY_DATA {
  static constexpr data::Table table{300, "map_phantom_ability"};
  int32_t abilityId = 0;
  int32_t seasonId = 0;
  int32_t cost = 0;
  ScriptText<128> scriptList;
  data::Text<32> name;
  data::Text<32> description;
  RestrictionText<64> useRestriction;
  data::Text<32> restrictionDescription;
  void fields(auto&& f) {
    FIELDS(abilityId, seasonId, cost, scriptList, name, description, useRestriction, restrictionDescription);
  }
};

struct CLOCKWORK_ABILITY_DATA {
  static constexpr data::Table table{488, "8th_data"};
  int32_t abilityId = 0;
  ScriptText<256> scriptList;
  RestrictionText<64> useRestriction;
  data::Text<32> name;
  data::Text<32> description;
  std::array<int32_t, 32> turnProb{};  // the file tells the first 25
  void fields(auto&& f) {
    FIELDS(abilityId, scriptList, useRestriction, name, description);
    for (int i = 0; i < 25; ++i) FIELDS(turnProb[i]);
  }
};

struct GUARDIAN_ABILITY_DATA {
  static constexpr data::Table table{396, "map_4guardians_data"};
  int32_t abilityId = 0;
  ScriptText<256> scriptList;
  RestrictionText<64> useRestriction;
  data::Text<32> name;
  data::Text<32> description;
  int32_t cost = 0;
  int32_t rare = 0;
  void fields(auto&& f) { FIELDS(abilityId, scriptList, useRestriction, name, description, cost, rare); }
};

struct WEDDING_ABILITY_DATA {
  static constexpr data::Table table{397, "map_wedding_data"};
  int32_t abilityId = 0;
  ScriptText<256> scriptList;
  RestrictionText<64> useRestriction;
  data::Text<32> name;
  data::Text<32> description;
  int32_t activeCount = 0;
  int32_t group = 0;
  bool waitBlockBuff = false;
  void fields(auto&& f) {
    FIELDS(abilityId, scriptList, useRestriction, name, description, activeCount, group, waitBlockBuff);
  }
};

struct TOY_ABILITY_DATA {
  static constexpr data::Table table{652, "map_toy_data"};
  int32_t abId = 0;
  int32_t reinforceType = 0;
  int32_t reinforceValue = 0;
  ScriptText<128> installScript;
  RestrictionText<64> installRestriction;
  ScriptText<256> activeScript;
  RestrictionText<64> activeRestriction;
  data::Text<32> name;
  data::Text<32> activeDesc;
  data::Text<32> reinforceDesc;
  data::Text<32> installDesc;
  void fields(auto&& f) {
    FIELDS(abId, reinforceType, reinforceValue, installScript, installRestriction, activeScript,
           activeRestriction, name, activeDesc, reinforceDesc, installDesc);
  }
};

struct WESTERN_MARK_DATA {
  static constexpr data::Table table{336, "map_western_mark"};
  int32_t season = 0;
  int32_t id = 0;
  int32_t type = 0;
  int32_t level = 0;
  ScriptText<256> script;
  data::Text<32> name;
  data::Text<32> desc;
  void fields(auto&& f) { FIELDS(season, id, type, level, script, name, desc); }
};

struct WESTERN_WEAPON_DATA {
  static constexpr data::Table table{168, "map_western_weapon"};
  int32_t season = 0;
  int32_t id = 0;
  int32_t type = 0;
  int32_t level = 0;
  int32_t scopeCount = 0;
  int32_t bulletCount = 0;
  int32_t rangeMin = 0;
  int32_t rangeMax = 0;
  int32_t abilityValue = 0;
  int32_t prob = 0;
  data::Text<32> name;
  data::Text<32> desc;
  data::Text<32> IconPath;
  data::Text<32> SpritePath;
  void fields(auto&& f) {
    FIELDS(season, id, type, level, scopeCount, bulletCount, rangeMin, rangeMax, abilityValue, prob, name,
           desc, IconPath, SpritePath);
  }
};

struct GALAXY_INFO {
  static constexpr data::Table table{232, "galaxy_info"};
  int32_t id = 0;
  int32_t value = 0;
  data::Text<32> galaxyName;
  data::Text<32> galaxyDesc;
  data::Text<32> galaxyShortDesc;
  data::Text<128> galaxyIcon;
  void fields(auto&& f) { FIELDS(id, value, galaxyName, galaxyDesc, galaxyShortDesc, galaxyIcon); }
};

struct GALAXY_MAP_INFO {
  static constexpr data::Table table{12, "galaxy_map_info"};
  int32_t id = 0;
  int32_t personal_galaxy_prob = 0;
  int32_t team_galaxy_prob = 0;
  void fields(auto&& f) { FIELDS(id, personal_galaxy_prob, team_galaxy_prob); }
};

struct GALAXY_PROB {
  static constexpr data::Table table{12, "galaxy_prob"};
  int32_t id = 0;
  int32_t galaxyID = 0;
  int32_t prob = 0;
  void fields(auto&& f) { FIELDS(id, galaxyID, prob); }
};
