// What a tournament means for the rest of the game.
#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>

struct SCHEDULE_FINAL_TOURNAMENT_TIME_INFO;

namespace util {
// A ranked match of two teams takes twelve minutes if nobody hesitates. Who is in one can't be called.
constexpr int64_t longestMatch = 1200;  // seconds
// In any contest: it begins within so many seconds, or can be joined now.
struct OwnMatch {
  int64_t begin = 0, joinsEnd = 0;
};
std::optional<OwnMatch> ownMatchNear(int64_t soon = longestMatch);
inline bool isOwnMatchNear(int64_t soon = longestMatch) { return ownMatchNear(soon).has_value(); }
// A cup counts its stages down to the final, which is 1, and its rounds up from 1.
constexpr int32_t roundOfStage(int32_t stage, int32_t stages) { return stages - stage + 1; }
// The player's place in the team tag group that the servers have told last; -1 if it isn't their own. Who has no group
// is shown the first one.
int32_t placeInTeamTag();
int64_t GetFTLimitTime();  // when the final tournament goes on for the player; 0 when nothing is ahead
// Until when a game of the final, counted from 0, can be joined. Spectators have a little longer, until the
// match that they can watch has begun.
int64_t finalJoinsEnd(const SCHEDULE_FINAL_TOURNAMENT_TIME_INFO& times, size_t game, bool plays);
}  // namespace util
