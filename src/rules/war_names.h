// What the kinds of war are called.
#pragma once

#include <string_view>

#include "rules/match_settings.h"

// The text with the name of this kind of war, or of the arena.
constexpr std::string_view warNameKey(SELECT_PLAY_TYPE::Type war) {
  if (war == SELECT_PLAY_TYPE::MATCHUP_ARENA) return "war_matchup_arena";
  return war == SELECT_PLAY_TYPE::NATIONAL_WAR_TEAM ? "war_fb_name" : "national_title";
}
