/*
 * Checks which variant's offers an account gets, when a variant in between is missing and when one
 * is empty.
 */
#include "data/tables/offer_tables.h"

#include "data/tables/test_tables.h"

namespace {

struct OfferTablesTest : TablesTest {};

TEST_F(OfferTablesTest, OffersOfAnAccountsVariant) {
  tables.put("Client/iap_popup_store_info_A", "storeInfoID", {"1"});
  tables.put("Client/iap_popup_store_info_B", "storeInfoID", {"1", "2"});
  tables.put("Client/iap_popup_store_info_D", "storeInfoID", {"3"});
  // Account 10 falls to A and 1'234'567 to B. The other two get nothing, since there is no C.
  const std::pair<int64_t, size_t> cases[] = {{10, 1}, {1'234'567, 2}, {18, 0}, {19, 0}};
  for (const auto& [account, offers] : cases)
    EXPECT_EQ(store.GetMapIapPopupStoreInfo(account).size(), offers) << account;

  // The file stays but loses its rows; the reload makes the store read it again.
  tables.files["Client/iap_popup_store_info_A"].clear();
  store._mapIapPopupStoreInfo.reload();
  EXPECT_EQ(store.GetMapIapPopupStoreInfo(10).size(), 0u);
  EXPECT_EQ(store.GetMapIapPopupStoreInfo(7).size(), 2u) << "a variant without offers is no missing one";
}

}  // namespace
