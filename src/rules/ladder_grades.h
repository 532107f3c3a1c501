// The grades of the ladder, and the steps of points that lead through them.
#pragma once

#include <cstdint>
#include <string>

struct LADDER_POINT_REWARD;
struct Refusal;
struct USER_GAME_RECORD;

namespace ladder {

bool IsSubGradeActive(int32_t grade);
bool IsCurrentSubGradeActive();
bool IsLadderNewbie();
bool isBanned();  // the player is shut out of what belongs to the ladder
Refusal whyIsBanned();
Refusal whyNoGuildMatch(int64_t ladderMatches);  // of one who has played so many: the placement comes first
Refusal whyNotVeyMall();  // which players who are still being placed can't enter either
int32_t shownGrade(const USER_GAME_RECORD& record);  // the placement's own until its matches are played
bool hasLeagueGrade();  // the player's grade is one of those that the league tournament knows
int32_t subGradeAt(int32_t grade, int32_t season, int64_t ladderPoint);  // 0 for none
int32_t CurrentLadderSubGrade();
int64_t newbieSeasonEnd();  // of the beginners' ladder; 0 while no round is known, and between two seasons
int32_t lastNumberedRank(int32_t ladderType);  // later ranks are shown as a share of all players
// "12.34%"; "100%" without points, "-" without a rank.
std::string shareText(int64_t rank, int64_t people, int64_t points);

// The step of the ladder that holds the points, and the one above it. The last step is followed by itself.
// Null for a season without steps.
const LADDER_POINT_REWARD* GetLadderPointRewardInfo(int32_t season, int64_t ladderPoint);
const LADDER_POINT_REWARD* NextLadderPointRewardInfo(int32_t season, int64_t ladderPoint);

int32_t GetHardcoreRewardSeason(int32_t season);  // the season whose rewards are paid in `season`; -1: none
int32_t hardcoreRankLimit(int32_t season, int32_t withoutRewards);  // the last rank with a reward of its own

}  // namespace ladder
