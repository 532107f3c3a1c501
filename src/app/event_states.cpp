#include "app/event_states.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "app/match_entry.h"
#include "app/mission_link.h"
#include "app/schedules.h"
#include "app/timed_records.h"
#include "core/time_manager.h"
#include "net/game/after_login.h"
#include "net/messages/arena.h"
#include "net/messages/attendance.h"
#include "net/messages/hardcore.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/membership.h"
#include "net/messages/mini_games.h"
#include "net/messages/rankings.h"
#include "net/messages/season_pass.h"
#include "net/messages/trial.h"
#include "rules/alert_marks.h"

using namespace NetworkProcess;
using net::LoginStep;
using Login = P_GC_LOGIN_USER_INFO;

namespace {

// --- how they become known, and when they are over

const net::AfterLogin askMembership{LoginStep::membershipInfo,
                                    [](const Login&) { Send_CG_USER_MEMBERSHIP_INFO(false); }};

const net::AfterLogin askPassEnd{LoginStep::duelistSchedule,
                                 [](const Login&) { Send_CG_REFRESH_DUELIST_SCHEDULE(); }};

const TimedRecord membershipSeason{{.ask = Send_CG_REFRESH_MEMBERSHIP_SCHEDULE,
                                    .end = [] { return eventStates().UserMembershipSchedule.nextStartTime; },
                                    .login = LoginStep::membershipSchedule}};

const TimedRecord stampPeriod{
    {.ask = Send_CG_REFRESH_STAMP_INFO, .end = [] { return global().userStampInfo.limitTime; }}};

const TimedRecord modeRecords[] = {
    {{.ask = Send_CG_USER_DAMAGE_LADDER_INFO,
      .end = [] { return eventStates().UserDamageLadderInfo.resetTime; }}},
    {{.ask = Send_CG_REFRESH_TRIAL_SCHEDULE,
      .end = [] { return global().TrialScheduleInfo.endTime; },
      .login = LoginStep::trialSchedule}},
    // The trials' screen asks at each visit, and a match that goes on after a login has none before it.
    {{.ask = Send_CG_USER_TRIAL_INFO,
      .end = [] { return global().UserTrialInfo._resetTime; },
      .isWanted = [] { return matchEntry().isContinueGame || global().UserTrialInfo._resetTime > 0; }}},
};

// --- stamps and passes

const net::OnMessage membershipTimes{[](const P_GC_REFRESH_MEMBERSHIP_SCHEDULE& told) {
  eventStates().UserMembershipSchedule = told.scheduleInfo;
}};

const net::OnMessage stamp{
    [](const P_GC_REFRESH_STAMP_INFO& told) { global().ownRecords().userStampInfo = told.userStampInfo; }};

const net::OnMessage membership{
    [](const P_GC_USER_MEMBERSHIP_INFO& told) { global().ownRecords().UserMembershipInfo = told.info; }};

const net::OnMessage pass{[](const P_GC_REFRESH_DUELIST_INFO& told) {
  USER_DUELIST_INFO& held = duelistPass().UserDuelistInfo;
  eventStates().isDuelistPassLevelUp = held.level < told.userDuelistInfo.level;
  held = told.userDuelistInfo;
}};

// --- modes

const net::OnMessage arenaLoadout{[](const P_GC_MATCHUP_ARENA_EQUIP_INFO& told) {
  InterleagueManager::instance().UserMatchUpEquipInfo = told._info;
}};

const net::OnMessage trialSeason{
    [](const P_GC_REFRESH_TRIAL_SCHEDULE& told) { global().ownRecords().TrialScheduleInfo = told.schedule; }};
const net::OnMessage trial{
    [](const P_GC_USER_TRIAL_INFO& told) { global().ownRecords().UserTrialInfo = told.userInfo; }};

const net::OnMessage hardcoreRecord{[](const P_GC_USER_HARDCORE_INFO& told) {
  hardcore().UserHardcoreInfo = told.userInfo;
  hardcore().IsWaitHardcoreInfo = false;
}};
const net::OnMessage hardcoreLoadout{
    [](const P_GC_USER_HARDCORE_EQUIP_INFO& told) { hardcore().UserHardcoreEquipInfo = told.userEquipInfo; }};

// --- the ladders' rewards

const net::OnMessage damage{
    [](const P_GC_USER_DAMAGE_LADDER_INFO& told) { eventStates().UserDamageLadderInfo = told.info; }};
const net::OnMessage damageReward{
    [](const P_GC_USER_DAMAGE_LADDER_REWARD& told) { eventStates().UserDamageLadderInfo = told.info; }};

const net::OnMessage ladderReward{
    [](const P_GC_USE_RANK_REWARD_LADDER& told) { global().ownRecords().gameRecordInfo = told.gameRecord; }};

const net::OnMessage hardcoreReward{[](const P_GC_HARDCORE_REWARD& told) {
  hardcore().UserHardcoreInfo = told.userInfo;
  if (told.success != 0) hardcore().IsWaitHardcoreReward = false;
}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_REFRESH_MEMBERSHIP_SCHEDULE() { return net::send(P_CG_REFRESH_MEMBERSHIP_SCHEDULE()); }
net::Sent Send_CG_REFRESH_STAMP_INFO() { return net::send(P_CG_REFRESH_STAMP_INFO()); }
net::Sent Send_CG_REFRESH_DUELIST_SCHEDULE() { return net::send(P_CG_REFRESH_DUELIST_SCHEDULE()); }
net::Sent Send_CG_REFRESH_DUELIST_INFO() { return net::send(P_CG_REFRESH_DUELIST_INFO()); }
net::Sent Send_CG_MATCHUP_ARENA_EQUIP_INFO() { return net::send(P_CG_MATCHUP_ARENA_EQUIP_INFO()); }
net::Sent Send_CG_REFRESH_TRIAL_SCHEDULE() { return net::send(P_CG_REFRESH_TRIAL_SCHEDULE()); }
net::Sent Send_CG_USER_TRIAL_INFO() { return net::send(P_CG_USER_TRIAL_INFO()); }
net::Sent Send_CG_USER_HARDCORE_INFO() { return net::send(P_CG_USER_HARDCORE_INFO()); }
net::Sent Send_CG_MINIGAME_RANKING_EXISTS_REWARD() {
  return net::send(P_CG_MINIGAME_RANKING_EXISTS_REWARD());
}
net::Sent Send_CG_USER_DAMAGE_LADDER_REWARD() { return net::send(P_CG_USER_DAMAGE_LADDER_REWARD()); }
net::Sent Send_CG_USE_RANK_REWARD_LADDER() { return net::send(P_CG_USE_RANK_REWARD_LADDER()); }
net::Sent Send_CG_HARDCORE_REWARD() { return net::send(P_CG_HARDCORE_REWARD()); }

net::Sent Send_CG_USER_MEMBERSHIP_INFO(bool isUpdateMission) {
  const net::Sent sent = net::send(P_CG_USER_MEMBERSHIP_INFO());
  if (isUpdateMission) MissionLink::get().askProgress();
  return sent;
}

net::Sent Send_CG_REFRESH_USER_HARDCORE_INFOS() {
  Send_CG_USER_HARDCORE_INFO();
  return net::send(P_CG_USER_HARDCORE_EQUIP_INFO());
}

net::Sent Send_CG_USER_DAMAGE_LADDER_INFO() {
  eventStates().UserDamageLadderInfo = {};
  return net::send(P_CG_USER_DAMAGE_LADDER_INFO());
}

}  // namespace NetworkProcess
