// What the stand-in store's packages are sold for besides their contents: each starter package once, the
// month's three once a month, the banner mall's as its entries say, the steps of an escalation one after
// another.
#pragma once

#include <boost/json/object.hpp>

#include "data/records/rows_shop.h"
#include "servers/player.h"

namespace servers {

bool isPackageLeft(Player& player, int64_t mallSeq);
// `payload` is what the client gave the store. Answers what the grant tells beside the product.
boost::json::object bookPackage(Player& player, const IAP_PACKAGE_INFO& package, std::string_view payload);

}  // namespace servers
