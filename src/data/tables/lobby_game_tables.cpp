/*
 * Finds the rows that the lobby's games and season levels pay or show. Some lookups go by key; the
 * others scan a table for the last row whose threshold has been reached or the first one still
 * ahead, which relies on thresholds rising from row to row. Where nothing fits, the scans give
 * null, or 0 for a streak's id. Season levels are places in their table, counted from 1.
 */
#include "data/tables/lobby_game_tables.h"

#include "data/records/rows_attendance.h"
#include "data/records/rows_event.h"
#include "data/records/rows_lobby_event.h"
#include "data/records/rows_minigame.h"
#include "data/records/rows_mission.h"
#include "data/tables/reached_level.h"
#include "data/tables/table_reading.h"

using data::by;
using data::firstWhere;
using data::lastWhere;

// The field given to `by` is the key that the lookups below pass to find, so the key of
// GetTeamTagRewardInfo, for one, is a number of points.
LobbyGameTables::LobbyGameTables()
    : _minigameGradeToHPList(by<&MinigameGradeToHP::grade>),
      _minigameBlockInfo(by<&MinigameBlock::id>),
      _minigamePresetInfo(by<&MinigamePreset::id>),
      _minigameItemInfo(by<&MinigameItem::id>),
      _dicMiniGamePenaltyScore(by<&MINIGAME_PENALTY_SCORE::chracter_grade>),
      UpdownRewards(by<&UPDOWN_REWARD_INFO::_rewardType>),
      _dicSteppingStoneRewardInfo(by<&STEPPING_STONE_REWARD_INFO::id>),
      _dicTeamTagRewardInfos(by<&TEAM_TAG_REWARD_INFO::_point>),
      _dicMissionBettingInfo(by<&MissionBettingInfo::Id>) {
  _minigameSetting.keepFirst();
}

LobbyGameTables::~LobbyGameTables() = default;

const MINIGAME_FINAL_REWARD_INFO* LobbyGameTables::GetMinigameFinalReward(int32_t index, int32_t step) const {
  // The last row that fits is the highest step reached, as long as limits rise within an index. A
  // step below the first limit finds nothing.
  return lastWhere(_minigameFinalRewardMap.find(index),
                   [&](const MINIGAME_FINAL_REWARD_INFO& row) { return row.limitFinalStep <= step; });
}

const MINIGAME_PENALTY_REWARD* LobbyGameTables::GetMinigamePenaltyReward(int32_t index, int32_t score) const {
  // Days may be mixed in the table, but the scores of one day have to rise: with 100, 200 and 300
  // for a day, a score of 250 gets the row of 200.
  return lastWhere(_listMiniGamePenaltyReward, [&](const MINIGAME_PENALTY_REWARD& row) {
    return row.day_of_week == index && row.score <= score;
  });
}

const MINIGAME_PENALTY_SCORE* LobbyGameTables::GetMinigamePenaltyScore(int32_t charGrade) const {
  return _dicMiniGamePenaltyScore.find(charGrade);
}

const REWARD_ITEM_INFO* LobbyGameTables::GetRPSRewardInfo(int32_t winType) const {
  const auto* row =
      firstWhere(_listRPSRewardInfo, [&](const RPS_REWARD_INFO& reward) { return reward._id == winType; });
  return row ? &row->_rewardInfo : nullptr;
}

int32_t LobbyGameTables::GetRPSStreakID(int32_t winCount) const {
  const auto* bonus =
      lastWhere(_listRPSBonusInfo, [&](const RPS_BONUS_INFO& row) { return row._winCount <= winCount; });
  // This is the row's own id, not its place: with bonuses 7, 8 and 9 at 3, 5 and 10 wins, 5 wins
  // give 8.
  return bonus ? bonus->_id : 0;
}

float LobbyGameTables::GetRPSStreakValue(int32_t winCount) const {
  constexpr float step = 0.33f;  // of the gauge, up to each bonus
  const auto& bonuses = _listRPSBonusInfo;
  if (bonuses.empty()) return 0;
  const auto* reached =
      lastWhere(bonuses, [&](const RPS_BONUS_INFO& row) { return row._winCount <= winCount; });
  // The distance from the first row, plus one, is the number of bonuses reached and also the place
  // of the next one.
  const int64_t reachedCount = reached ? reached - bonuses.begin() + 1 : 0;
  // Returning here keeps the place below inside the table, and fills the gauge to exactly 1 where
  // three steps would give 0.99.
  if (reachedCount == std::ssize(bonuses)) return 1;
  const int32_t from = reached ? reached->_winCount : 0;
  const int32_t to = bonuses[reachedCount]._winCount;
  // The next bonus lies above winCount and the reached one doesn't, so the divisor is positive for
  // counts from 0 on. With bonuses at 3, 5 and 10, 7 wins are 2 of the 5 towards the third: 0.33 *
  // (2 + 0.4) = 0.792.
  const float towardsNext = static_cast<float>(winCount - from) / static_cast<float>(to - from);
  return step * (static_cast<float>(reachedCount) + towardsNext);
}

const STEPPING_STONE_REWARD_INFO* LobbyGameTables::GetSteppingStoneReward(int32_t key) const {
  return _dicSteppingStoneRewardInfo.find(key);
}

const TEAM_TAG_REWARD_INFO* LobbyGameTables::GetTeamTagRewardInfo(int32_t key) const {
  return _dicTeamTagRewardInfos.find(key);
}

const MissionBettingInfo* LobbyGameTables::GetMissionBettingInfo(int32_t id) const {
  return _dicMissionBettingInfo.find(id);
}

const MissionBettingInfo* LobbyGameTables::GetMissionBettingInfoBySlotId(int32_t slotId) const {
  // Missions can share a slot; this takes the first one met, while GetMissionBettingList gathers
  // them all.
  return firstWhere(_dicMissionBettingInfo,
                    [&](const MissionBettingInfo& mission) { return mission.Slot == slotId; });
}

std::vector<const MissionBettingInfo*> LobbyGameTables::GetMissionBettingList(int32_t slotId) const {
  return data::allWhere(_dicMissionBettingInfo,
                        [&](const MissionBettingInfo& mission) { return mission.Slot == slotId; });
}

int32_t LobbyGameTables::ExpToUserGamblerLevel(int64_t exp) const {
  return data::reachedLevel(_listGamblerInfo, exp);
}

int32_t LobbyGameTables::GetMaxUserGamblerLevel() const {
  return static_cast<int32_t>(_listGamblerInfo.size());
}

const GAMBLER_INFO* LobbyGameTables::GetUserGamblerInfo(int32_t level) const {
  // Level 1 is at place 0. Widening before the subtraction keeps even the lowest int32_t from
  // overflowing.
  return _listGamblerInfo.at(int64_t{level} - 1);
}

const GAMBLER_INFO* LobbyGameTables::GetNextUserGamblerLevelInfo(int64_t curExp) const {
  const auto* next =
      firstWhere(_listGamblerInfo, [&](const GAMBLER_INFO& level) { return level.limitExp > curExp; });
  // The last level is held back even when it is next. With limits 0, 100 and 300, experience 0
  // gives level 2, but 150 gives null because only level 3 is left.
  return next && next != GetUserGamblerInfo(GetMaxUserGamblerLevel()) ? next : nullptr;
}

const GAMBLER_INFO* LobbyGameTables::GetNextUserGamblerInfo(int64_t curExp) const {
  // Levels without a reward are skipped and the last level may be returned: if only level 3 of
  // those limits pays, experience 50 already points to it, past level 2.
  return firstWhere(_listGamblerInfo, [&](const GAMBLER_INFO& level) {
    return level.limitExp > curExp && level.rewardItemInfo.reward_ItemType > 0;
  });
}
