#include "commerce/offers/spot_check.h"

#include "commerce/adverts/spot_ads.h"

void offers::CheckSpotAds(int32_t state) { spotAds().CheckSpotAds(state, 1); }
