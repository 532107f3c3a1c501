// The plate below a player's name and the frame of the portrait have the player's colour.
#pragma once

#include "match/board/stage_parts.h"

inline std::string namePlate(const std::string& color) { return "ingame_img_player_name_" + color; }
inline std::string portraitFrame(const std::string& color) { return "ingame_frame_character_" + color; }

inline std::string namePlateOf(const MatchStage& stage, int64_t playerID) {
  return namePlate(colorNameOf(stage, playerID));
}
