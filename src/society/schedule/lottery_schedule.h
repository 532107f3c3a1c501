// When the lottery event runs, as the middleware service tells.
#pragma once

#include "core/game_state.h"
#include "net/web/middleware.h"
#include "net/web/web_network_mgr.h"

struct LotterySchedule {
  middleware::DateTime startTime, endTime;
  void fields(auto&& f) { FIELDS(startTime, endTime); }
};

struct rep_schedule_item_info : rep_base {
  std::optional<LotterySchedule> schedule;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(schedule);
  }
};

struct LotteryEvent {
  std::optional<LotterySchedule> schedule;  // none until it is known, and when there is no event
};
inline LotteryEvent& lotteryEvent() { return gameState<LotteryEvent>(); }

namespace WebNetworkMgr {
// Stored in `lotteryEvent()`.
web::Sent<BaseMiddleWareReceivePacket<rep_schedule_item_info>> SendScheduleInfo();
}  // namespace WebNetworkMgr
