// Where the events and seasons stand, by the server's clock.
#pragma once

#include <cstdint>
#include <string>

struct LpBurning {
  enum State : int32_t { off, withinTheHour, burning };
};

namespace util {

constexpr bool CheckInTime(int64_t start, int64_t end, int64_t t) { return start <= t && t < end; }

bool IsTenTenEventTime();
bool IsOpenOddRankingPopupTime();
LpBurning::State LpBurningState();
bool IsUniverseTime();

// Up to a day as 01:02:03, then in days by the text of that key.
std::string GetRemainTime(int64_t seconds, std::string_view daysKey = {});

bool IsNeedLadderRankRewardRequest();  // a round has ended whose reward was not asked for
void SendGetLadderRankerInfo();        // the best of the season before, for the loading screen

// The best of the ladder have landmarks of their own; whether one sees one's own is an option.
std::string ChangeRankerLandMark(std::string landmark, int32_t ladderType, int32_t rank, bool isMyInfo);

}  // namespace util
