// For tests of what the store's purchases bring.
#pragma once

#include <boost/json/parse.hpp>

#include "servers/answer.h"
#include "servers/servers.h"

namespace servers {

inline void buy(Player& player, const std::string& sku, const std::string& payload = "") {
  const std::string key = std::to_string(player.id);
  const auto ask = [&](const std::string& path, const std::string& fields) {
    return WebAnswer::all().at(path)(WebRequest(player.servers, {.target = path + "?" + fields})).body;
  };
  const auto paid = boost::json::parse(
      ask("/pay/stand-in/buy", "userkey=" + key + "&product_id=" + sku + "&payload=" + payload));
  ask("/billing/GiveMeInAppItem",
      "userKey=" + key + "&paymentKey=" + std::string(paid.at("payment_key").as_string()));
}

}  // namespace servers
