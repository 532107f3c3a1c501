// Where the events and seasons stand, by the server's clock, and the landmarks of the ladder's best players.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct GuildWeekRankInfo;
struct TimeWindow;

namespace util {

constexpr bool CheckInTime(int64_t start, int64_t end, int64_t t) { return start <= t && t < end; }

bool IsUniverseTime();
std::vector<TimeWindow> guildMatchTimes(const GuildWeekRankInfo& week);  // none: it is open all week
int64_t guildRewardTime(const GuildWeekRankInfo& week);  // when the ranks of its matches are paid

// Up to a day it is written as 01:02:03, and longer times in days, with the text of `daysKey`.
std::string GetRemainTime(int64_t seconds, std::string_view daysKey = {});

bool IsNeedLadderRankRewardRequest();  // a round has ended whose reward was not asked for
void SendGetLadderRankerInfo();        // loads the best players of the last season for the loading screen

// The best players of the ladder have landmarks of their own. An option decides whether players see their own
// one.
std::string ChangeRankerLandMark(std::string landmark, int32_t ladderType, int32_t rank, bool isMyInfo);

}  // namespace util
