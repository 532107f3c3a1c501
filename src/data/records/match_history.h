// A player's standing across matches: ladder, totals, last results, leagues.
#pragma once

#include "data/records/codec.h"
#include "data/records/define.h"

// Packed field by field into 16 bytes, 4 + 4 + 8.
struct PLAYTYPE_RESULT {
  int32_t playtype = 0;  // Define::PLAY_TYPE
  int32_t result = 0;
  int64_t earnedVey = 0;
  void fields(auto&& f) { FIELDS(playtype, result, earnedVey); }
};

// The current ladder, the ladder reward, the totals and the last match stand side by side here as
// they were sent. Nothing in the record works one out from another.
struct USER_GAME_RECORD {
  // After them a player has a grade in the ladder.
  static constexpr int32_t placementMatches = Define::MAX_LADDER_BATCH_PLAY_COUNT;

  int32_t ladder_grade = 0;  // Define::RANK_LADDER_GROUP_GRADE
  int32_t ladderType = 0;    // Define::LADDER_TYPE_NEWBIE or LADDER_TYPE_NORMAL
  int64_t ladderWinCount = 0;
  int64_t ladderLoseCount = 0;
  int64_t ladderPlayCount = 0;
  int64_t ladder_point = 0;
  int64_t ladderPointReward = 0;
  int32_t ladderSeason = 0;
  int32_t ladderRound = 0;
  int32_t ladderBan = 0;
  // The reward has its own type, season, round and grade, so it can belong to another season than
  // ladderSeason.
  int32_t rewardLadderType = 0;
  int32_t rewardLadderSeason = 0;
  int32_t rewardLadderRound = 0;
  int32_t rewardLadderGrade = 0;
  int32_t rewardLadderRank = 0;
  int64_t rewardLadderLp = 0;
  int64_t rewardBatchLP = 0;
  int32_t guageValue = 0;
  int32_t guageCount = 0;
  int64_t guageLimitTime = 0;
  int64_t maxRankPoint = 0;
  int64_t totalWin = 0;
  int64_t totalLose = 0;
  int64_t continuous_master_win = 0;
  int64_t continuous_master_lose = 0;
  int32_t lastType = 0;
  int32_t lastWin = 0;
  int32_t lastGameType = 0;
  int64_t lastVeyValue = 0;
  int64_t lastGainEXP = 0;
  int64_t lastGainGuildPoint = 0;
  int32_t lastGainDropRewardCount = 0;
  int32_t matchScore = 0;
  int64_t recovery_able_vey = 0;
  // A fixed number of places, so the encoded record has the same length however many matches were
  // played. Unused places hold zeros.
  std::array<PLAYTYPE_RESULT, 10> recent_playtype_result;  // the last ten matches

  // True for a normal ladder with 0 to placementMatches - 1 games played. A newbie ladder gives
  // false whatever its count.
  bool isBeingPlaced() const {
    return ladderType == Define::LADDER_TYPE_NORMAL && ladderPlayCount < placementMatches;
  }

  void fields(auto&& f) {
    // The order of this list is the order of the bytes. A new member needs a place in it too, or
    // it keeps its default after decoding.
    FIELDS(ladder_grade, ladderType, ladderWinCount, ladderLoseCount, ladderPlayCount, ladder_point,
           ladderPointReward, ladderSeason, ladderRound, ladderBan, rewardLadderType, rewardLadderSeason,
           rewardLadderRound, rewardLadderGrade, rewardLadderRank, rewardLadderLp, rewardBatchLP, guageValue,
           guageCount, guageLimitTime, maxRankPoint, totalWin, totalLose, continuous_master_win,
           continuous_master_lose, lastType, lastWin, lastGameType, lastVeyValue, lastGainEXP,
           lastGainGuildPoint, lastGainDropRewardCount, matchScore, recovery_able_vey,
           recent_playtype_result);
    // Runs after the list, when the grade has arrived, and only on reading, so encoding sends the
    // grade as it stands. A sent 0 or -3 becomes bronze, which is 8, while 3 stays 3.
    if (f.reading && ladder_grade <= 0)
      ladder_grade = Define::RANK_LADDER_GROUP_GRADE::RANK_LADDER_GROUP_BRONZE;
  }
};

// game_count is sent by itself and is not added up from win and lose.
struct USER_INTER_LEAGUE_DATA {
  int32_t league_id = 0;
  int64_t account_seq = 0;
  int32_t nation = 0;
  int32_t game_count = 0;
  int32_t win = 0;
  int32_t lose = 0;
  void fields(auto&& f) { FIELDS(league_id, account_seq, nation, game_count, win, lose); }
};

// The same values as USER_INTER_LEAGUE_DATA with the rank in front. That moves the rest by 4
// bytes, so the bytes of one cannot be decoded as the other.
struct USER_INTER_LEAGUE_DATA_RANK {
  int32_t rank = 0;
  int32_t league_id = 0;
  int64_t account_seq = 0;
  int32_t nation = 0;
  int32_t game_count = 0;
  int32_t win = 0;
  int32_t lose = 0;
  void fields(auto&& f) { FIELDS(rank, league_id, account_seq, nation, game_count, win, lose); }
};
