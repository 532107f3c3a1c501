// The paths of a character's pictures. The default character's stands in for a missing one.
#pragma once

#include <string>

struct ITEM_CHARACTER;

std::string portraitOf(const ITEM_CHARACTER& character);       // the face
std::string largePortraitOf(const ITEM_CHARACTER& character);  // the whole figure
