// Equipment, called goods: the catalogue, its levels, smelting and transcendence.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/table.h"

// Numbers between commas; anything else counts as 0.
std::array<int32_t, 16> goodsArguments(std::string_view text);

struct ITEM_GOODS {
  static constexpr data::Table table{1308, "Item_Goods"};
  int32_t itemInfoID = 0;
  int32_t group = 0;
  int32_t type = 0;
  int32_t grade = 0;
  int32_t edition = 0;
  int32_t equipFlag = 0;
  int32_t levelIndex = 0;
  int32_t smelt_probIndex = 0;
  int32_t smelt_ItemType = 0;
  int64_t smelt_ItemValue = 0;
  int32_t fixedSmeltGrade = 0;
  int32_t fixedSmeltEditionMin = 0;
  int32_t fixedSmeltEditionMax = 0;
  int32_t fixedSmeltResultID = 0;
  int32_t trialTime = 0;
  int32_t trialID = 0;
  data::Text<32> trialString;
  std::array<data::Text<16>, 10> rate;
  int32_t activeConditionType = 0;
  int32_t activeCount = 0;
  data::Text<256> script;
  data::Text<16> useRestriction;
  data::Text<32> name;
  data::Text<32> desc;
  data::Text<32> shortDesc;
  int32_t displayFlag = 0;
  int32_t titleID = 0;
  data::Text<32> mail_NameStringIndex;
  data::Text<128> mail_DisplayResource;
  data::Text<128> fixedSmelt_DisplayResource;
  data::Text<128> waterMark_DisplayResource;
  data::Text<32> gacha_DisplayResource;
  data::Text<128> customFrame;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  int32_t isTranscendMaterial = 0;
  int32_t transcendProbID = 0;
  data::Converted<data::Text<16>, goodsArguments> dataArgs;

  bool IsFixedSmeltKit(const ITEM_GOODS& kit) const;  // whether the kit smelts these goods

  bool IsHologram() const;
  void fields(auto&& f) {
    FIELDS(itemInfoID, group, type, grade, edition, equipFlag, levelIndex, smelt_probIndex, smelt_ItemType,
           smelt_ItemValue, fixedSmeltGrade, fixedSmeltEditionMin, fixedSmeltEditionMax, fixedSmeltResultID,
           trialTime, trialID, trialString, rate, activeConditionType, activeCount, script, useRestriction,
           name, desc, shortDesc, displayFlag, titleID, mail_NameStringIndex, mail_DisplayResource,
           fixedSmelt_DisplayResource, waterMark_DisplayResource, gacha_DisplayResource, customFrame,
           itemGetPlaceInfoID, itemGetPlaceInfoDesc, isTranscendMaterial, transcendProbID, dataArgs);
  }
};

struct ITEM_GOODS_TICKET {
  static constexpr data::Table table{340, "Item_Goods_Ticket"};
  int32_t iteminfoID = 0;
  int32_t grade = 0;
  std::array<int32_t, 10> probIndex{};
  int32_t useType = 0;
  data::Text<128> mail_DisplayResource;
  data::Text<32> mail_NameStringIndex;
  data::Text<32> nameStringIndex;
  data::Text<32> gachabox_DisplayResource;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  void fields(auto&& f) {
    FIELDS(iteminfoID, grade, probIndex, useType, mail_DisplayResource, mail_NameStringIndex, nameStringIndex,
           gachabox_DisplayResource, itemGetPlaceInfoID, itemGetPlaceInfoDesc);
  }
};

struct GOODS_LEVEL_INFO {
  static constexpr data::Table table{28, "GoodsLevel_{0}"};
  int64_t limitExp = 0;
  int64_t enchantExp = 0;
  int32_t sellItemType = 0;
  int64_t sellValue = 0;
  void fields(auto&& f) { FIELDS(limitExp, enchantExp, sellItemType, sellValue); }
};

struct GOODS_ENCHANT_RATE {
  int32_t rate = 0;
  int32_t value = 0;
  void fields(auto&& f) { FIELDS(rate, value); }
};

struct GOODS_DATA_INFO {
  static constexpr data::Table table{36, "GoodsData"};
  int32_t enchant_pricetype = 0;
  int64_t enchant_pricevalue = 0;
  std::array<GOODS_ENCHANT_RATE, 3> enchantRate;
  void fields(auto&& f) { FIELDS(enchant_pricetype, enchant_pricevalue, enchantRate); }
};

struct GOODS_INVENTORY_INFO {
  static constexpr data::Table table{20, "GoodsInventory"};
  int32_t max_inventory = 0;
  int32_t sell_ItemType = 0;
  int32_t sell_ItemInfoID = 0;
  int64_t sell_ItemValue = 0;
  void fields(auto&& f) { FIELDS(max_inventory, sell_ItemType, sell_ItemInfoID, sell_ItemValue); }
};

// The user level that opens each slot. The file tells those of the first four.
struct EQUIP_GOODS_INFO {
  static constexpr data::Table table{16, "Equip_Goods_Info"};
  std::array<int32_t, 8> limitLevel{};
  void fields(auto&& f) {
    for (int i = 0; i < 4; ++i) FIELDS(limitLevel[i]);
  }
};

// Goods that wear out.
struct DURABILITY_GOODS_INFO {
  static constexpr data::Table table{4, "Durability_Item_Goods"};
  int32_t itemId = 0;
  void fields(auto&& f) { FIELDS(itemId); }
};

struct GOODS_SMELT_TEXT {
  static constexpr data::Table table{36, "Client/goods_smelt_text"};
  int32_t level_index = 0;
  data::Text<32> smelt_string_index;
  void fields(auto&& f) { FIELDS(level_index, smelt_string_index); }
};

struct ITEM_CRAFT {
  static constexpr data::Table table{488, "Item_Craft"};
  int32_t itemInfoID = 0;
  data::Date<64> endTime;
  data::Text<128> displayResource;
  int32_t displayOrder = 0;
  data::Text<128> mail_DisplayResource;
  data::Text<32> nameIndex;
  data::Text<32> mail_NameStringIndex;
  data::Text<32> nameStringIndex;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  void fields(auto&& f) {
    FIELDS(itemInfoID, endTime, displayResource, displayOrder, mail_DisplayResource, nameIndex,
           mail_NameStringIndex, nameStringIndex, itemGetPlaceInfoID, itemGetPlaceInfoDesc);
  }
};

// What a normal and an advanced transcendence cost.
struct GOODS_TRANSCEND {
  static constexpr data::Table table{48, "transcend_info"};
  int32_t grade = 0;
  int64_t request_rate = 0;
  int32_t increase_probability = 0;
  int32_t normal_enchant_item_type = 0;
  int32_t normal_enchant_item_info = 0;
  int64_t normal_enchant_item_value = 0;
  int32_t advance_enchant_item_type = 0;
  int32_t advance_enchant_item_info = 0;
  int64_t advance_enchant_item_value = 0;
  void fields(auto&& f) {
    FIELDS(grade, request_rate, increase_probability, normal_enchant_item_type, normal_enchant_item_info,
           normal_enchant_item_value, advance_enchant_item_type, advance_enchant_item_info,
           advance_enchant_item_value);
  }
};

struct GOODS_TRANSCEND_CONSUME {
  static constexpr data::Table table{8, "transcend_cons_rate"};
  int32_t grade = 0;
  data::Widened request_rate;
  void fields(auto&& f) { FIELDS(grade, request_rate); }
};

struct GOODS_TRANSCEND_FIXED_CONSUME {
  static constexpr data::Table table{8, "transcend_fixed_cons_rate"};
  int32_t item_id = 0;
  data::Widened request_rate;
  void fields(auto&& f) { FIELDS(item_id, request_rate); }
};

struct GOODS_TRANSCEND_ABILITY {
  static constexpr data::Table table{88, "transcend_ability_info"};
  int32_t ability_id = 0;
  int32_t ability_type = 0;
  int32_t ability_value1 = 0;
  int32_t ability_value2 = 0;
  int32_t ability_value3 = 0;
  int32_t ability_rare_grade = 0;
  data::Text<32> ability_Name;
  data::Text<32> ability_Desc;
  void fields(auto&& f) {
    FIELDS(ability_id, ability_type, ability_value1, ability_value2, ability_value3, ability_rare_grade,
           ability_Name, ability_Desc);
  }
};

struct GOODS_TRANSCEND_CHANGE {
  static constexpr data::Table table{12, "transcend_change_info"};
  int32_t item_type = 0;
  int32_t item_id = 0;
  int32_t item_value = 0;
  void fields(auto&& f) { FIELDS(item_type, item_id, item_value); }
};

struct ITEM_GOODS_TIME_LIMIT {
  static constexpr data::Table table{40, "Item_Goods_Limit"};
  int32_t id = 0;
  int32_t daySec = 0;
  data::Text<32> descKey;
  void fields(auto&& f) { FIELDS(id, daySec, descKey); }
};

struct CHANGE_ITEM_GOODS_INFO {
  static constexpr data::Table table{12, "Change_Item_Goods"};
  int32_t itemId = 0;
  int32_t changeItemId = 0;
  int32_t conditionType = 0;
  void fields(auto&& f) { FIELDS(itemId, changeItemId, conditionType); }
};

struct ITEM_GOODS_SUB {
  static constexpr data::Table table{456, "Item_Goods_Sub"};
  int32_t targetGoodsItemInfoId = 0;
  int32_t subType = 0;
  data::Text<32> desc;
  std::array<data::Text<16>, 10> rate;
  data::Text<128> script;
  data::Text<128> hologram_script;
  void fields(auto&& f) { FIELDS(targetGoodsItemInfoId, subType, desc, rate, script, hologram_script); }
};
