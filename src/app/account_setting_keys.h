// The keys of stored settings that each account on a device has for itself. No text here may change.
#pragma once

#include "core/stored_setting_keys.h"

namespace StoredSettingKeys {

std::string account();  // the number of the one that is logged in

inline std::string PET_SCENE_FIRST_ENTER() { return "PET_SCENE_FIRST_ENTER_" + account(); }
inline std::string IAP_LIMIT_PACKAGE_SHOW_REMAIN_TIME() { return account() + "_LimitIapPackage"; }
inline std::string IAP_PACKAGE_SHOW_REMAIN_TIME(int64_t productID) {
  return account() + "_Package_" + std::to_string(productID);
}
inline std::string LOBBY_ENTER_COUNT() { return account() + "_LOBBY_ENTER_COUNT"; }
inline std::string APP_REVIEW_REMAIN_TIME() { return account() + "_APP_REVIEW_REMAIN_TIME"; }
inline std::string APP_REVIEW_REMAIN_DAY_INDEX() { return account() + "_APP_REVIEW_REMAIN_DAY_INDEX"; }
inline std::string COMPLETED_LAST_MISSION_IDX() { return account() + "_COMPLETED_LAST_MISSION_IDX"; }
inline std::string GIFT_MALL_USE_TIME() { return account() + "_GIFT_MALL_USE_TIME"; }
inline std::string VEY_SHIELD_USE_TIME() { return account() + "_VEY_SHIELD_USE_TIME"; }
inline std::string VEY_RECOVERY_USE_TIME() { return account() + "_VEY_RECOVERY_USE_TIME"; }
inline std::string LAST_VEY_RECOVERY_POPUP_OPEN_TIME() {
  return account() + "_LAST_VEY_RECOVERY_POPUP_OPEN_TIME";
}
inline std::string LAST_GUILD_BOARD_SEEN_TIME() { return account() + "_LAST_GUILD_BOARD_SEEN_TIME"; }
inline std::string IAP_POPUP_STORE_BUY_REMAIN_TIME(int64_t storeInfoID) {
  return account() + "_IAP_POPUP_STORE_BUY_REMAIN_TIME_" + std::to_string(storeInfoID);
}
inline std::string IAP_POPUP_STORE_VIEW_REMAIN_TIME(int64_t storeInfoID) {
  return account() + "_IAP_POPUP_STORE_VIEW_REMAIN_TIME_" + std::to_string(storeInfoID);
}
inline std::string IAP_START_PACKAGE_REMAIN_TIME() { return account() + "_IAP_START_PACKAGE_TIME"; }
inline std::string TRIAL_SKILLCARD_LIST() { return account() + "_TRIAL_SKILLCARD_LIST"; }
inline std::string NEW_CHARACTER_TITLE_LIST() { return account() + "_NEW_CHARACTER_TITLE_LIST"; }
inline std::string POPUP_STORE_SHOWN_ID() { return account() + "_POPUP_STORE_SHOWN_ID"; }
inline std::string MYCARD_PACK_NEW_LIST() { return account() + "_MYCARD_PACK_NEW_LIST"; }
inline std::string MYCARD_PACK_NEW_SHOWN() { return account() + "_MYCARD_PACK_NEW_SHOWN"; }
inline std::string GUILD_SKIN_PREV_ID() { return account() + "_GUILD_SKIN_PREV_ID"; }
inline std::string GUILD_SKIN_LAST_SKIN_ID() { return account() + "_GUILD_SKIN_LAST_SKIN_ID"; }
inline std::string LOBBY_PET_REWARD_KEY() { return account() + "_LOBBY_PET_REWARD"; }
inline std::string MAIL_BOX_ITEM_CHECK_KEY() { return account() + "_MAIL_BOX_ITEM_CHECK"; }
inline std::string MEMBERSHIP_UPDATE_TIME() { return account() + "_MEMBERSHIP_UPDATE_TIME"; }
inline std::string OPTION_AUTO_MATCH() { return account() + "_OPTION_AUTO_MATCH"; }
inline std::string RECOMMEND_COUNT() { return "RECOMMEND_COUNT_" + account(); }
inline std::string OPTION_AUTO_MATCH_NOTIFY() { return account() + "_OPTION_AUTO_MATCH_NOTIFY"; }
// Marks new decorations of the lobby: what the keys of all of them begin with, and the key of one.
inline std::string LOOBY_DECOREATE_NOTIFY_BASE() { return "LOOBY_DECOREATE_NOTIFY_" + account(); }
inline std::string LOOBY_DECOREATE_NOTIFY(int64_t itemId) {
  return LOOBY_DECOREATE_NOTIFY_BASE() + "/DECORATE/" + std::to_string(itemId);
}

}  // namespace StoredSettingKeys
