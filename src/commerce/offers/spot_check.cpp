#include "commerce/offers/spot_check.h"

#include "engine/log.h"

void offers::CheckSpotAds(int32_t) { engine::notBuilt("SpotAdsCtrl.CheckSpotAds"); }
