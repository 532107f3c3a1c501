#include "lobby/burning/burning.h"

#include "app/timed_records.h"
#include "net/game/wire.h"
#include "net/messages/lobby_events.h"

std::optional<int64_t> LpBurning::end() const {
  const SCHEDULE_LP_BURNNING& day = LpBurningSchedule;
  for (const TimeWindow period :
       {TimeWindow{day._startTime1st, day._endTime1st}, TimeWindow{day._startTime2nd, day._endTime2nd}})
    if (period.isOpen(TimeWindow::withoutEnd)) return period.end;
  return {};
}

int64_t LpBurning::nextStart() const {
  const SCHEDULE_LP_BURNNING& day = LpBurningSchedule;
  return now() < day._startTime1st ? day._startTime1st : day._startTime2nd;
}

LpBurning::State util::LpBurningState() {
  if (lpBurning().end()) return LpBurning::burning;
  const int64_t next = lpBurning().nextStart();
  return now() < next && next <= now() + TimeManager::HOUR_SEC ? LpBurning::withinTheHour : LpBurning::off;
}

namespace {

// The tickets belong to the day whose two periods the schedule names.
const TimedRecord day{{.ask =
                           [] {
                             NetworkProcess::Send_CG_REFRESH_LP_BURNNING_INFO();
                             NetworkProcess::Send_CG_REFRESH_LP_BURNNING_SCHEDULE();
                           },
                       .end =
                           [] {
                             const SCHEDULE_LP_BURNNING& day = lpBurning().LpBurningSchedule;
                             return std::max(day._endTime1st, day._endTime2nd);
                           },
                       .login = net::LoginStep::lpBurning,
                       .forget = [] { lpBurning().UserLpBurningInfo.Clear(); }}};

const net::OnMessage handlers[] = {net::OnMessage([](const P_GC_REFRESH_LP_BURNING_SCHEDULE& told) {
                                     lpBurning().LpBurningSchedule = told._scheduleInfo;
                                   }),
                                   net::OnMessage([](const P_GC_REFRESH_LP_BURNNING_INFO& told) {
                                     lpBurning().UserLpBurningInfo = told._info;
                                   }),
                                   net::OnMessage([](const P_GC_LP_BURNNING_TOGGLE& reply) {
                                     lpBurning().UserLpBurningInfo = reply._info;
                                   })};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_REFRESH_LP_BURNNING_INFO() { return net::send(P_CG_REFRESH_LP_BURNNING_INFO()); }
net::Sent Send_CG_REFRESH_LP_BURNNING_SCHEDULE() { return net::send(P_CG_REFRESH_LP_BURNNING_SCHEDULE()); }
net::Sent Send_CG_LP_BURNNING_TOGGLE() { return net::send(P_CG_LP_BURNNING_TOGGLE()); }

}  // namespace NetworkProcess
