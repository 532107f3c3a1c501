// The paths of a character's pictures. The default character's stands in for a missing one.
#pragma once

#include <string>
#include <string_view>

struct ITEM_CHARACTER;

std::string portraitOf(const ITEM_CHARACTER& character);       // the face
std::string largePortraitOf(const ITEM_CHARACTER& character);  // the whole figure

// Stands for a player or a character of whom nothing is known.
inline constexpr std::string_view unknownPortrait = "Sprite/ingame_portrait/ingame_Img_user_00";
