#include "data/records/rows_collection.h"

#include "data/records/names.h"
#include "data/records/row_registry.h"

TABLE_ROWS(COMPLETE_ITEM_INFO, COMPLETE_ITEM_LIMIT_INFO, COMPLETE_ITEM_LIMIT_SKILL_INFO, COLLECT_ITEM_INFO,
           MAKE_ITEM_INFO, MAKE_ITEM_LIMIT_INFO, MAKE_ITEM_DETAIL_INFO, CharacterBookInfo, SkillCardBookInfo,
           GoodsBookInfo, BookItemOpenSetting, ITEM_GET_PLACE_INFO, ITEM_GET_INFO, RESEARCH_NOTE)

std::string limitIndex(int64_t startTime, const REWARD_ITEM_INFO& reward) {
  return std::to_string(startTime) + std::to_string(reward.reward_ItemType) +
         std::to_string(reward.reward_iteminfoID);
}

void ITEM_GET_INFO::ParseJson(data::JsonNode node) {
  node.read("ItemType", itemType);
  node.read("ItemID", itemInfoID);
  itemDesc = data::withoutNull(node["InfoStr"].toText());
  itemGetPlaceInfoID.clear();
  for (const char* key : {"getPlace1", "getPlace2", "getPlace3", "getPlace4", "getPlace5"}) {
    const std::string place = data::withoutNull(node[key].toText());
    if (place.empty()) continue;
    if (!itemGetPlaceInfoID.empty()) itemGetPlaceInfoID += ",";
    itemGetPlaceInfoID += place;
  }
}
