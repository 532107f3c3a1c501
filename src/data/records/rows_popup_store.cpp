#include "data/records/rows_popup_store.h"

#include "data/records/define.h"
#include "data/records/row_registry.h"

TABLE_ROWS(POPUP_STORE_INFO, IAP_POPUP_STORE_INFO, WeeklySaleDisplayInfo, SMART_POPUP_STORE_CONFIG_INFO,
           SMART_POPUP_STORE_PACKAGE_INFO, SMART_POPUP_STORE_NEWBIE_PACKAGE, SMART_POPUP_STORE_BAN_INFO,
           MYCARD_PACK, MYCARD_PACK_INFO, MYCARD_PACK_NEW_INFO)

std::vector<REWARD_ITEM_INFO> SMART_POPUP_STORE_PACKAGE_INFO::GetRewardItemInfos() const {
  std::vector<REWARD_ITEM_INFO> rewards;
  for (const auto& place : rewardItemInfos) {
    if (place.reward_ItemType == -1 || place.reward_ItemType == Define::ITEM_TYPE::ITEM_TYPE_CASH_P ||
        place.reward_iteminfoID == -1)
      continue;
    rewards.push_back({place.reward_ItemType, place.reward_iteminfoID, place.reward_iteminfo_value, {}, {}});
  }
  return rewards;
}

int64_t SMART_POPUP_STORE_PACKAGE_INFO::GetBonusCashValue() const {
  int64_t value = 0;
  for (const auto& place : rewardItemInfos)
    if (place.reward_ItemType == Define::ITEM_TYPE::ITEM_TYPE_CASH_P) value += place.reward_iteminfo_value;
  return value;
}
