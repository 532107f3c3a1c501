// What the theme maps play with: cards, buffs, quests, potions, tales, dishes and clubs.
#pragma once

#include "data/tables/table.h"

struct BT_PHARAOH_CURSE_UI_INFO;
struct CAMP_ADDITIVE_DATA;
struct CAMP_COOK_DATA;
struct CHARM_DATA;
struct COW_KING_DATA;
struct DICE_FUNK_HACKING_DATA;
struct FAIRY_TALE_BLOCK_ABILITY_DATA;
struct FAIRY_TALE_PICTOGROUP_SPRITE_DATA;
struct GAME_MAP_INFO;
struct MAGIC_CARD_DATA;
struct MAP_4TH_BUFF_DATA;
struct MAP_5TH_DATA;
struct MAP_BUFF_SLOT_DATA;
struct MAP_COLOR_FUL_PROB;
struct MAP_QUEST_DATA;
struct PAPER_DATA;
struct POTION_SHOP_ITEM_INFO;
struct POTION_SHOP_RECIPE;
struct SCHOOL_CLUB_DATA;
struct TAROT_DATA;

class ThemeMapTables {
 public:
  const CHARM_DATA* GetCharmData(int32_t charmId) const;
  const MAP_4TH_BUFF_DATA* GetMap4thBuffData(int32_t buffId) const;
  const TAROT_DATA* GetTarotData(int32_t tarotID) const;
  const TAROT_DATA* GetFourTarotData(int32_t tarotID) const;
  const TAROT_DATA* GetDesertTarotData(int32_t tarotID) const;
  const TAROT_DATA* GetSFTarotData(int32_t tarotID) const;
  const PAPER_DATA* GetPaperData(int32_t paperID) const;
  const MAP_QUEST_DATA* GetMapQuestData(int32_t questId) const;
  int32_t GetMapQuestGroupMaxLevelData(int32_t questGroupId) const;  // -1 for none
  const MAP_BUFF_SLOT_DATA* GetBuffSlotData(int32_t id) const;
  const MAP_COLOR_FUL_PROB* GetMapColorfulProb(int32_t buffType) const;
  const COW_KING_DATA* GetCowkingData(int32_t count, int32_t isTeam) const;
  const SCHOOL_CLUB_DATA* GetSchoolClubData(int32_t id) const;

  const POTION_SHOP_RECIPE* GetPotionShopRecipe(int32_t mapAbilityId) const;
  const POTION_SHOP_ITEM_INFO* GetPotionShopItemInfoByLine(int32_t line) const;
  const POTION_SHOP_ITEM_INFO* GetPotionShopItemInfoByItemId(int32_t itemId) const;
  const DICE_FUNK_HACKING_DATA* GetDiceFunkHackingDataList(int32_t id) const;

  std::vector<const CAMP_COOK_DATA*> GetCampCookDatas(int32_t season) const;
  const CAMP_COOK_DATA* GetCampData(int32_t season, int32_t food_id) const;
  const CAMP_ADDITIVE_DATA* GetSeasoning(int32_t season, int32_t seasoning_id) const;

  data::TableMap<CHARM_DATA> _charmDataMap;
  data::TableMap<MAP_4TH_BUFF_DATA> _map4thBuffDataDic;
  data::TableMap<MAP_5TH_DATA> _dicMap5thData;
  data::TableMap<MAGIC_CARD_DATA> _dicMagicCardData;
  data::TableMap<PAPER_DATA> _paperDataMap;
  data::TableMap<MAP_QUEST_DATA> _questDataMap;
  data::TableList<MAP_BUFF_SLOT_DATA> _mapBuffSlotDataList;
  data::TableList<MAP_COLOR_FUL_PROB> _mapColorfulProbList;
  data::TableList<COW_KING_DATA> _cowkingDataList;
  data::TableMap<SCHOOL_CLUB_DATA> _dicSchoolCludData;

  data::TableMap<TAROT_DATA> _tarotDataMap;
  data::TableMap<TAROT_DATA> _fourTarotDataMap;
  data::TableMap<TAROT_DATA> DesertTarotDataMap;
  data::TableMap<TAROT_DATA> SFTarotDataMap;

  data::TableMap<POTION_SHOP_RECIPE> _dicPotionShopRecipe;       // by mapAbilityId
  data::TableMap<POTION_SHOP_ITEM_INFO> _dicPotionShopItemInfo;  // by line
  data::TableGroups<DICE_FUNK_HACKING_DATA> _dicDiceFunkHackingData;
  data::TableMap<FAIRY_TALE_BLOCK_ABILITY_DATA> FairyTaleBlockAbilityDatas;
  data::TableList<FAIRY_TALE_PICTOGROUP_SPRITE_DATA> FairyTalePictoGroupSpriteDatas;
  data::TableList<CAMP_COOK_DATA> CampAbilityData;
  data::TableList<CAMP_ADDITIVE_DATA> CampAdditiveData;
  data::TableList<BT_PHARAOH_CURSE_UI_INFO> BtPharaohCurseUIInfos;
  data::TableList<GAME_MAP_INFO> _gameMapInfos;

 protected:
  ThemeMapTables();
  ~ThemeMapTables();
};
