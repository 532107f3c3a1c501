// The keys of stored settings that each account on a device has for itself. No text here may change.
#pragma once

#include "core/saved.h"
#include "core/stored_setting_keys.h"

namespace StoredSettingKeys {

// The functions below build their key anew from this at each call. A key kept in a variable goes
// on naming the old account after another one has logged in.
std::string account();  // the number of the one that is logged in

// Here the number comes last: account 1002 gets "PET_SCENE_FIRST_ENTER_1002", while most other
// keys begin with it.
inline KeyWithAccount PET_SCENE_FIRST_ENTER() { return "PET_SCENE_FIRST_ENTER_" + account(); }
// The stored text differs from the function's name: account 1002 gets "1002_LimitIapPackage".
// Search for the text, not the name, to find other users of the setting.
inline KeyWithAccount IAP_LIMIT_PACKAGE_SHOW_REMAIN_TIME() { return account() + "_LimitIapPackage"; }
// One setting for each product: product 7 of account 1002 is kept under "1002_Package_7".
inline KeyWithAccount IAP_PACKAGE_SHOW_REMAIN_TIME(int64_t productID) {
  return account() + "_Package_" + std::to_string(productID);
}
inline KeyWithAccount LOBBY_ENTER_COUNT() { return account() + "_LOBBY_ENTER_COUNT"; }
inline KeyWithAccount APP_REVIEW_REMAIN_TIME() { return account() + "_APP_REVIEW_REMAIN_TIME"; }
inline KeyWithAccount APP_REVIEW_REMAIN_DAY_INDEX() { return account() + "_APP_REVIEW_REMAIN_DAY_INDEX"; }
inline KeyWithAccount COMPLETED_LAST_MISSION_IDX() { return account() + "_COMPLETED_LAST_MISSION_IDX"; }
inline KeyWithAccount GIFT_MALL_USE_TIME() { return account() + "_GIFT_MALL_USE_TIME"; }
inline KeyWithAccount VEY_SHIELD_USE_TIME() { return account() + "_VEY_SHIELD_USE_TIME"; }
inline KeyWithAccount VEY_RECOVERY_USE_TIME() { return account() + "_VEY_RECOVERY_USE_TIME"; }
inline KeyWithAccount LAST_VEY_RECOVERY_POPUP_OPEN_TIME() {
  return account() + "_LAST_VEY_RECOVERY_POPUP_OPEN_TIME";
}
inline KeyWithAccount LAST_GUILD_BOARD_SEEN_TIME() { return account() + "_LAST_GUILD_BOARD_SEEN_TIME"; }
// The store's id comes last, so each store has its own setting. The time for viewing, below, has a
// different text and never shares a value with this one.
inline KeyWithAccount IAP_POPUP_STORE_BUY_REMAIN_TIME(int64_t storeInfoID) {
  return account() + "_IAP_POPUP_STORE_BUY_REMAIN_TIME_" + std::to_string(storeInfoID);
}
inline KeyWithAccount IAP_POPUP_STORE_VIEW_REMAIN_TIME(int64_t storeInfoID) {
  return account() + "_IAP_POPUP_STORE_VIEW_REMAIN_TIME_" + std::to_string(storeInfoID);
}
// The stored text says PACKAGE_TIME, without the REMAIN of the function's name.
inline KeyWithAccount IAP_START_PACKAGE_REMAIN_TIME() { return account() + "_IAP_START_PACKAGE_TIME"; }
inline KeyWithAccount TRIAL_SKILLCARD_LIST() { return account() + "_TRIAL_SKILLCARD_LIST"; }
inline KeyWithAccount NEW_CHARACTER_TITLE_LIST() { return account() + "_NEW_CHARACTER_TITLE_LIST"; }
inline KeyWithAccount POPUP_STORE_SHOWN_ID() { return account() + "_POPUP_STORE_SHOWN_ID"; }
inline KeyWithAccount MYCARD_PACK_NEW_LIST() { return account() + "_MYCARD_PACK_NEW_LIST"; }
inline KeyWithAccount MYCARD_PACK_NEW_SHOWN() { return account() + "_MYCARD_PACK_NEW_SHOWN"; }
inline KeyWithAccount GUILD_SKIN_PREV_ID() { return account() + "_GUILD_SKIN_PREV_ID"; }
inline KeyWithAccount GUILD_SKIN_LAST_SKIN_ID() { return account() + "_GUILD_SKIN_LAST_SKIN_ID"; }
inline KeyWithAccount LOBBY_PET_REWARD_KEY() { return account() + "_LOBBY_PET_REWARD"; }
inline KeyWithAccount MAIL_BOX_ITEM_CHECK_KEY() { return account() + "_MAIL_BOX_ITEM_CHECK"; }
inline KeyWithAccount MEMBERSHIP_UPDATE_TIME() { return account() + "_MEMBERSHIP_UPDATE_TIME"; }
// This key is also the beginning of the one of OPTION_AUTO_MATCH_NOTIFY, so a search by prefix
// would find both.
inline KeyWithAccount OPTION_AUTO_MATCH() { return account() + "_OPTION_AUTO_MATCH"; }
// The number comes last again, as in "RECOMMEND_COUNT_1002".
inline KeyWithAccount RECOMMEND_COUNT() { return "RECOMMEND_COUNT_" + account(); }
inline KeyWithAccount OPTION_AUTO_MATCH_NOTIFY() { return account() + "_OPTION_AUTO_MATCH_NOTIFY"; }
// Marks new decorations of the lobby: what the keys of all of them begin with, and the key of one.
inline KeyWithAccount LOOBY_DECOREATE_NOTIFY_BASE() { return "LOOBY_DECOREATE_NOTIFY_" + account(); }
// It must go on extending the base key, or a search by that beginning would miss the item. Item 3
// of account 1002 gives "LOOBY_DECOREATE_NOTIFY_1002/DECORATE/3".
inline KeyWithAccount LOOBY_DECOREATE_NOTIFY(int64_t itemId) {
  return LOOBY_DECOREATE_NOTIFY_BASE() + "/DECORATE/" + std::to_string(itemId);
}

}  // namespace StoredSettingKeys
