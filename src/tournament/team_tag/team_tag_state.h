// The team tag match: teams of three play over some days. Where it stands for the player follows from its
// schedule, the player's entry and the player's group, and is worked out anew at each look:
//
//   if (teamTagState()._state == Define::TEAM_TAG_LOBBY_STATE::TT_REGIST) ...
#pragma once

#include "app/schedules.h"
#include "data/records/define_types.h"
#include "data/records/team_tag_records.h"
#include "data/records/user_equip.h"
#include "engine/routine.h"
#include "net/game/wire.h"

struct TEAM_TAG_STATE_INFO {
  using State = Define::TEAM_TAG_LOBBY_STATE;

  State::Type _state = State::TT_NONE;
  bool IsLastMatch = false;   // no day follows the present one
  bool isEntryKnown = false;  // since the last change, with the group
  int64_t enteredAt = 0;      // when the servers have told it last

  // A change asks for the player's entry.
  void UpdateState(const TEAM_TAG_INFO& teamTagInfo, const TEAM_TAG_TOURNAMENT_GROUP_INFO& groupInfo,
                   const TEAM_TAG_USER_INFO& userInfo);
  static int32_t GetDay() { return schedules().teamTagDayIndex + 1; }
  bool IsPresetLockTime() const {
    return _state == State::TT_REGIST || _state == State::TT_WAIT_MATCH || _state == State::TT_MATCH;
  }

 private:
  void ChangeState(State::Type state);
};
// As it is now. Where it has changed since the last look, the server is asked for the player's entry.
const TEAM_TAG_STATE_INFO& teamTagState();

namespace teamTag {
bool hasNoPlace();          // the player has applied, but the first games begin without them
bool isObserver();          // the player is defeated or has no place, and can only watch
int64_t firstJoinsEnd();    // until when the first game of the present day can be joined
void markResultSeen();      // the player knows how the day has ended for the team
int64_t stageStart();       // of the group's present game
std::string recordText();   // the player's games,
std::string winRateText();  // and how many of them were won
void returnToLobby();       // closes whatever is open
// Asks where the player's group stands, and leads to the scene for that: a Define::TEAM_TAG_REQUEST_TYPE.
engine::Routine enterGroup(int32_t flag);
inline constexpr int64_t delay = Define::TEAM_TAG_DELAY_TIME;
}  // namespace teamTag

namespace NetworkProcess {
// The flags are a Define::TEAM_TAG_REQUEST_TYPE, and come back with the answer. These two send nothing while
// there is no team tag match.
net::Sent Send_CG_TEAM_TAG_TOURNAMENT_USER_INFO(int32_t flag);
net::Sent Send_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO(int32_t groupID, int32_t flag);

net::Sent Send_CG_JOIN_TEAM_TAG_ROOM(int32_t groupId);
net::Sent Send_CG_JOIN_DIRECT_ROOM();
net::Sent Send_CG_TEAM_TAG_TOURNAMENT_APPLY();
net::Sent Send_CG_TEAM_TAG_TOURNAMENT_EQUIP(const USER_TOURNAMENT_EQUIP_INFO& equipInfo);
net::Sent Send_CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO();
net::Sent Send_CG_TEAM_TAG_TOURNAMENT_REWARD();
}  // namespace NetworkProcess
