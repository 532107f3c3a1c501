// The picture of a map in lists and settings.
#pragma once

#include "data/records/rows_map.h"
#include "text/icon_texts.h"

inline std::string mapPicture(const MAP_BASE_INFO& map) {
  return IconTexts::GetFullTextureName(UITEXTURE_PATH_TYPE::MAP_ICON, map.spritePath.view());
}
