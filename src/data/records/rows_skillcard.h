// Skill cards: the catalogue with what each card does, mixing and enchanting.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/skill_script.h"
#include "data/records/table.h"

// Converter for a list column. It drops the numbers below 0 and keeps the order and the zeros. The
// places close up, so 4, -1, 0 becomes 4, 0, and an index into the result need not be the place in
// the text.
inline std::vector<int32_t> nonNegativeIntegers(std::string_view text) {
  auto values = data::integers(text);
  std::erase_if(values, [](int32_t value) { return value < 0; });
  return values;
}

// fields() describes the layout of a row for reading and writing alike, so its order is the byte
// order of the file. The first number of a table here equals the sum of the widths that fields()
// visits: 4 for an int32_t, 8 for an int64_t, 1 for a bool, and the number in angle brackets for
// texts, scripts, restrictions, options, lists and dates.
struct ITEM_SKILLCARD {
  static constexpr data::Table table{1820, "Item_SkillCard_{0}", "Item_SkillCard_OnlyBlack"};
  int32_t id = 0;
  int32_t type = 0;
  int32_t equip_group = 0;
  int32_t season = 0;
  int32_t level = 0;
  int32_t edition = 0;
  // Starts at 1 where the other numbers start at 0, so a row built in code differs here from one
  // that is all zero.
  int32_t equip_flag = 1;
  int32_t enchantProbId = 0;
  int32_t enchantMaterialBonusGroup = 0;
  int32_t enchantMaterialBonusMultiply = 0;
  int32_t maxEnchantCount = 0;
  // A date is text in the file and a time in the row. These two take 64 of the row's bytes.
  data::Date<32> illusionTime;
  data::Date<32> hologramTime;
  ScriptText<256> scriptListWhenHologram;
  data::Text<32> hologramString;
  ScriptText<256> scriptListWhenUseSkill;
  ScriptText<128> scriptListWhenDrawSkill;
  RestrictionText<64> useRestrictionList;
  RestrictionText<64> useRestrictionListWhenHologram;
  int32_t activeProbWhenDraw = 0;
  data::Text<32> nameStrID;
  data::Text<32> descStrID;
  data::Text<32> descStrArg;
  data::Text<32> descStrID2;
  data::Text<32> descStrArg2;
  data::Text<128> spriteName;
  data::Text<64> customFrame;
  data::Text<64> customStar;
  data::Text<8> descEffectColor;
  data::Text<32> mail_NameStringIndex;
  int32_t display_grade = 0;
  data::Text<128> mail_DisplayResource;
  data::Text<32> gachabox_displayResource;
  data::Text<128> water_mark_display;
  int32_t water_mark_pivot = 0;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  int32_t mixPoint = 0;
  int32_t breakthrough = 0;
  OptionText<32> listOption;
  int32_t infinityProb = 0;
  data::Text<32> infinityDesc;
  // An ITEM_BASE takes 16 bytes in the file. The fields before it add up to 1804, which gives the
  // 1820 of the table.
  ITEM_BASE sellRewardInfo;
  // enchantProbId holds what the file says. Code that needs the probability in force has to ask
  // this method.
  int GetEnchantProbID() const;  // an event may change it
  bool IsHologram() const;
  void fields(auto&& f) {
    // Adding, dropping or moving a name shifts the fields behind it, and the size in the table has
    // to follow. A member that is missing from this list keeps its initial value after reading.
    FIELDS(id, type, equip_group, season, level, edition, equip_flag, enchantProbId,
           enchantMaterialBonusGroup, enchantMaterialBonusMultiply, maxEnchantCount, illusionTime,
           hologramTime, scriptListWhenHologram, hologramString, scriptListWhenUseSkill,
           scriptListWhenDrawSkill, useRestrictionList, useRestrictionListWhenHologram, activeProbWhenDraw,
           nameStrID, descStrID, descStrArg, descStrID2, descStrArg2, spriteName, customFrame, customStar,
           descEffectColor, mail_NameStringIndex, display_grade, mail_DisplayResource,
           gachabox_displayResource, water_mark_display, water_mark_pivot, itemGetPlaceInfoID,
           itemGetPlaceInfoDesc, mixPoint, breakthrough, listOption, infinityProb, infinityDesc,
           sellRewardInfo);
  }
};

struct ITEM_SKILLCARD_TICKET {
  static constexpr data::Table table{344, "Item_Skill_Card_Ticket"};
  int32_t itemInfoID = 0;
  int32_t grade = 0;
  // These ten numbers fill 40 of the 344 bytes, so another array size would move useType and what
  // follows it.
  std::array<int32_t, 10> probability_ID{};
  int32_t useType = 0;
  data::Text<128> mail_DisplayResource;
  data::Text<32> mail_NameStringIndex;
  data::Text<32> nameStringIndex;
  data::Text<32> gachabox_displayResource;
  int32_t itemSkillcardID = 0;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  void fields(auto&& f) {
    FIELDS(itemInfoID, grade, probability_ID, useType, mail_DisplayResource, mail_NameStringIndex,
           nameStringIndex, gachabox_displayResource, itemSkillcardID, itemGetPlaceInfoID,
           itemGetPlaceInfoDesc);
  }
};

struct SKILLCARD_SUB {
  static constexpr data::Table table{200, "SkillCard_sub"};
  int32_t scriptID = 0;
  int32_t type = 0;
  ScriptText<128> script;
  RestrictionText<64> useRestrictions;
  void fields(auto&& f) { FIELDS(scriptID, type, script, useRestrictions); }
};

struct SKILLCARD_INVENTORY_INFO {
  // 4 + 4 + 4 + 8 = 20. The file has no padding before the int64_t, though the struct in memory
  // usually does, so a row cannot be copied in as raw memory.
  static constexpr data::Table table{20, "SkillInventory"};
  int32_t max_inventory = 0;
  int32_t sell_ItemType = 0;
  int32_t sell_ItemInfoID = 0;
  int64_t sell_ItemValue = 0;
  void fields(auto&& f) { FIELDS(max_inventory, sell_ItemType, sell_ItemInfoID, sell_ItemValue); }
};

// A recipe: the grade and card that each slot wants.
struct SKILLCARD_MIX_PROB_INFO {
  static constexpr data::Table table{772, "SkillCard_Mix_Prob"};
  int32_t skillCardMixID = 0;
  int32_t mixMileagePoint = 0;
  int32_t skill_grade_ProbID = 0;
  int32_t sell_ItemType = 0;
  int64_t sell_value = 0;
  int32_t mileage_type = 0;
  int64_t mileage_value = 0;
  data::Text<32> mixNameStringIndex;
  data::Text<32> mixDescStringIndex;
  int32_t mixListImageIndex = 0;
  // Both times stay plain text here, unlike a data::Date, so they have to be parsed before they
  // can be compared with a time.
  data::Text<32> startDateTime;
  data::Text<32> endDateTime;
  data::Text<32> mixResultStringIndex;
  data::Text<512> mixResultSkillCardID;
  int32_t displayOrder = 0;
  int32_t minGrade = 0;
  int32_t maxGrade = 0;
  // Entry i of this array and entry i of slotSkillCardID belong to the same slot. Both arrays and
  // the loop in fields() need the same length.
  std::array<int32_t, 6> slotGrade{};
  std::array<int32_t, 6> slotSkillCardID{};
  void fields(auto&& f) {
    FIELDS(skillCardMixID, mixMileagePoint, skill_grade_ProbID, sell_ItemType, sell_value, mileage_type,
           mileage_value, mixNameStringIndex, mixDescStringIndex, mixListImageIndex, startDateTime,
           endDateTime, mixResultStringIndex, mixResultSkillCardID, displayOrder, minGrade, maxGrade);
    // The file alternates grade and card, while the struct keeps two arrays. The fields above fill
    // 724 bytes, so slot 0 has its grade at byte 724 and its card at 728, and slot 1 follows at
    // 732 and 736. Listing the arrays whole would put the card of slot 0 into slotGrade[1].
    for (int i = 0; i < 6; ++i) FIELDS(slotGrade[i], slotSkillCardID[i]);
  }
};

struct ITEM_SKILLCARD_MIX {
  static constexpr data::Table table{172, "Item_Skill_Card_Mix"};
  int32_t itemInfoID = 0;
  int32_t grade = 0;
  int32_t special = 0;
  data::Text<128> mail_DisplayResource;
  data::Text<32> mail_NameStringIndex;
  void fields(auto&& f) { FIELDS(itemInfoID, grade, special, mail_DisplayResource, mail_NameStringIndex); }
};

struct SKILLCARD_MIX_MILEAGE_DATA {
  static constexpr data::Table table{124, "SkillCard_Mix_Mileage"};
  int32_t mixMileageID = 0;
  int32_t needMileagePoint = 0;
  int32_t mixProbID = 0;
  data::Text<32> mixRewardDesc;
  // A REWARD_ITEM_INFO takes 80 bytes in the file: 3 * 4 + 32 + 80 = 124. A change to its fields
  // changes the size of this row too.
  REWARD_ITEM_INFO rewardInfo;
  void fields(auto&& f) { FIELDS(mixMileageID, needMileagePoint, mixProbID, mixRewardDesc, rewardInfo); }
};

struct SKILL_ENCHANT_INFO {
  static constexpr data::Table table{28, "SkillEnchant"};
  int32_t inventoryCount = 0;
  int32_t inventoryDayLifeTime = 0;
  int32_t maxExp = 0;
  ITEM_BASE changeAbilityCost;
  void fields(auto&& f) { FIELDS(inventoryCount, inventoryDayLifeTime, maxExp, changeAbilityCost); }
};

struct SKILL_ENCHANT_ABILITY {
  static constexpr data::Table table{84, "SkillEnchantAbility"};
  int32_t id = 0;
  std::array<int32_t, 2> abilityType{};
  std::array<int32_t, 2> abilityValue{};
  data::Text<32> titleStringIndex;
  data::Text<32> descStringIndex;
  void fields(auto&& f) {
    FIELDS(id);
    // Type and value alternate, like the slots of a recipe: ability 0 stands at bytes 4 and 8,
    // ability 1 at 12 and 16. The texts begin at byte 20, so they have to come after the loop.
    for (int i = 0; i < 2; ++i) FIELDS(abilityType[i], abilityValue[i]);
    FIELDS(titleStringIndex, descStringIndex);
  }
};

// The abilities that an enchant probability can give.
struct SKILL_ENCHANT_ABLITIY_LIST {
  static constexpr data::Table table{132, "SkillEnchantAbilityList"};
  int32_t probID = 0;
  // The column is 128 bytes wide however few ids it holds, which makes 132 with probID.
  data::IntList<128> enchantID;
  void fields(auto&& f) { FIELDS(probID, enchantID); }
};

struct SKILL_ENCHANT_MATERIAL_GROUP {
  static constexpr data::Table table{132, "SkillEnchantMaterialGroup"};
  int32_t group = 0;
  data::Text<128> displayResource;
  void fields(auto&& f) { FIELDS(group, displayResource); }
};

struct ITEM_SKILL_ENCHANT_MATERIAL {
  static constexpr data::Table table{324, "SkillEnchantMaterial"};
  int32_t id = 0;
  int32_t group = 0;
  int32_t type = 0;
  int32_t exp = 0;
  int32_t needGoldValue = 0;
  data::Text<128> displayResource;
  data::Text<32> nameStringIndex;
  data::Text<32> mailSenderIndex;
  data::Text<32> mailStringIndex;
  // The last 80 bytes of the row: 5 * 4 + 128 + 3 * 32 + 80 = 324.
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) {
    FIELDS(id, group, type, exp, needGoldValue, displayResource, nameStringIndex, mailSenderIndex,
           mailStringIndex, rewardItemInfo);
  }
};

struct ITEM_SKILL_ENCHANT_TICKET {
  static constexpr data::Table table{164, "Item_Skill_Enchant_Ticket"};
  int32_t itemInfoID = 0;
  data::Text<128> displayResource;
  data::Text<32> mailStringIndex;
  void fields(auto&& f) { FIELDS(itemInfoID, displayResource, mailStringIndex); }
};

struct SkillCardOptionInfo {
  static constexpr data::Table table{170, "Client/skill_optioninfo"};
  int32_t id = 0;
  data::Text<32> icon;
  data::Text<32> title;
  data::Text<32> contents;
  data::Text<32> findBuffName;
  int32_t buffType = 0;
  // The file holds 32 bytes of text, and users of the row see the vector that nonNegativeIntegers
  // makes of it.
  data::Converted<data::Text<32>, nonNegativeIntegers> orderedIndex;
  // The two flags take one byte each, which brings the 168 bytes before them to 170.
  bool isUseHologramScript = false;
  bool isInGameCheck = false;
  void fields(auto&& f) {
    FIELDS(id, icon, title, contents, findBuffName, buffType, orderedIndex, isUseHologramScript,
           isInGameCheck);
  }
};

struct TODAY_SKILL_CARD_INFO {
  static constexpr data::Table table{20, "day_skill_setting"};
  int32_t dayIndex = 0;
  int32_t onOff = 0;
  std::array<int32_t, 3> skillCardIndex{};
  void fields(auto&& f) { FIELDS(dayIndex, onOff, skillCardIndex); }
};

// A card that lasts for a time, and the scripts that it still runs after that.
struct ITEM_SKILLCARD_TIME_LIMIT {
  static constexpr data::Table table{200, "Item_SkillCard_Limit"};
  int32_t id = 0;
  int32_t daySec = 0;
  ScriptText<128> scriptListWhenTimeLimit;
  data::Text<32> descArg;
  data::Text<32> descKey;
  void fields(auto&& f) { FIELDS(id, daySec, scriptListWhenTimeLimit, descArg, descKey); }
};

// How often a card may be enhanced, before and after its transformation.
struct SKILL_TURN_ENHANCE {
  static constexpr data::Table table{12, "SkillTurnEnhance"};
  int32_t id = 0;
  int32_t maxEnhanceCount = 0;
  int32_t transformMaxEnhanceCount = 0;
  void fields(auto&& f) { FIELDS(id, maxEnhanceCount, transformMaxEnhanceCount); }
};

struct SKILL_REINFORCE_LEVE_INFO {
  static constexpr data::Table table{16, "SkillReinforceLevel"};
  int32_t id = 0;
  int32_t type = 0;
  // Takes four bytes in the file, as 4 + 4 + 4 + 4 = 16 shows. A plain bool would take one, and
  // maxLevel would then be read three bytes too early.
  data::OneIsTrue isShowLevelWhenDraw;
  int32_t maxLevel = 0;
  void fields(auto&& f) { FIELDS(id, type, isShowLevelWhenDraw, maxLevel); }
};
