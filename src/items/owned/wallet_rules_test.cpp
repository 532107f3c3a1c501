/*
 * Checks the rules for room, payment, levels and guild charges with small limits and balances that
 * the tests put in themselves. Both purse tests walk the currency table, so a new row there is
 * covered without a change here.
 */
#include "items/owned/wallet_rules.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "data/records/define.h"
#include "data/tables/currencies.h"
#include "items/owned/test_owned.h"

namespace {

using enum Define::ITEM_TYPE::Type;

using WalletRules = OwnedTest;

TEST_F(WalletRules, WhatWouldNotFitIsRefused) {
  // With 999 held and a limit of 1000, receiving 1 lands exactly on the limit and fits, while 2
  // would make 1001.
  tables.put("globaldata", "value", {"0", "0", "1000"});
  global().ownRecords().WalletInfo.gold_value = 999;
  EXPECT_FALSE(whyNoRoom(ITEM_TYPE_GOLD, 1));
  EXPECT_STREQ(whyNoRoom(ITEM_TYPE_GOLD, 2).value().text, "s1939");
  holdings().InventoryCount.max_character = 1;
  // The 5 does not stand for five characters, so a single place suffices; two tickets, however,
  // need two places.
  EXPECT_FALSE(whyNoRoom(ITEM_TYPE_CHARACTER, 5));
  EXPECT_TRUE(whyNoRoom(ITEM_TYPE_CHARACTER_TICKET, 2));
}

TEST_F(WalletRules, EveryCurrencyCanBeSpent) {
  for (const Currency& currency : currencies()) {
    if (!currencyOf(currency.itemType)) continue;
    global().ownRecords().WalletInfo = {};
    global().ownRecords().WalletInfo.*currency.purse = 30;
    EXPECT_EQ(util::GetWalletCount(currency.itemType), 30) << currency.itemType;
    EXPECT_TRUE(util::CheckWalletCost(currency.itemType, 30)) << currency.itemType;
    EXPECT_FALSE(util::CheckWalletCost(currency.itemType, 31)) << currency.itemType;
  }
}

TEST_F(WalletRules, EveryPurseTravels) {
  for (const Currency& currency : currencies()) {
    WALLET_INFO sent, got;
    sent.*currency.purse = 30;
    data::decode(got, data::encode(sent));
    EXPECT_EQ(got.*currency.purse, 30) << currency.itemType << " is missing in the `fields` of WALLET_INFO";
  }
}

TEST_F(WalletRules, ExperienceOutsideOfTheLevelsCountsAsTheNearest) {
  tables.put("gambler_info", "limitExp", {"0", "100", "300"});
  for (const auto [exp, level] : {std::array{99, 1}, {100, 2}, {999, 3}, {-1, 1}})
    EXPECT_EQ(util::GetUserGamblerLevel(exp), level) << exp;
}

TEST_F(WalletRules, AGuildMatchThatIsStillChargingDoesNotCount) {
  tables.put("rankInfo_guild", "limitPlayCount | chargePlayCountTime", {"5 | 3600"});
  // At 3600 seconds a match, 5400 seconds are one and a half charges: two of five matches are
  // still missing, which leaves 3. The count stops at 0.
  for (const auto [fullIn, count] : {std::array{-10, 5}, {60, 4}, {5400, 3}, {999'999, 0}}) {
    holdings().userGuildInfo.chargePlayTime = now() + fullIn;
    EXPECT_EQ(util::GetGuildStaminaCount(), count) << fullIn;
  }
}

}  // namespace
