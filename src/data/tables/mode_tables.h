// Modes with rules of their own: trial, hardcore and expedition.
#pragma once

#include "data/tables/table.h"

struct EXPEDITION_INFO_DATA;
struct EXPEDITION_POWER_POINT_INFO;
struct EXPEDITION_SHOP_INFO;
struct EXPEDITION_SHOP_RESET_INFO;
struct ExpeditionPointRow;
struct HARDCORE_CONFIG;
struct HARDCORE_DEFAULT_ITEM;
struct HARDCORE_REWARD_DATA;
struct HARDCORE_SLOT_ENHANCE;
struct TRIAL_BUFF_DATA;
struct TRIAL_INFO;

// The item that a hardcore slot of this level gives.
struct HardcoreEquip {
  int32_t slotLevel = 0;
  int32_t grade = 0;
  int32_t itemId = 0;
  bool operator==(const HardcoreEquip&) const = default;
};

class ModeTables {
 public:
  // Empty for a buff without an icon.
  std::string_view GetTrialBuffIconName(int32_t buffId, bool isBig) const;

  // What an item of this rank adds to a loadout's power.
  int32_t GetExpeditionItemRankPoint(int32_t itemType, int32_t rank) const;

  data::TableList<TRIAL_INFO> TrialLevelInfos;
  data::TableMap<TRIAL_BUFF_DATA> TrialBuffData;

  data::TableRecord<HARDCORE_CONFIG> HardcoreConfig;
  data::TableGroups<HARDCORE_SLOT_ENHANCE> HardcoreSlotEnhances;  // by item type
  data::TableGroups<HARDCORE_DEFAULT_ITEM> DefaultHardcoreItems;  // by item type
  data::TableGroups<HARDCORE_REWARD_DATA> HardcoreRewards;        // by season
  // By item type, and there by character, dice, or type of skill cards or goods. From slot level 0 on.
  using HardcoreEquips = std::map<int32_t, std::map<int32_t, std::vector<HardcoreEquip>>>;
  data::TableValue<HardcoreEquips> HardcoreEquipMetaData;

  data::TableRecord<EXPEDITION_POWER_POINT_INFO> _expeditionPowerPointInfo;
  data::TableMap<EXPEDITION_INFO_DATA> _expeditionInfoDataMap;  // by wins
  data::TableMap<EXPEDITION_SHOP_RESET_INFO> _expeditionShopResetInfoMap;
  data::TableGroups<EXPEDITION_SHOP_INFO> _expeditionShopInfoMap;  // by wins
  // The first row that reaches to a rank tells its points.
  data::TableMap<ExpeditionPointRow> _expeditionCharPoint;
  data::TableMap<ExpeditionPointRow> _expeditionDicePoint;
  data::TableMap<ExpeditionPointRow> _expeditionSkillPoint;
  data::TableMap<ExpeditionPointRow> _expeditionGoodsPoint;

 protected:
  ModeTables();
  ~ModeTables();
};
