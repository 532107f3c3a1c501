/*
 * Keeps the one StoreFront of the program and answers from it which product id applies and in
 * which currency a product is listed.
 */
#include "data/tables/store_front.h"

#include "core/program_state.h"
#include "data/records/converted.h"

namespace {
// Assigning a new StoreFront brings back the defaults: Google's market, MCC "0" and no products.
const ProgramState forgotten{[] { StoreFront::Instance() = {}; }};
}  // namespace

StoreFront& StoreFront::Instance() {
  static StoreFront instance;
  return instance;
}

std::string_view StoreFront::productID(std::string_view google, std::string_view apple,
                                       std::string_view oneStore) const {
  switch (market) {
    case Market::GOOGLE:
    case Market::MYCARD:
    case Market::AMAZON:
    case Market::STEAM:
      // These markets have no ids of their own and share Google's.
      return google;
    case Market::ONESTORE:
      return oneStore;
    case Market::APPLE_STORE:
      return apple;
    default:
      // Empty is not "-1", so sells() is true for every product in such a market.
      return {};
  }
}

std::string StoreFront::GetIapPackageCurrency(std::string_view packageName) const {
  const auto listed = std::ranges::find_if(products, [&](const Product& product) {
    return data::lowerCase(product.id).find(packageName) != std::string::npos;
  });
  return listed == products.end() ? "" : data::lowerCase(listed->currency);
}
