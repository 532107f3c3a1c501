/*
 * Follows one cheap package through the states of the store: no answer yet, a currency without a
 * price, and one with a price.
 */
#include "data/tables/store_products.h"

#include "data/tables/store_front.h"
#include "data/tables/test_tables.h"

namespace {

using StoreProducts = TablesTest;

TEST_F(StoreProducts, ForLessThanADollarNeedAPriceInTheStoresCurrency) {
  // The id is spelled differently in table, package and store, so the match must ignore case.
  tables.put("Client/sub_dollar_pricing_info", "_productID | places[0]._currency | places[0]._displayPrice",
             {"Small.Pack | INR,idr | 0.49"});
  IAP_PACKAGE_INFO package;
  package.productID_Google = "small.PACK";
  EXPECT_FALSE(util::IsEnableIAPPackageInfo(package)) << "the store has told no currency yet";
  StoreFront::Instance().products = {{"small.pack", "USD"}};
  EXPECT_FALSE(util::IsEnableIAPPackageInfo(package));
  // "IDR" is lowered to "idr", which the row's "INR,idr" contains; "USD" was not in it.
  StoreFront::Instance().products = {{"small.pack", "IDR"}};
  EXPECT_TRUE(util::IsEnableIAPPackageInfo(package));
}

}  // namespace
