// Badges.
#pragma once

#include "data/records/codec.h"

namespace BADGE {

// A badge's id is its group * badgesOfAGroup + its index.
constexpr int32_t badgesOfAGroup = 10000;

struct USER_BADGE {
  int32_t id = 0;
  int32_t quantity = 0;
  void fields(auto&& f) { FIELDS(id, quantity); }
  int32_t Group() const { return id / badgesOfAGroup; }
  int32_t Index() const { return id % badgesOfAGroup; }
  // One copy stays with the owner.
  bool CanGift() const { return quantity > 1; }
  int32_t CanGiftCount() const { return quantity - 1; }
};

struct USER_BADGE_TICKET {
  int32_t quantity = 0;
  void fields(auto&& f) { FIELDS(quantity); }
};

// A reward of the badge collection that was taken.
struct USER_REWARD {
  int32_t reward_index = 0;
  void fields(auto&& f) { FIELDS(reward_index); }
};

// How many badges a friend has given.
struct USER_GIFT_COUNT {
  int64_t account_seq = 0;
  data::Name from_nickName;
  int32_t count = 0;
  void fields(auto&& f) { FIELDS(account_seq, from_nickName, count); }
};

}  // namespace BADGE
