/*
 * Checks the texts of three keys for account 1002: a plain one, one with a product's id, and one
 * built on another key.
 */
#include "app/account_setting_keys.h"

#include <gtest/gtest.h>

#include "app/game_global.h"

namespace StoredSettingKeys {
namespace {

TEST(StoredKeys, KeepAccountsApart) {
  global().ownRecords().account_Seq = 1002;
  EXPECT_EQ(LOBBY_ENTER_COUNT(), "1002_LOBBY_ENTER_COUNT");
  EXPECT_EQ(IAP_PACKAGE_SHOW_REMAIN_TIME(7), "1002_Package_7");
  EXPECT_EQ(LOOBY_DECOREATE_NOTIFY(3), "LOOBY_DECOREATE_NOTIFY_1002/DECORATE/3");
}

}  // namespace
}  // namespace StoredSettingKeys
