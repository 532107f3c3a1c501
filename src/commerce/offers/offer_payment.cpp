/*
 * Links an offer's store names to billing: one name is picked for paying, and all three are
 * compared with the last purchase granted.
 */
#include "commerce/offers/offer_payment.h"

#include "commerce/billing/billing_requests.h"
#include "text/price_texts.h"

BillingItemInfo paymentFor(const OfferNames& offer, int32_t priceTier) {
  const std::string_view sku = StoreFront::Instance().productID(offer.google, offer.apple, offer.oneStore);
  return {std::string(sku), GetPriceTier_MyCardPoint(priceTier)};
}

bool hasArrived(const OfferNames& offer) {
  const auto& sku = billingState().lastGranted;
  // An empty sku must not match, since an offer's unused store names may be empty too.
  return !sku || (!sku->empty() && (*sku == offer.google || *sku == offer.apple || *sku == offer.oneStore));
}
