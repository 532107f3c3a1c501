#include "tournament/team_tag/team_tag_state.h"

#include "app/game_global.h"
#include "app/timed_records.h"
#include "core/time_manager.h"
#include "net/game/after_login.h"
#include "net/messages/login.h"
#include "net/messages/team_tag.h"
#include "rules/tournament_rules.h"
#include "text/text_of.h"
#include "ui/gui_manager.h"

using enum Define::TEAM_TAG_LOBBY_STATE::Type;
using Request = Define::TEAM_TAG_REQUEST_TYPE;

namespace {

bool hasNextDay(const TEAM_TAG_INFO& info, size_t day) {
  const TEAM_TAG_TOURNAMENT& tournament = info._teamTagTournament;
  if (day + 1 >= info._matchTimeInfos.size()) return false;
  const int64_t next = info._matchTimeInfos[day + 1]._registStartTime;
  return next >= tournament._teamTagStartTime && next <= tournament._rewardEndTime;
}

// Each day lasts until the next one's registration has begun.
std::optional<size_t> dayAt(int64_t time, const TEAM_TAG_INFO& info) {
  const auto& days = info._matchTimeInfos;
  for (size_t day = 0; day < days.size(); ++day) {
    if (hasNextDay(info, day) && time > days[day + 1]._registStartTime) continue;
    if (day == 0 || time >= days[day]._registStartTime) return day;
  }
  return {};
}

// During a day's matches a group may be decided before the others.
TEAM_TAG_STATE_INFO::State::Type ofMatch(int64_t time, const TEAM_TAG_TOURNAMENT_GROUP_INFO& group,
                                         const TEAM_TAG_USER_INFO& user) {
  if (user._groupId == -1 && group._groupId == -1) return TT_MATCH;
  if (group._stage == -1 && group._playingGame == -1 && group._groupId == -1) return TT_NONE;
  return group.IsMatchEnd() || time >= group._timestampForStageEnd.back() ? TT_RESULT_GUIDE : TT_MATCH;
}

TEAM_TAG_STATE_INFO::State::Type ofDay(int64_t time, const TEAM_TAG_TOURNAMENT_MATCH_TIME_INFO& day,
                                       const TEAM_TAG_TOURNAMENT_GROUP_INFO& group,
                                       const TEAM_TAG_USER_INFO& user) {
  if (time < day._registStartTime) return TT_BEFORE_REGIST;
  if (time <= day._registEndTime) return TT_REGIST;
  if (time <= day._matchStartTime) return TT_WAIT_MATCH;
  if (time <= day._matchEndTime) return ofMatch(time, group, user);
  return time <= day._resultGuideEndTime ? TT_RESULT_GUIDE : TT_CLOSE;
}

}  // namespace

void TEAM_TAG_STATE_INFO::UpdateState(const TEAM_TAG_INFO& teamTagInfo,
                                      const TEAM_TAG_TOURNAMENT_GROUP_INFO& groupInfo,
                                      const TEAM_TAG_USER_INFO& userInfo) {
  const int64_t time = now() - teamTag::delay;
  const TEAM_TAG_TOURNAMENT& tournament = teamTagInfo._teamTagTournament;
  if (tournament._isCancel || time < tournament._teamTagStartTime || time >= tournament._rewardEndTime)
    return ChangeState(TT_NONE);
  if (time >= tournament._rewardStartTime) return ChangeState(TT_REWARD_TIME);
  const std::optional<size_t> day = dayAt(time, teamTagInfo);
  if (!day) return ChangeState(TT_NONE);
  schedules().teamTagDayIndex = static_cast<int32_t>(*day);
  IsLastMatch = !hasNextDay(teamTagInfo, *day);
  ChangeState(ofDay(time, teamTagInfo._matchTimeInfos[*day], groupInfo, userInfo));
}

void TEAM_TAG_STATE_INFO::ChangeState(State::Type state) {
  if (std::exchange(_state, state) != state) {
    isEntryKnown = false;
    NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_USER_INFO(Request::GET_INFO);
  }
  if (state == TT_NONE) {
    IsLastMatch = false;
    schedules().teamTagDayIndex = -1;
  }
}

const TEAM_TAG_STATE_INFO& teamTagState() {
  TEAM_TAG_STATE_INFO& state = gameState<TEAM_TAG_STATE_INFO>();
  state.UpdateState(schedules()._teamTagInfo, global()._teamTagGroupInfo, global()._teamTagUserInfo);
  return state;
}

bool teamTag::hasNoPlace() {
  const int64_t end = firstJoinsEnd();
  return global()._teamTagUserInfo._applyed && util::placeInTeamTag() < 0 && end > 0 &&
         teamTagState().enteredAt > end;
}

bool teamTag::isObserver() {
  return hasNoPlace() ||
         global()._teamTagGroupInfo.IsObserverState(global().account_Seq, global()._teamTagUserInfo);
}

int64_t teamTag::firstJoinsEnd() {
  const auto* day = schedules().GetTeamTagMatchTime();
  return day ? day->_matchStartTime + schedules()._teamTagInfo._teamTagTournament._matchingWaitTime + delay
             : 0;
}

int64_t teamTag::stageStart() {
  const TEAM_TAG_TOURNAMENT_GROUP_INFO& group = global()._teamTagGroupInfo;
  const size_t stage =
      std::clamp<int32_t>(group._stage - 1, 0, std::ssize(group._timestampForStageBegin) - 1);
  return group._timestampForStageBegin[stage] + group._timeForWaiting[stage];
}

std::string teamTag::recordText() {
  const TEAM_TAG_USER_INFO& own = global()._teamTagUserInfo;
  return text::of("tag_record", own._winCount + own._loseCount, own._winCount, own._loseCount);
}

std::string teamTag::winRateText() {
  const TEAM_TAG_USER_INFO& own = global()._teamTagUserInfo;
  const int32_t all = own._winCount + own._loseCount;
  const float rate = all == 0 ? 0 : static_cast<float>(own._winCount) / static_cast<float>(all) * 100;
  return text::of("tag_win_rate", static_cast<int32_t>(std::nearbyint(rate)));  // halves to the even one
}

void teamTag::returnToLobby() {
  GUIManager::Instance()->ClearAllPopup();
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
}

// --- requests

namespace NetworkProcess {

net::Sent Send_CG_TEAM_TAG_TOURNAMENT_USER_INFO(int32_t flag) {
  if (!schedules()._teamTagInfo.IsOpen(now())) return {};
  return net::send(P_CG_TEAM_TAG_TOURNAMENT_USER_INFO{._flag = flag});
}
net::Sent Send_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO(int32_t groupID, int32_t flag) {
  if (!schedules()._teamTagInfo.IsOpen(now())) return {};
  return net::send(P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO{._flag = flag, ._groupID = groupID});
}
net::Sent Send_CG_JOIN_TEAM_TAG_ROOM(int32_t groupId) {
  return net::send(P_CG_JOIN_TEAM_TAG_ROOM{.groupId = groupId});
}
net::Sent Send_CG_JOIN_DIRECT_ROOM() { return net::send(P_CG_JOIN_DIRECT_ROOM()); }
net::Sent Send_CG_TEAM_TAG_TOURNAMENT_APPLY() { return net::send(P_CG_TEAM_TAG_TOURNAMENT_APPLY()); }
net::Sent Send_CG_TEAM_TAG_TOURNAMENT_EQUIP(const USER_TOURNAMENT_EQUIP_INFO& equipInfo) {
  return net::send(P_CG_TEAM_TAG_TOURNAMENT_EQUIP{._equipInfo = equipInfo});
}
net::Sent Send_CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO() {
  return net::send(P_CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO());
}
net::Sent Send_CG_TEAM_TAG_TOURNAMENT_REWARD() { return net::send(P_CG_TEAM_TAG_TOURNAMENT_REWARD()); }

}  // namespace NetworkProcess

// --- replies

namespace {

const net::OnMessage entered{[](const P_GC_TEAM_TAG_TOURNAMENT_USER_INFO& told) {
  global()._teamTagUserInfo = told._info;
  if (told._flag != Request::GET_INFO) return;
  gameState<TEAM_TAG_STATE_INFO>().isEntryKnown = told._info._groupId < 0;
  gameState<TEAM_TAG_STATE_INFO>().enteredAt = now();
  if (told._info._applyed && !global()._teamTagEquipInfo)
    NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO();
  NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO(std::max(told._info._groupId, 0), Request::GET_INFO);
}};

// The servers may have refused to tell it when it changed.
const TimedRecord entry{
    {.ask = [] { NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_USER_INFO(Request::GET_INFO); },
     .end =
         [] {
           return teamTagState().isEntryKnown ? std::numeric_limits<int64_t>::max() : TimedRecord::missing;
         },
     .isWanted = [] { return schedules()._teamTagInfo.IsOpen(now()); }}};

// Heard here, not by the screen, which the player may have left meanwhile.
const net::OnMessage applied{[](const P_GC_TEAM_TAG_TOURNAMENT_APPLY& reply) {
  if (!reply._result) return;
  global()._teamTagUserInfo._applyed = true;
}};

const net::OnMessage grouped{[](const P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO& told) {
  global()._teamTagGroupInfo = told._info;
  if (told._flag == Request::GET_INFO) gameState<TEAM_TAG_STATE_INFO>().isEntryKnown = true;
}};
const net::OnMessage joined{
    [](const P_GC_JOIN_TEAM_TAG_ROOM& told) { global()._teamTagGroupInfo = told._info; }};
const net::OnMessage equipped{[](const P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP_INFO& told) {
  global()._teamTagEquipInfo = told._equipInfo;
}};

// From the login on the items of the player's loadout are locked. The match itself is asked about with the
// other schedules.
const net::AfterLogin holdsItems{net::LoginStep::teamTagUser, [](const P_GC_LOGIN_USER_INFO&) {
                                   global().IsPresetLockTime = [] {
                                     return teamTagState().IsPresetLockTime();
                                   };
                                   NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_USER_INFO(Request::NONE);
                                 }};

}  // namespace
