#include "tournament/shared/tournament_texts.h"

#include "app/tournament_state.h"
#include "core/dates.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "rules/tournament_rules.h"
#include "text/text_of.h"

std::string matchTimeText(int64_t time) {
  constexpr size_t untilMinutes = 16;  // without the seconds
  const int64_t local = TimeManager::ToUTCTime(TimeManager::ToLocalTime(time));
  return data::dateText(local).substr(0, untilMinutes);
}

std::string joiningText(std::string_view key, int64_t seconds) {
  return seconds > 0 ? text::of(key, seconds) : "";
}

std::string toldOf(const std::string& contest, std::string_view key) {
  return (contest.empty() ? "" : contest + "\n") + text::of(key);
}

std::string cupTitle() { return cup().info ? text::of(cup().info->sName.str()) : ""; }

int32_t cupRound(int32_t stage) {
  return cup().info ? util::roundOfStage(stage, cup().info->maxStageCount) : 0;
}

std::string cupRoundTitle(int32_t stage, int32_t group) {
  return text::of("Tournament_34", cupRound(stage), group);
}

int32_t playersInStage(int32_t stage) { return 1 << std::clamp(stage, 0, 30); }

bool isLimitedLeague() { return league().limitMode != LEAGUE_TOURNAMENT_LIMIT_MODE::LG_NONE; }

std::string leagueTitle() {
  return text::of(isLimitedLeague() ? "limit_tournament" : "league_tournament_title");
}

const LEAGUE_TOURNAMENT_COMMON_INFO* leagueTexts() {
  return tables()._leagueTournamentCommonMap.find(league().limitMode);
}

std::string finalTitle() { return finals()._info ? text::of(finals()._info->sName.str()) : ""; }
