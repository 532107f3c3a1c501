// Boards: their resources, rules, abilities, buffs, quests and cards.
#pragma once

#include "data/records/codec.h"
#include "data/records/skill_script.h"
#include "data/records/table.h"

struct BUFF_EFFECT_TYPE {
  enum Type : int32_t {
    BET_NONE,
    BET_NORMAL,
    BET_BUFF,
    BET_DEBUFF,
    BET_BLOCK,
    BET_BLOCK_OVERWRITE,
    BET_LANDMARK
  };
};

struct MAP_BASE_INFO {
  static constexpr data::Table table{292, "map_list"};
  int32_t id = 0;
  data::Text<32> name;
  data::Text<32> blockPrefabPath;
  data::Text<64> bgPrefabPath;
  data::Text<32> rollBtnPrefabPath;
  data::Text<32> spritePath;
  data::Text<32> dropEffectMainPath;
  data::Text<32> dropEffectTrailPath;
  data::Text<32> dataPath;
  void fields(auto&& f) {
    FIELDS(id, name, blockPrefabPath, bgPrefabPath, rollBtnPrefabPath, spritePath, dropEffectMainPath,
           dropEffectTrailPath, dataPath);
  }
};

// How a map has bets placed: its `blockBettingType`. `ofTheme` leaves the offer to the map's theme.
struct BettingStyle {
  enum Type : int32_t { stack = 2, sweety = 3, ofTheme = 5, camp = 6 };
};

struct MAP_LOGIC_INFO {
  static constexpr data::Table table{208, "map_logic_info"};
  int32_t mapID = 0;
  int32_t prisonType = 0;
  int32_t maxPrisonStay = 0;
  int64_t prisonBreakCharge = 0;
  int32_t battleTotalCycle = 0;
  int32_t playerTurnLimiTime = 0;
  int64_t loanAmount = 0;
  int32_t baseBuyoutCount = 0;
  int32_t maxBuyoutCount = 0;
  int32_t doubleDiceLimitCount = 0;
  int32_t luckBadPopupTime = 0;
  int32_t miniBattleType = 0;
  std::array<double, 5> goldCowReward{};
  int32_t lottoReward = 0;
  double taxMoneyValue = 0;
  int32_t normalPopupTime = 0;
  std::array<int32_t, 2> timeOverBalloonTime{};
  int32_t useGhostCity = 0;
  std::array<int32_t, 4> ghostCityRate{};
  int32_t skillDrawInterval = 0;
  int32_t skillRandomDrawID = 0;
  int32_t mapAbilityID = 0;
  int32_t map1vs1 = 0;
  int32_t maxLoanCount = 0;
  int32_t regionBlockSelectTime = 0;
  int32_t teleportBlockSelectTime = 0;
  int32_t charmSelectTime = 0;
  int32_t charmBlockSelectTime = 0;
  int32_t charmActiveCount = 0;
  int32_t droprweard_result_sheet_id = 0;
  int32_t presetID = 0;
  int32_t useKeepGradeResort = 0;
  int32_t blockBettingType = 0;
  int32_t maxGainVeyValueId = 0;
  int32_t cameraSizeOption = 0;
  int32_t ingameSkillHud = 0;
  void fields(auto&& f) {
    FIELDS(mapID, prisonType, maxPrisonStay, prisonBreakCharge, battleTotalCycle, playerTurnLimiTime,
           loanAmount, baseBuyoutCount, maxBuyoutCount, doubleDiceLimitCount, luckBadPopupTime,
           miniBattleType, goldCowReward, lottoReward, taxMoneyValue, normalPopupTime, timeOverBalloonTime,
           useGhostCity, ghostCityRate, skillDrawInterval, skillRandomDrawID, mapAbilityID, map1vs1,
           maxLoanCount, regionBlockSelectTime, teleportBlockSelectTime, charmSelectTime,
           charmBlockSelectTime, charmActiveCount, droprweard_result_sheet_id, presetID, useKeepGradeResort,
           blockBettingType, maxGainVeyValueId, cameraSizeOption, ingameSkillHud);
  }
};

struct MINI_BATTLE_SETTING_INFO {
  static constexpr data::Table table{40, "mini_battle_setting"};
  int32_t miniBattleType = 0;
  int32_t miniBattleIncreaseMultiple = 0;
  int32_t miniBattleMaxMultiple = 0;
  int32_t miniBattleMaxDraw = 0;
  int32_t miniBattleDrawMultiple = 0;
  double miniBattleSuccessValue = 0;
  double miniBattleFailValue = 0;
  int32_t miniBattlePopupTime = 0;
  void fields(auto&& f) {
    FIELDS(miniBattleType, miniBattleIncreaseMultiple, miniBattleMaxMultiple, miniBattleMaxDraw,
           miniBattleDrawMultiple, miniBattleSuccessValue, miniBattleFailValue, miniBattlePopupTime);
  }
};

struct MAP_DISPLAY_INFO {
  static constexpr data::Table table{116, "map_display_info"};
  int32_t displayOrder = 0;
  int32_t showButton = 0;
  std::array<int32_t, 3> mapID{};
  std::array<data::Text<32>, 3> mapDesc;
  void fields(auto&& f) {
    FIELDS(displayOrder, showButton);
    for (int i = 0; i < 3; ++i) FIELDS(mapID[i], mapDesc[i]);
  }
};

// "3;10": the user levels whose players can't switch a map off. Both are -1 without a ";".
std::pair<int32_t, int32_t> levelRange(std::string_view text);

struct MAP_PROB_INFO {
  static constexpr data::Table table{144, "map_prob"};
  int32_t index = 0;
  int32_t prob = 0;
  data::Converted<data::Text<128>, levelRange> levels{std::pair(-1, -1)};
  int32_t only1vs1 = -1;
  int32_t state = 0;
  int minLevel() const { return levels->first; }
  int maxLevel() const { return levels->second; }
  void fields(auto&& f) { FIELDS(index, prob, levels, only1vs1, state); }
};

struct BLOCK_TOLL_INFO {
  static constexpr data::Table table{52, "block_tolls"};
  int32_t id = 0;
  std::array<int64_t, 6> tolls{};
  void fields(auto&& f) { FIELDS(id, tolls); }
};

struct MAP_SKIN_INFO {
  data::Text<32> mapBGImageName;
  data::Text<32> mapBGMName;
  int32_t rate = 0;
  bool useVignetting = false;  // both flags are those of the map's row
  bool useThirdSound = false;
  void fields(auto&& f) { FIELDS(mapBGImageName, mapBGMName, rate); }
};

// The skins of one map.
struct MAP_SKIN_ROW {
  static constexpr data::Table table{0, "Client/map_skin_bgm_info"};
  int32_t mapID = 0;
  data::OneIsTrue useVignetting;
  data::OneIsTrue useThirdSound;
  int32_t count = 0;
  std::vector<MAP_SKIN_INFO> skins;
  void fields(auto&& f) {
    FIELDS(mapID, useVignetting, useThirdSound, count);
    f.names("skins").counted(skins, count);
    if constexpr (data::reads<decltype(f)>) {
      for (auto& skin : skins) {
        skin.useVignetting = useVignetting;
        skin.useThirdSound = useThirdSound;
      }
    }
  }
};

struct MAP_ABILITY_INFO {
  static constexpr data::Table table{332, "map_ability_{0}", "guild_raid_boss_{0}"};
  int32_t conditionType = 0;
  int32_t conditionValue1 = 0;
  int32_t conditionValue2 = 0;
  ScriptText<128> scriptList;
  data::Text<32> nameIndex;
  data::Text<32> descIndex;
  data::Text<128> iconName;
  void fields(auto&& f) {
    FIELDS(conditionType, conditionValue1, conditionValue2, scriptList, nameIndex, descIndex, iconName);
  }
};

struct REINFORCE_CONDITION_INFO {
  static constexpr data::Table table{17, "guild_boss_reinforce_{0}"};
  int32_t conditionType = 0;
  int32_t conditionValue1 = 0;
  int32_t conditionValue2 = 0;
  int32_t returnValue = 0;
  bool levelFlag = false;
  void fields(auto&& f) { FIELDS(conditionType, conditionValue1, conditionValue2, returnValue, levelFlag); }
};

struct BUFF_INFO {
  static constexpr data::Table table{80, "buff_list"};
  int32_t buffType = 0;        // BUFF_TYPE
  int32_t buffEffectType = 0;  // BUFF_EFFECT_TYPE
  data::Text<32> buffName;
  double value = 0;
  data::Text<32> buffDesc;

  // Set by the match on the copies that it keeps for players and blocks.
  int64_t triggerPlayerId = 0;
  int32_t remainTurnCount = 0;
  bool isImmortal = false;
  double additionalData = 0;
  double additionalData2 = 0;
  int64_t targetPlayerId = 0;
  int32_t causeType = 0;
  int32_t causeID = 0;
  int32_t activeCount = 0;

  void fields(auto&& f) { FIELDS(buffType, buffEffectType, buffName, value, buffDesc); }
};

struct MAP_4TH_BUFF_DATA {
  static constexpr data::Table table{200, "map_4th_buff_list"};
  int32_t buffID = 0;
  int32_t coinCost = 0;
  ScriptText<128> map4thBuffScript;
  data::Text<32> title;
  data::Text<32> desc;
  void fields(auto&& f) { FIELDS(buffID, coinCost, map4thBuffScript, title, desc); }
};

struct MAP_BUFF_SLOT_DATA {
  static constexpr data::Table table{200, "map_buff_slot"};
  int32_t _id = 0;
  int32_t _group = 0;
  data::Text<128> _buffSlotScript;
  data::Trimmed<64> _buffSlotResourceName;
  void fields(auto&& f) { FIELDS(_id, _group, _buffSlotScript, _buffSlotResourceName); }
};

struct MAP_QUEST_DATA {
  static constexpr data::Table table{316, "map_quest_data"};
  int32_t _id = 0;
  int32_t _group = 0;
  int32_t _groupLevel = 0;
  int32_t _condition = 0;
  int32_t _conditionValue = 0;
  int32_t _activeCondition = 0;
  int32_t _activeConditionValue = 0;
  ScriptText<128> _questScript;
  RestrictionText<32> _questUseRestriction;
  data::Text<32> scriptErrorStringKey;
  data::Text<32> titileStringKey;
  data::Text<32> conditionStringKey;
  data::Text<32> descStringKey;
  void fields(auto&& f) {
    FIELDS(_id, _group, _groupLevel, _condition, _conditionValue, _activeCondition, _activeConditionValue,
           _questScript, _questUseRestriction, scriptErrorStringKey, titileStringKey, conditionStringKey,
           descStringKey);
  }
};

struct TAROT_DATA {
  static constexpr data::Table table{332, "map_tarot_list", "map_four_tarot_list", "map_desert_tarot_list",
                                     "map_sf_tarot_list"};
  int32_t tarotID = 0;
  ScriptText<128> tarotScript;
  data::Text<128> displayResource;
  data::Text<32> titleIndex;
  data::Text<32> descIndex;
  int32_t tarotGroup = 0;
  int32_t defaultIndex = 0;
  void fields(auto&& f) {
    FIELDS(tarotID, tarotScript, displayResource, titleIndex, descIndex, tarotGroup, defaultIndex);
  }
};

struct CHARM_DATA {
  static constexpr data::Table table{328, "map_charm_list"};
  int32_t charmID = 0;
  ScriptText<128> charmScript;
  data::Text<128> displayResource;
  data::Text<32> stringTitleIndex;
  data::Text<32> stringDescIndex;
  int32_t groupID = 0;
  void fields(auto&& f) {
    FIELDS(charmID, charmScript, displayResource, stringTitleIndex, stringDescIndex, groupID);
  }
};

struct SINGLE_NPC {
  static constexpr data::Table table{60, "single_npc"};
  int32_t index = 0;
  int32_t character_index = 0;
  int32_t character_grade = 0;
  int32_t character_level = 0;
  int32_t dice_index = 0;
  int32_t dice_grade = 0;
  std::array<int32_t, 9> skill_index{};
  void fields(auto&& f) {
    FIELDS(index, character_index, character_grade, character_level, dice_index, dice_grade, skill_index);
  }
};
