// Badges.
#pragma once

#include "data/records/codec.h"

namespace BADGE {

// A badge id is group × 10,000 + index.
struct USER_BADGE {
  int32_t id = 0;
  int32_t quantity = 0;
  void fields(auto&& f) { FIELDS(id, quantity); }
};

struct USER_BADGE_TICKET {
  int32_t quantity = 0;
  void fields(auto&& f) { FIELDS(quantity); }
};

// A badge collection reward already taken.
struct USER_REWARD {
  int32_t reward_index = 0;
  void fields(auto&& f) { FIELDS(reward_index); }
};

// How many badges one friend has gifted.
struct USER_GIFT_COUNT {
  int64_t account_seq = 0;
  data::Text<61> from_nickName;
  int32_t count = 0;
  void fields(auto&& f) { FIELDS(account_seq, from_nickName, count); }
};

}  // namespace BADGE
