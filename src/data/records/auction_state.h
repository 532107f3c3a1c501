// Where an auction of the Vey mall stands.
#pragma once

#include "core/named_constants.h"

struct auction_state {
  NAMED_CONSTANTS(na, auction_ready, auction_start, auction_end, auction_result_open, auction_expired, eof)
};
