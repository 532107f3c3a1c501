// What the servers tell of the mission betting, and when they are asked.
#include "app/mission_link.h"
#include "app/timed_records.h"
#include "missions/betting/betting_rules.h"
#include "net/messages/mission_betting.h"
#include "ui/ui_events.h"

namespace {

MISSION_BETTING_SCHEDULE& season() { return missionBets().MissionBettingSchedule; }

// A day's result comes with the season, some time after that day.
int64_t nextResult() {
  if (season().endTime <= now()) return season().endTime;
  const int64_t day = season().CurrentDay();
  const MISSION_BETTING_HISTORY* const result = season().YesterdayHistory();
  const bool isMissing = result && result->day != day;
  return season().startTime + (isMissing ? day : day + 1) * TimeManager::DAY_SEC;
}

void forgetStakes() { missionBets().MissionBettingInfos.clear(); }
const TimedRecord results{{.ask = NetworkProcess::Send_CG_REFRESH_MISSION_BETTING_SCHEDULE,
                           .end = nextResult,
                           .login = net::LoginStep::missionBettingSchedule,
                           .forget = forgetStakes,
                           .over = [] { publish(EVENT_MISSION_BETTING_POPUP_CLOSE{}); }}};

const net::OnMessage seasonTold{[](const P_GC_REFRESH_MISSION_BETTING_SCHEDULE& told) {
  season() = told.scheduleInfo;
  if (betting::seasonEnd())
    NetworkProcess::Send_CG_REFRESH_MISSION_BETTING_LIST();
  else
    forgetStakes();
}};
const net::OnMessage stakesTold{[](const P_GC_REFRESH_USER_MISSION_BETTING_LIST& told) {
  forgetStakes();
  for (const USER_MISSION_BETTING_INFO& stake : told.info)
    if (stake.slot >= 0) missionBets().MissionBettingInfos[stake.slot] = stake;
}};
const net::OnMessage staked{[](const P_GC_MISSION_BETTING_RUN& reply) {
  if (reply.info.slot >= 0) missionBets().MissionBettingInfos[reply.info.slot] = reply.info;
}};
const net::OnMessage rewarded{[](const P_GC_MISSION_BETTING_REWARD&) {
  NetworkProcess::Send_CG_REFRESH_MISSION_BETTING_SCHEDULE();
  MissionLink::get().askProgress();
}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_REFRESH_MISSION_BETTING_SCHEDULE() {
  return net::send(P_CG_REFRESH_MISSION_BETTING_SCHEDULE());
}
net::Sent Send_CG_REFRESH_MISSION_BETTING_LIST() {
  return net::send(P_CG_REFRESH_USER_MISSION_BETTING_LIST());
}
net::Sent Send_CG_MISSION_BETTING_RUN(int32_t slotId, int64_t bettingVey) {
  return net::send(P_CG_MISSION_BETTING_RUN{.slot = slotId, .vey = bettingVey});
}
net::Sent Send_CG_MISSION_BETTING_REWARD() { return net::send(P_CG_MISSION_BETTING_REWARD()); }

}  // namespace NetworkProcess
