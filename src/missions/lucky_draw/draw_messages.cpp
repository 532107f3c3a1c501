// What the servers tell of the lucky draw, and when they are asked.
#include "app/timed_records.h"
#include "items/owned/mailbox.h"
#include "missions/lucky_draw/lucky_draw.h"
#include "net/messages/lobby_events.h"

namespace {

USER_LUCKY_DRAW_INFO& own() { return luckyDraw().UserLuckyDrawInfo; }
void forgetOwn() { own().Clear(); }

// The login asks for the season, and while it runs the player's part is asked for.
const TimedRecord season{{.ask = NetworkProcess::Send_CG_LUCKY_DRAW_SCHEDULE,
                          .end = [] { return luckyDraw().season().end; },
                          .login = net::LoginStep::luckyDrawSchedule,
                          .forget = forgetOwn}},
    day{{.ask = NetworkProcess::Send_CG_REFRESH_LUCKY_DRAW_INFO,
         .end = [] { return endOrMissing(own()._resetTime); },
         .isWanted = util::CanLuckyDraw,
         .forget = forgetOwn}};

const net::OnMessage handlers[] = {
    net::OnMessage(
        [](const P_GC_LUCKY_DRAW_SCHEDULE& told) { luckyDraw().LuckyDrawSchedule = told.scheduleInfo; }),
    net::OnMessage([](const P_GC_REFRESH_LUCKY_DRAW_INFO& told) { own() = told._info; }),
    net::OnMessage([](const P_GC_LUCKY_DRAW_RUN& reply) {
      own()._remainCount = reply._remainCount;
      own()._runCount = reply._runCount;
      own()._selected = reply._selected;
    }),
    net::OnMessage([](const P_GC_LUCKY_DRAW_REWARD& reply) {
      own() = reply._info;
      NetworkProcess::Send_CG_USER_MAIL_LIST();  // the prizes
    })};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_LUCKY_DRAW_SCHEDULE() { return net::send(P_CG_LUCKY_DRAW_SCHEDULE()); }
net::Sent Send_CG_REFRESH_LUCKY_DRAW_INFO() { return net::send(P_CG_REFRESH_LUCKY_DRAW_INFO()); }
net::Sent Send_CG_LUCKY_DRAW_RUN(int32_t badgeId) {
  return net::send(P_CG_LUCKY_DRAW_RUN{._badgeId = badgeId});
}
net::Sent Send_CG_LUCKY_DRAW_REWARD() { return net::send(P_CG_LUCKY_DRAW_REWARD()); }

}  // namespace NetworkProcess
