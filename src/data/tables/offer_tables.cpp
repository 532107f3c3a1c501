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
  const std::string own = ConfigTables::GetABCD(accountSeq);
  // The variants follow each other: none counts after a missing one.
  for (std::string letter = "A";; ++letter[0]) {
    const auto offers = _mapIapPopupStoreInfo.find(letter);
    const bool isThere =
        !offers.empty() || data::hasTableFile(data::tableName(_mapIapPopupStoreInfo.name(), letter));
    if (!isThere) engine::logWarning("_mapIapPopupStoreInfo has NO index !!! : " + own);
    if (!isThere || letter == own) return offers;
  }
}

const IAP_POPUP_STORE_INFO* OfferTables::GetIapPopupStoreInfo(int32_t storeID) const {
  return data::firstWhere(GetMapIapPopupStoreInfo(PlayerFacts::get().accountSeq()),
                          [&](const IAP_POPUP_STORE_INFO& offer) { return offer.storeInfoID == storeID; });
}
