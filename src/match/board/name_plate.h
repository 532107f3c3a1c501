// What stands with a player's name: the plate below it and the frame of the portrait, which have the player's
// colour, and the guild.
#pragma once

#include "data/records/user_account.h"
#include "match/board/stage_parts.h"
#include "match/team_colors.h"
#include "rules/fixed_groups.h"

// As `colorNameOf` has it, for who knows the player's colour.
inline std::string colorName(int32_t colorIndex) {
  const auto& names = IsTeamMatch() ? util::TeamColorName : util::NormalColorName;
  return std::string(names.at(std::clamp(colorIndex, 0, 3)));
}

inline std::string namePlate(const std::string& color) { return "ingame_img_player_name_" + color; }
inline std::string portraitFrame(const std::string& color) { return "ingame_frame_character_" + color; }

inline std::string namePlateOf(const MatchStage& stage, int64_t playerID) {
  return namePlate(colorNameOf(stage, playerID));
}

// "(guild)", or nothing for a player without one. The guilds of computers have a name, but no number.
inline std::string guildInBrackets(const USER_INFO& user) {
  const bool isInOne = !user.guildName.empty() && (user.guildSeq > 0 || user.accountSeq < 0);
  return isInOne ? "(" + user.guildName.str() + ")" : "";
}
