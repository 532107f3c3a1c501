// The one offer for newcomers and returning players that the lobby puts in front.
#pragma once

#include "data/records/web_mall.h"

namespace util {

const MALL_INFO* GetNewbieMallFirstData();               // of the banner mall
const ESCALATION_MALL_INFO* GetNewbieESMallFirstData();  // of those whose steps unlock one after another

struct NewbieOffer {
  int64_t endDate = -1;
  int32_t category = 0;  // a BannerOffer::EItemCategory, Character or Dice; 0 without an offer
};
NewbieOffer newbieOffer();  // the one of the two that lasts longer

}  // namespace util
