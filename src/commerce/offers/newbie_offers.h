// The one offer for newcomers and returning players that the lobby puts in front.
#pragma once

#include "data/records/web_mall.h"

namespace util {

const MALL_INFO* GetNewbieMallFirstData();               // of the banner mall
const ESCALATION_MALL_INFO* GetNewbieESMallFirstData();  // of those whose steps unlock one after another

int64_t newbieOffersEnd();  // of the one that lasts longer; -1 without any

}  // namespace util
