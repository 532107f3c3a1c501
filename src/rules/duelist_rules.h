// The duelist pass: a season's levels, each with rewards on three tracks. A bought track has those below it,
// too.
#pragma once

#include "data/records/membership_records.h"
#include "data/records/mission_info.h"
#include "data/records/rows_duelist.h"

namespace util {

// Newcomers have a pass of their own: other levels, and an end that belongs to the player.
bool IsNewbieDuelistPassUser();
int32_t GetDuelistPassUserStampType();  // by which the tables' rows for the player are found
int64_t GetDuelistPassEndtime(const USER_DUELIST_INFO& userDuelistInfo);
std::string GetDuelistTitle();
std::string GetDuelistPassResetTimeText(std::string_view remainString);

}  // namespace util

namespace ExtensionDefine {

// `pass` is an EDuelistPassID; Max stands for none.
int32_t GetCurrentDuelistPassID(const USER_DUELIST_INFO& user);
bool HasPass(const USER_DUELIST_INFO& user, int32_t pass);

// --- levels
bool IsMaxLevel(const USER_DUELIST_INFO& user);
int32_t GetNextPoint(const USER_DUELIST_INFO& user);  // how many points the next level needs
// How many of them the player has; at the last level all.
int32_t GetShownPoint(const USER_DUELIST_INFO& user);
float GetPointValue01(const USER_DUELIST_INFO& user);  // the same as a part of them, 0 to 1
// The price of the missing points; -1 if they can't be bought.
int64_t GetLevelUpPrice(const USER_DUELIST_INFO& user);
// Whether there is a pass to be shown; the season's last second still counts.
bool CanShow(const USER_DUELIST_INFO& user, int64_t seasonEnd);

std::vector<const DUELIST_PASS_REWARD_INFO*> levelsOf(const USER_DUELIST_INFO& user);  // of the season
const DUELIST_PASS_INFO* termsOf(const USER_DUELIST_INFO& user);                       // null for none

// --- rewards
int32_t GetRewardLevel(const USER_DUELIST_INFO& user, int32_t pass);  // up to which the rewards were taken
bool IsComplete(const USER_DUELIST_INFO& user, int32_t pass, int32_t level);
bool CanReceive(const USER_DUELIST_INFO& user, int32_t pass, int32_t level);
int32_t GetCanReceiveRewardCount(const USER_DUELIST_INFO& user);
inline bool CanReceiveRewardAll(const USER_DUELIST_INFO& user) { return GetCanReceiveRewardCount(user) > 0; }

// A mission of the duelist guide, in the form that texts and rows take.
MissionInfo ToMissionInfo(const DUELIST_GUIDE_MISSION_INFO& guide);

}  // namespace ExtensionDefine
