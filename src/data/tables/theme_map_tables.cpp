#include "data/tables/theme_map_tables.h"

#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

using data::by;
using data::firstWhere;

ThemeMapTables::ThemeMapTables()
    : _charmDataMap(by<&CHARM_DATA::charmID>),
      _map4thBuffDataDic(by<&MAP_4TH_BUFF_DATA::buffID>),
      _dicMap5thData(by<&MAP_5TH_DATA::id>),
      _dicMagicCardData(by<&MAGIC_CARD_DATA::id>),
      _paperDataMap(by<&PAPER_DATA::paperID>),
      _questDataMap(by<&MAP_QUEST_DATA::_id>),
      _dicSchoolCludData(by<&SCHOOL_CLUB_DATA::id>),
      _tarotDataMap("map_tarot_list", by<&TAROT_DATA::tarotID>),
      _fourTarotDataMap("map_four_tarot_list", by<&TAROT_DATA::tarotID>),
      DesertTarotDataMap("map_desert_tarot_list", by<&TAROT_DATA::tarotID>),
      SFTarotDataMap("map_sf_tarot_list", by<&TAROT_DATA::tarotID>),
      _dicPotionShopRecipe(by<&POTION_SHOP_RECIPE::mapAbilityId>),
      _dicPotionShopItemInfo(by<&POTION_SHOP_ITEM_INFO::line>),
      _dicDiceFunkHackingData(by<&DICE_FUNK_HACKING_DATA::group>),
      FairyTaleBlockAbilityDatas(by<&FAIRY_TALE_BLOCK_ABILITY_DATA::id>) {}

ThemeMapTables::~ThemeMapTables() = default;

const CHARM_DATA* ThemeMapTables::GetCharmData(int32_t charmId) const { return _charmDataMap.find(charmId); }
const MAP_4TH_BUFF_DATA* ThemeMapTables::GetMap4thBuffData(int32_t buffId) const {
  return _map4thBuffDataDic.find(buffId);
}
const TAROT_DATA* ThemeMapTables::GetTarotData(int32_t tarotID) const { return _tarotDataMap.find(tarotID); }
const TAROT_DATA* ThemeMapTables::GetFourTarotData(int32_t tarotID) const {
  return _fourTarotDataMap.find(tarotID);
}
const TAROT_DATA* ThemeMapTables::GetDesertTarotData(int32_t tarotID) const {
  return DesertTarotDataMap.find(tarotID);
}
const TAROT_DATA* ThemeMapTables::GetSFTarotData(int32_t tarotID) const {
  return SFTarotDataMap.find(tarotID);
}
const PAPER_DATA* ThemeMapTables::GetPaperData(int32_t paperID) const { return _paperDataMap.find(paperID); }
const MAP_QUEST_DATA* ThemeMapTables::GetMapQuestData(int32_t questId) const {
  return _questDataMap.find(questId);
}

int32_t ThemeMapTables::GetMapQuestGroupMaxLevelData(int32_t questGroupId) const {
  int32_t level = -1;
  for (const MAP_QUEST_DATA& quest : _questDataMap)
    if (quest._group == questGroupId) level = std::max(level, quest._groupLevel);
  return level;
}

const MAP_BUFF_SLOT_DATA* ThemeMapTables::GetBuffSlotData(int32_t id) const {
  return firstWhere(_mapBuffSlotDataList, [&](const MAP_BUFF_SLOT_DATA& row) { return row._id == id; });
}

const MAP_COLOR_FUL_PROB* ThemeMapTables::GetMapColorfulProb(int32_t buffType) const {
  return firstWhere(_mapColorfulProbList,
                    [&](const MAP_COLOR_FUL_PROB& row) { return row.buffType == buffType; });
}

const COW_KING_DATA* ThemeMapTables::GetCowkingData(int32_t count, int32_t isTeam) const {
  return firstWhere(_cowkingDataList, [&](const COW_KING_DATA& row) {
    return row.cowkingCount == count && row.isTeam == isTeam;
  });
}

const SCHOOL_CLUB_DATA* ThemeMapTables::GetSchoolClubData(int32_t id) const {
  const SCHOOL_CLUB_DATA* club = _dicSchoolCludData.find(id);
  if (!club) engine::logWarning("Invalid School Club Data Id : " + std::to_string(id));
  return club;
}

const POTION_SHOP_RECIPE* ThemeMapTables::GetPotionShopRecipe(int32_t mapAbilityId) const {
  return _dicPotionShopRecipe.find(mapAbilityId);
}
const POTION_SHOP_ITEM_INFO* ThemeMapTables::GetPotionShopItemInfoByLine(int32_t line) const {
  return _dicPotionShopItemInfo.find(line);
}
const POTION_SHOP_ITEM_INFO* ThemeMapTables::GetPotionShopItemInfoByItemId(int32_t itemId) const {
  return firstWhere(_dicPotionShopItemInfo,
                    [&](const POTION_SHOP_ITEM_INFO& row) { return row.id == itemId; });
}
const DICE_FUNK_HACKING_DATA* ThemeMapTables::GetDiceFunkHackingDataList(int32_t id) const {
  return firstWhere(_dicDiceFunkHackingData, [&](const DICE_FUNK_HACKING_DATA& row) { return row.id == id; });
}

std::vector<const CAMP_COOK_DATA*> ThemeMapTables::GetCampCookDatas(int32_t season) const {
  return data::allWhere(CampAbilityData, [&](const CAMP_COOK_DATA& dish) { return dish.season == season; });
}

const CAMP_COOK_DATA* ThemeMapTables::GetCampData(int32_t season, int32_t food_id) const {
  return firstWhere(CampAbilityData,
                    [&](const CAMP_COOK_DATA& dish) { return dish.season == season && dish.id == food_id; });
}

const CAMP_ADDITIVE_DATA* ThemeMapTables::GetSeasoning(int32_t season, int32_t seasoning_id) const {
  return firstWhere(CampAdditiveData, [&](const CAMP_ADDITIVE_DATA& seasoning) {
    return seasoning.season == season && seasoning.id == seasoning_id;
  });
}
