// What the theme maps play with: blocks, cards, clubs, potions, tales, dishes.
#pragma once

#include "data/records/codec.h"
#include "data/records/define.h"
#include "data/records/skill_script.h"
#include "data/records/table.h"

struct MAP_COLOR_FUL_PROB {
  static constexpr data::Table table{16, "map_colorful_prob"};
  int32_t buffType = 0;
  int32_t buffTurn = 0;
  int32_t buffValue = 0;
  int32_t buffAdditionalData = 0;
  void fields(auto&& f) { FIELDS(buffType, buffTurn, buffValue, buffAdditionalData); }
};

struct PAPER_DATA {
  static constexpr data::Table table{332, "map_paper_list"};
  int32_t paperID = 0;
  ScriptText<128> paperScript;
  data::Text<128> displayResource;
  data::Text<32> titleIndex;
  data::Text<32> descIndex;
  int32_t paperGroup = 0;
  int32_t defaultIndex = 0;
  void fields(auto&& f) {
    FIELDS(paperID, paperScript, displayResource, titleIndex, descIndex, paperGroup, defaultIndex);
  }
};

// A rule's value by its type.
struct RUVS_DATA {
  static constexpr data::Table table{8, "map_ruv_data"};
  int32_t type = 0;
  int32_t value = 0;
  void fields(auto&& f) { FIELDS(type, value); }
};

struct COW_KING_DATA {
  static constexpr data::Table table{88, "map_cow_king_data"};
  int32_t cowkingCount = 0;
  int32_t isTeam = 0;
  std::array<int32_t, 20> value{};
  void fields(auto&& f) { FIELDS(cowkingCount, isTeam, value); }
};

struct MAP_5TH_DATA {
  static constexpr data::Table table{452, "map_5th_list"};
  int32_t id = 0;
  data::Text<32> title;
  data::Text<32> desc;
  data::Text<128> pictoName;
  data::Text<128> blockInfoPictoName;
  void fields(auto&& f) {
    FIELDS(id);
    data::skip<128>(f);
    FIELDS(title, desc, pictoName, blockInfoPictoName);
  }
};

struct MAGIC_CARD_DATA {
  static constexpr data::Table table{624, "magic_card_data"};
  int32_t id = 0;
  int32_t group = 0;
  int32_t cardType = 0;
  ScriptText<256> script;
  RestrictionText<64> useRestrict;
  data::Text<128> pictoName;
  data::Text<32> title;
  data::Text<32> desc;
  std::array<int32_t, 25> prob{};
  void fields(auto&& f) { FIELDS(id, group, cardType, script, useRestrict, pictoName, title, desc, prob); }
};

struct SCHOOL_CLUB_DATA {
  static constexpr data::Table table{388, "map_school_club_list"};
  int32_t id = 0;
  ScriptText<128> scriptList;
  data::Text<128> resource;
  data::Text<32> nameIndex;
  data::Text<32> descIndex;
  RestrictionText<64> useRestrictionList;
  void fields(auto&& f) { FIELDS(id, scriptList, resource, nameIndex, descIndex, useRestrictionList); }
};

// One ingredient of a recipe.
struct POTION_SHOP_RECIPE_DATA {
  int32_t id = 0;
  int32_t count = 0;
};

// "101(2);102(1)": two of the ingredient 101 and one of 102.
std::vector<POTION_SHOP_RECIPE_DATA> recipe(std::string_view text);

struct POTION_SHOP_RECIPE {
  static constexpr data::Table table{232, "map_potion_shop_recipe"};
  int32_t groupId = 0;
  int32_t mapAbilityId = 0;
  data::Converted<data::Text<32>, recipe> dataList;
  data::Text<128> resource;
  RestrictionText<64> useRestrictionList;

  std::string ColorString() const;
  std::string EffectSpriteName() const;  // empty for a resource without "_"

  void fields(auto&& f) { FIELDS(groupId, mapAbilityId, dataList, resource, useRestrictionList); }
};

struct POTION_SHOP_ITEM_INFO {
  static constexpr data::Table table{136, "map_potion_shop_item_info"};
  int32_t line = 0;
  int32_t id = 0;
  data::Text<128> resource;
  void fields(auto&& f) { FIELDS(line, id, resource); }
};

struct DICE_FUNK_HACKING_DATA {
  static constexpr data::Table table{392, "map_dice_funk_hacking"};
  int32_t id = 0;
  int32_t group = 0;
  ScriptText<256> scriptList;
  RestrictionText<64> useRestrict;
  data::Text<32> nameIndex;
  data::Text<32> descIndex;
  void fields(auto&& f) { FIELDS(id, group, scriptList, useRestrict, nameIndex, descIndex); }
};

struct FAIRY_TALE_BLOCK_ABILITY_DATA {
  static constexpr data::Table table{1132, "FairyTaleBlockAbility"};
  static constexpr int MAX_LEVEL = 3;
  int32_t id = 0;
  int32_t dataType = 0;    // Define::FAIRY_TALE_BLOCK_ABILITY_DATA_TYPE
  int32_t pictoGroup = 0;  // Define::FAIRY_TALE_PICTO_GROUP
  data::Text<32> blockTitle;
  data::Text<32> blockDesc;
  data::Text<32> descKeyLevel1;
  ScriptText<256> scriptListLevel1;
  RestrictionText<64> useRestrictLevel1;
  data::Text<32> descKeyLevel2;
  ScriptText<256> scriptListLevel2;
  RestrictionText<64> useRestrictLevel2;
  data::Text<32> descKeyLevel3;
  ScriptText<256> scriptListLevel3;
  RestrictionText<64> useRestrictLevel3;
  std::string_view GetDescKey(int level) const;
  void fields(auto&& f) {
    FIELDS(id, dataType, pictoGroup, blockTitle, blockDesc, descKeyLevel1, scriptListLevel1,
           useRestrictLevel1, descKeyLevel2, scriptListLevel2, useRestrictLevel2, descKeyLevel3,
           scriptListLevel3, useRestrictLevel3);
  }
};

struct FAIRY_TALE_PICTOGROUP_SPRITE_DATA {
  static constexpr data::Table table{268, "FairyTalePictoGroupSprite"};
  int32_t pictoGroup = 0;
  int32_t blockLevel = 0;
  int32_t dataType = 0;
  data::Text<256> spriteName;
  void fields(auto&& f) { FIELDS(pictoGroup, blockLevel, dataType, spriteName); }
};

// A dish: how long it cooks, alone and in a team, and what each result does.
struct CAMP_COOK_DATA {
  static constexpr data::Table table{1328, "map_camp_cook_data"};
  int32_t season = 0;
  int32_t id = 0;
  int32_t turn = 0;
  int32_t turn_team = 0;
  data::Text<32> gauge;
  ScriptText<256> rare_script;
  ScriptText<256> good_script;
  ScriptText<256> perfect_script;
  ScriptText<256> over_cook_script;
  data::Text<32> name;
  data::Text<32> cook_name;
  data::Text<32> desc;
  data::Text<32> rare_desc;
  data::Text<32> good_desc;
  data::Text<32> perfect_desc;
  data::Text<32> over_cook_desc;
  data::Text<32> sprite_name;
  std::vector<int32_t> GetGaugeValue() const { return data::integers(gauge); }
  void fields(auto&& f) {
    FIELDS(season, id, turn, turn_team, gauge, rare_script, good_script, perfect_script, over_cook_script,
           name, cook_name, desc, rare_desc, good_desc, perfect_desc, over_cook_desc, sprite_name);
  }
};

// A seasoning.
struct CAMP_ADDITIVE_DATA {
  static constexpr data::Table table{108, "map_camp_additive_data"};
  int32_t season = 0;
  int32_t id = 0;
  int32_t value = 0;
  data::Text<32> name;
  data::Text<32> desc;
  data::Text<32> sprite_name;
  void fields(auto&& f) { FIELDS(season, id, value, name, desc, sprite_name); }
};

struct GAME_MAP_INFO {
  static constexpr data::Table table{584, "map_game"};
  int32_t id = 0;
  int32_t group = 0;
  ScriptText<128> script;
  RestrictionText<64> useRestrictionList;
  data::Text<128> resourcesPath;
  data::Text<128> buttonResourcesPath;
  data::Text<32> titleStringKey;
  data::Text<32> descStringKey;
  data::Text<32> alertTitleStringKey;
  data::Text<32> alertDescStringKey;
  void fields(auto&& f) {
    FIELDS(id, group, script, useRestrictionList, resourcesPath, buttonResourcesPath, titleStringKey,
           descStringKey, alertTitleStringKey, alertDescStringKey);
  }
};

struct BT_PHARAOH_CURSE_UI_INFO {
  static constexpr data::Table table{68, "bt_pharaoh_curse_ui"};
  int32_t id = 0;
  data::Text<32> titleStringKey;
  data::Text<32> descStringKey;
  void fields(auto&& f) { FIELDS(id, titleStringKey, descStringKey); }
};
