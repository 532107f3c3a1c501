// What the servers tell of the stepping stones, and when they are asked.
#include "app/timed_records.h"
#include "items/owned/mailbox.h"
#include "missions/stones/stones.h"
#include "net/messages/lobby_events.h"

namespace {

USER_STEPPING_STONE_INFO& own() { return steppingStones().UserSteppingStoneInfo; }
void forgetOwn() { own().Clear(); }

const TimedRecord season{{.ask = NetworkProcess::Send_CG_STEPPING_STONE_SCHEDULE,
                          .end = [] { return steppingStones().season().end; },
                          .login = net::LoginStep::steppingStoneSchedule,
                          .forget = forgetOwn}},
    day{{.ask = NetworkProcess::Send_CG_REFRESH_STEPPING_STONE_INFO,
         .end = [] { return endOrMissing(own()._resetTime); },
         .isWanted = util::CanSteppingStone,
         .forget = forgetOwn}};

const net::OnMessage handlers[] = {net::OnMessage([](const P_GC_STEPPING_STONE_SCHEDULE& told) {
                                     steppingStones().SteppingStoneSchedule = told.scheduleInfo;
                                   }),
                                   net::OnMessage([](const P_GC_REFRESH_STEPPING_STONE_INFO& told) {
                                     own() = told._info;
                                     if (told._isReset) steppingStonesReset.set(true);
                                   }),
                                   net::OnMessage([](const P_GC_STEPPING_STONE_RUN& reply) {
                                     own() = reply._info;
                                     NetworkProcess::Send_CG_USER_MAIL_LIST();  // the prize at the goal
                                   })};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_STEPPING_STONE_SCHEDULE() { return net::send(P_CG_STEPPING_STONE_SCHEDULE()); }
net::Sent Send_CG_REFRESH_STEPPING_STONE_INFO() { return net::send(P_CG_REFRESH_STEPPING_STONE_INFO()); }
net::Sent Send_CG_STEPPING_STONE_RUN(int32_t stepId) {
  return net::send(P_CG_STEPPING_STONE_RUN{._stepId = stepId});
}

}  // namespace NetworkProcess
