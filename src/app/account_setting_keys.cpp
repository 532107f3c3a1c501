/*
 * Gives the account's number as decimal text, read anew at each call.
 */
#include "app/account_setting_keys.h"

#include "app/game_global.h"

std::string StoredSettingKeys::account() { return std::to_string(global().account_Seq); }
