// Small fixed groupings that no table holds.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace util {

// The colours of the players in the names of pictures, by colour index: "ingame_frame_character_blue".
inline constexpr std::array<std::string_view, 4> NormalColorName{"red", "blue", "green", "yellow"},
    TeamColorName{"red", "pink", "blue", "skyblue"};

inline constexpr int32_t podium = 3;  // the ranks with a medal

bool IsSkillCardPairGroup(int32_t left, int32_t right);  // the two SKILL_TYPEs count as one card
int32_t GetDuelistGuideType(int32_t group);              // a Define::DUELIST_GUIDE_TYPES

}  // namespace util
