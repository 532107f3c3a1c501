// The stamps for coming back each day: today's of the week, and the month's bonus for having many.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {

net::Sent Send_CG_USE_WEEK_STAMP();
net::Sent Send_CG_USE_MONTH_STAMP_ATTEND_BONUS();
net::Sent Send_CG_USE_MEMBERSHIP_STAMP();
net::Sent Send_CG_MONTH_STAMP_ATTEND_BONUS_INFO();

}  // namespace NetworkProcess
