// Who comes each day: the stamps of the week, the month's bonuses, and the membership with its own stamps.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/membership_records.h"
#include "servers/player.h"

namespace servers {

// `servers.state<DailyLife>()`. While it is off, no stamp is ever due and nobody has a membership, so that no
// popup greets the player after a login.
struct DailyLife {
  bool isOn = true;
};

struct DailyStamps {
  explicit DailyStamps(Player& player);
  USER_STAMP_INFO kind;
  USER_WEEK_STAMP_INFO week;
  USER_MONTH_STAMP_ATTEND_BONUS month;
  bool isGreeted = false;  // who has come back is told once of the gear that was put on for them
};

// The calendar opens at the start of a visit.
bool isStampDue(Player& player);

struct Membership {
  explicit Membership(Player& player);
  USER_MEMBERSHIP_INFO info;
  bool isTrial = false;  // lasts as long as a newcomer's first two cards of stamps
};
// As it is now. What was paid in the store in a month decides on the next month's class.
USER_MEMBERSHIP_INFO& membershipOf(Player& player);
void makeMember(Player& player);                           // for good, with the day's stamp taken
void countForMembership(Player& player, int32_t dollars);  // that were paid in the store
// None for who lacks the benefit of that Define::MEMBERSHIP_BENEFITS_TYPE.
const MEMBERSHIP_BENEFITS* benefitOf(Player& player, int32_t benefit);
bool spendMembershipPoints(Player& player, int64_t points);  // false for who has too few
// Pays with membership points what the benefit makes free. False for who lacks it or the points.
bool payWithPoints(Player& player, int32_t benefit, int64_t times = 1);

}  // namespace servers
