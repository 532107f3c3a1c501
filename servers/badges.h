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
  int32_t approval = 0;   // counts what was drawn; from the season's value on, badges can be given away
  int32_t nextBadge = 0;  // fixes the next draw
  bool hasGifts = false;  // a friend has sent the first ones
};

// A badge mail, as a friend's gift arrives.
void giveBadge(Player& from, Player& to, int32_t badgeId, int32_t count = 1);

}  // namespace servers
