// Asks for the stamps of today, on the week's card and on the members' one, for the month's bonus, and for how
// far the player is in the month.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {

net::Sent Send_CG_USE_WEEK_STAMP();
net::Sent Send_CG_USE_MONTH_STAMP_ATTEND_BONUS();
net::Sent Send_CG_USE_MEMBERSHIP_STAMP();
net::Sent Send_CG_MONTH_STAMP_ATTEND_BONUS_INFO();

}  // namespace NetworkProcess
