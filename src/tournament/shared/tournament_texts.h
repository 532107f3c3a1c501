// How the screens of several tournaments name things.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

struct LEAGUE_TOURNAMENT_COMMON_INFO;

std::string matchTimeText(int64_t time);  // "2026-12-28 18:30", where the player lives

// That a player whose match begins has to come within so many seconds; empty without a limit.
std::string joiningText(std::string_view key, int64_t seconds);

// For what is told outside of a contest's own screens: others may be on, too.
std::string toldOf(const std::string& contest, std::string_view key);

// --- the cup. Its rounds count up while its stages count down.
std::string cupTitle();           // empty without a cup
int32_t cupRound(int32_t stage);  // 0 without a cup
std::string cupRoundTitle(int32_t stage, int32_t group);

// --- the league tournament. Its rounds are called by their players.
int32_t playersInStage(int32_t stage);  // stages count down to 1, the final
bool isLimitedLeague();
std::string leagueTitle();
// Its name, description and rules; null when there are none.
const LEAGUE_TOURNAMENT_COMMON_INFO* leagueTexts();

std::string finalTitle();  // empty without a final
