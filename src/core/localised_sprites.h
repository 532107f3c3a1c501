// Pictures in the scene that contain words.
#pragma once

#include <string_view>

#include "engine/object.h"

// The folder with the pictures of the player's language: "Sprite_en".
std::string_view localisedSpriteFolder();

// Replaces every picture on or below `obj` by that of the player's language, if there is one.
void AdjustSpriteRendererLocalizing(engine::Object& obj);
