// Pictures that contain words.
#pragma once

#include <string>
#include <string_view>

#include "engine/object.h"

// The player's language in the names of folders and atlases with pictures: "en", or "local" for Korean.
std::string_view pictureLanguage();

// The folder with the pictures of the player's language: "Sprite_en".
std::string_view localisedSpriteFolder();

// The path of such a picture, named "/loading_tip/a": the common one where the player's language has none.
std::string localisedPicture(std::string_view name);

// Replaces every picture in the scene on or below `obj` by that of the player's language, if there is one.
void AdjustSpriteRendererLocalizing(engine::Object& obj);
