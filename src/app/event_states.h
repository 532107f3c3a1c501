// The membership's times and the record of the damage ladder, and the requests about stamps, passes and side modes,
// whose answers stand in other records. The times at which events and modes run are in app/schedules.h.
#pragma once

#include "core/game_state.h"
#include "data/records/membership_records.h"
#include "data/records/mode_presets.h"
#include "net/game/wire.h"

struct EventStates {
  USER_MEMBERSHIP_SCHEDULE UserMembershipSchedule;
  USER_DAMAGE_LADDER_INFO UserDamageLadderInfo;
  bool isDuelistPassLevelUp = false;
};
inline EventStates& eventStates() { return gameState<EventStates>(); }

namespace NetworkProcess {

// --- stamps and passes
net::Sent Send_CG_REFRESH_STAMP_INFO();
net::Sent Send_CG_USER_MEMBERSHIP_INFO(bool isUpdateMission);
// A purchase that membership points may pay for. Its answer doesn't tell how many are left, so they are asked for.
template <class Purchase>
net::Sent buyOrUsePoints(const Purchase& request) {
  const net::Sent sent = net::send(request);
  if (request.useMembership) Send_CG_USER_MEMBERSHIP_INFO(false);
  return sent;
}
net::Sent Send_CG_REFRESH_MEMBERSHIP_SCHEDULE();
net::Sent Send_CG_REFRESH_DUELIST_SCHEDULE();
net::Sent Send_CG_REFRESH_DUELIST_INFO();

// --- modes
net::Sent Send_CG_MATCHUP_ARENA_EQUIP_INFO();
net::Sent Send_CG_REFRESH_TRIAL_SCHEDULE();
net::Sent Send_CG_USER_TRIAL_INFO();
net::Sent Send_CG_USER_HARDCORE_INFO();
// Asks for the progress and for the loadout; the handle waits for the loadout's reply.
net::Sent Send_CG_REFRESH_USER_HARDCORE_INFOS();
net::Sent Send_CG_MINIGAME_RANKING_EXISTS_REWARD();

// --- the ladders' rewards
net::Sent Send_CG_USER_DAMAGE_LADDER_INFO();  // the known record is dropped at once
net::Sent Send_CG_USER_DAMAGE_LADDER_REWARD();
net::Sent Send_CG_USE_RANK_REWARD_LADDER();
net::Sent Send_CG_HARDCORE_REWARD();

}  // namespace NetworkProcess
