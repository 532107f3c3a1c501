// How often the store's packages can be bought, and what they bring beside their contents. The two starter
// packages are sold once, the month's three once a month, the banner mall's as often as its entries say, and
// the steps of an escalation one after another.
#pragma once

#include <boost/json/object.hpp>

#include "data/records/rows_shop.h"
#include "servers/player.h"

namespace servers {

// What the reply to a payment says that was bought, as "specificType".
enum BoughtThing : int32_t {
  usualThing = 1,
  escalationStep = 7,
  levelUpPackage,
  duelistPass,
  adFreeTime = 12
};

bool isPackageLeft(Player& player, int64_t mallSeq);
// `payload` is what the client gave the store. Answers what the reply to the payment tells beside the
// product.
boost::json::object bookPackage(Player& player, const IAP_PACKAGE_INFO& package, std::string_view payload);

}  // namespace servers
