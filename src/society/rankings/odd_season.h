// The odd ranking as the servers have told it: its season, and the player's part in it.
#pragma once

#include "app/rank_requests.h"
#include "core/game_state.h"
#include "core/time_window.h"
#include "data/records/lobby_events.h"
#include "data/records/season_schedules.h"
#include "net/game/wire.h"

struct OddSeason {
  // When matches are played, when their points are shown, and when rewards can be had. None includes its end.
  TimeWindow matches() const { return {OddRankingSchedule.runStartTime, OddRankingSchedule.runEndTime}; }
  TimeWindow points() const { return {OddRankingSchedule.runStartTime, OddRankingSchedule.coolEndTime}; }
  TimeWindow rewards() const {
    return {OddRankingSchedule.rewardStartTime, OddRankingSchedule.rewardEndTime};
  }
  bool isRewardDue() const;
  // What follows once the ranking's list has come.
  enum class Step { askForReward, showList, showWithoutList };
  Step afterList(int64_t entries) const;

  ODD_RANK_SCHEDULE OddRankingSchedule;
  USER_ODD_RANK_INFO UserOddRankingInfo{.group = -1};
};
inline OddSeason& oddSeason() { return gameState<OddSeason>(); }

web::Sent<PacketReceiveGetOddRankListPacket> askOddRankList();  // for the list of the player's group

namespace util {
bool IsOpenOddRankingPopupTime();  // from the first match to the end of the rewards
bool IsOddRankingNew();  // until the ranking of this season is opened, and again while its reward waits
}  // namespace util

namespace NetworkProcess {
net::Sent Send_CG_ODD_RANK_REWARD();
}  // namespace NetworkProcess
