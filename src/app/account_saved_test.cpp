/*
 * Checks that the account's number stands in the stored key, for a plain setting and for one that
 * of() extends with an id.
 */
#include "app/account_saved.h"

#include <gtest/gtest.h>

#include "app/game_global.h"

namespace {

TEST(AccountSaved, KeepsAccountsApart) {
  global().ownRecords().account_Seq = 1002;
  AccountSaved<int32_t>("{account}_LOBBY_ENTER_COUNT").set(3);
  AccountSaved<int32_t>("{account}_Package_").of(7).set(4);
  EXPECT_EQ(engine::settings::getInt("1002_LOBBY_ENTER_COUNT"), 3);
  EXPECT_EQ(engine::settings::getInt("1002_Package_7"), 4);
}

}  // namespace
