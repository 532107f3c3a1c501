// How much a service's reply may hold. Screens make a row of each entry, so its lists end sooner than those of
// files.
#pragma once

#include "data/records/received_json.h"

constexpr data::JsonBudget replyJson{128 << 20, 32, 10'000};
