// The store that this build sells through, and what the platform has told of it so far.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct Market {
  enum Type : int32_t {
    APPLE_STORE = 0,
    GOOGLE = 1,
    ONESTORE = 2,
    MYCARD = 21,
    ALIPAY = 25,
    AMAZON = 27,
    WEB_GL = 29,
    PG_TESSLY = 33,
    GALAXY = 43,
    STEAM = 102
  };
};

struct StoreFront {
  struct Product {
    std::string id;
    std::string currency;  // "USD"
  };

  int32_t market = Market::GOOGLE;
  std::string deviceMCC = "0";    // the device's mobile country code; "0" until it is known
  std::vector<Product> products;  // as the store lists them; empty until it has answered

  // Which of a product's ids counts here. "-1": it is not sold; "": this store has no ids of its own.
  std::string_view productID(std::string_view google, std::string_view apple,
                             std::string_view oneStore) const;
  bool sells(const auto& product) const {
    return productID(product.productID_Google, product.productID_Apple, product.productID_OneMarket) != "-1";
  }
  // In lower case; "" for a product that the store has not listed. `packageName`, in lower case too, may be a
  // part of the listed id.
  std::string GetIapPackageCurrency(std::string_view packageName) const;

  static StoreFront& Instance();
};
