#include "servers/stamps.h"

#include <gtest/gtest.h>

#include <boost/json/parse.hpp>

#include "data/tables/data_manager.h"
#include "servers/answer.h"
#include "servers/servers.h"
#include "servers/web.h"

namespace servers {
namespace {

void buyDiamonds(Player& player) {  // for five dollars
  const std::string key = std::to_string(player.id);
  const auto ask = [&](const std::string& path, const std::string& fields) {
    return WebAnswer::all().at(path)(WebRequest(player.servers, {.target = path + "?" + fields})).body;
  };
  const auto bought = boost::json::parse(
      ask("/pay/stand-in/buy", "userkey=" + key + "&product_id=pavlek.diamonds.270"));
  ask("/billing/GiveMeInAppItem",
      "userKey=" + key + "&paymentKey=" + std::string(bought.at("payment_key").as_string()));
}

TEST(MembershipServer, PurchasesDecideOnTheNextMonthsClass) {
  constexpr int32_t bronze = 1, silver = 2;
  DataManager::get().LoadData();
  for (const AccountKind kind : {AccountKind::hoarder, AccountKind::sample}) {
    Servers servers({.account = kind});
    Player& ann = servers.signIn("ann");
    const int32_t before = membershipOf(ann).accumulatePoint;
    buyDiamonds(ann);
    EXPECT_EQ(membershipOf(ann).accumulatePoint, before + 5);
    servers.clock.set(servers.clock.now() + 31 * day);
    EXPECT_EQ(membershipOf(ann).classType, kind == AccountKind::sample ? silver : bronze);
    EXPECT_EQ(membershipOf(ann).accumulatePoint, 0);
  }
}

}  // namespace
}  // namespace servers
