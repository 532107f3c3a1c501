// The badge collection: badges are drawn for tickets or diamonds, fill groups that pay, and travel to friends
// as mails.
#pragma once

#include "data/records/badge_records.h"
#include "servers/player.h"

namespace servers {

struct BadgeCollection {
  explicit BadgeCollection(Player& player);
  int32_t copies(int32_t badgeId) const;
  BADGE::USER_BADGE add(int32_t badgeId, int32_t count = 1);

  std::vector<BADGE::USER_BADGE> badges;
  std::vector<BADGE::USER_REWARD> rewards;
  int32_t tickets = 0;
  int32_t approval = 0;   // how many were drawn; after `gift_unlock_value` of them badges can be given away
  int32_t nextBadge = 0;  // for tests: the badge of the next draw
  bool hasGifts = false;  // a friend has sent the sample account its first gifts
};

// Mails badges as a friend's gift.
void giveBadge(Player& from, Player& to, int32_t badgeId, int32_t count = 1);

}  // namespace servers
