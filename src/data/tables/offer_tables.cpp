/*
 * Picks the list of offers for an account's variant and finds single offers in it. The variant's
 * letter comes from ConfigTables::GetABCD, and the list is handed out only if no variant up to
 * that letter is missing.
 */
#include "data/tables/offer_tables.h"

#include "data/records/rows_popup_store.h"
#include "data/records/rows_shop.h"
#include "data/tables/config_tables.h"
#include "data/tables/player_facts.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

OfferTables::OfferTables() : _mapIapStartPackageInfo(data::by<&IAP_START_PACKAGE_INFO::startPackageType>) {}

OfferTables::~OfferTables() = default;

std::span<const IAP_POPUP_STORE_INFO> OfferTables::GetMapIapPopupStoreInfo(int64_t accountSeq) const {
  // A file without rows is enough for a variant to exist.
  const auto exists = [this](const std::string& letter) {
    return !_mapIapPopupStoreInfo.find(letter).empty() ||
           data::hasTableFile(data::tableName(_mapIapPopupStoreInfo.name(), letter));
  };
  const std::string own = ConfigTables::GetABCD(accountSeq);
  // A variant only counts when there are all those before it.
  for (char letter = 'A'; letter <= own[0]; ++letter) {
    // With A, B and D present, an account of variant D gets nothing, because C is missing.
    if (exists(std::string(1, letter))) continue;
    engine::logWarning("_mapIapPopupStoreInfo has NO index !!! : " + own);
    return {};
  }
  return _mapIapPopupStoreInfo.find(own);
}

// Needs a PlayerFacts to have been constructed before, as the account number comes from it.
const IAP_POPUP_STORE_INFO* OfferTables::GetIapPopupStoreInfo(int32_t storeID) const {
  return data::firstWhere(GetMapIapPopupStoreInfo(PlayerFacts::get().accountSeq()),
                          [&](const IAP_POPUP_STORE_INFO& offer) { return offer.storeInfoID == storeID; });
}
