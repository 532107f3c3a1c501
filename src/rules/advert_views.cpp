#include "rules/advert_views.h"

#include <algorithm>

#include "app/game_global.h"
#include "data/records/rows_ads.h"

AdvertViews viewsOf(const ADS_INFO* advert) {
  if (!advert) return {};
  const USER_ADVERTISING_INFO* counter = global()._ads.GetUserAdvertisingInfoOrNull(advert->type);
  const int32_t most = std::max(advert->repeat_count, 0);
  return {std::clamp(counter ? counter->currentCount : 0, 0, most), most};
}
