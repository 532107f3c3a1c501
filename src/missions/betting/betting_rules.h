// The mission betting: its season, the player's stakes, and how much Vey may be staked on its eight slots.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "core/game_state.h"
#include "data/records/mission_betting.h"
#include "missions/betting/betting_args.h"
#include "missions/board/mission_manager.h"
#include "net/game/wire.h"
#include "rules/refusal.h"

struct MissionBettingInfo;

struct MissionBets {
  MISSION_BETTING_SCHEDULE MissionBettingSchedule;
  std::map<int32_t, USER_MISSION_BETTING_INFO> MissionBettingInfos;  // by slot
};
inline MissionBets& missionBets() { return gameState<MissionBets>(); }

namespace betting {

std::optional<int64_t> seasonEnd();  // none while there is no season
MissionBettingArgs slotsUntil(int64_t endTime);

constexpr int64_t unit = USER_MISSION_BETTING_INFO::unit;

int64_t MyVey();                // what may be staked at all: whole units, above what stays in the purse
int64_t limitOf(int32_t slot);  // -1: none
const USER_MISSION_BETTING_INFO* stakeOf(int32_t slot);  // null before the first
int64_t maximum(int32_t slot);                           // what may still be added
bool isOver();     // the season's last day, which has no bets, has begun; also after it, and without a season
bool hasResult();  // a day has ended on which the player had a stake, and they have not looked at it
Refusal whyNotBet(int32_t slot);
Refusal whyNotBet(int32_t slot, int64_t units);
int64_t amountOf(int64_t units);  // in Vey; the largest number there is if that does not fit

MissionManager::Mission missionOf(const MissionBettingInfo& row, int64_t end = 0);
MissionManager::Missions ownMissions();  // first those that can be claimed

}  // namespace betting

namespace NetworkProcess {
net::Sent Send_CG_REFRESH_MISSION_BETTING_SCHEDULE();
net::Sent Send_CG_REFRESH_MISSION_BETTING_LIST();
net::Sent Send_CG_MISSION_BETTING_RUN(int32_t slotId, int64_t bettingVey);
net::Sent Send_CG_MISSION_BETTING_REWARD();
}  // namespace NetworkProcess
