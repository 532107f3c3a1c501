// Paying for an offer that has names of its own in the stores.
#pragma once

#include "commerce/billing/billing_controller.h"

struct OfferNames {
  std::string_view google, apple, oneStore;
};

BillingItemInfo paymentFor(const OfferNames& offer, int32_t priceTier);
// Whether the purchase that was just granted is this offer. It may be another, restored from an earlier day.
// Also true when the reply that names it was lost.
bool hasArrived(const OfferNames& offer);
