// The picture of a map in lists and settings.
#pragma once

#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "text/icon_texts.h"

inline std::string mapPicture(const MAP_BASE_INFO& map) {
  return IconTexts::GetFullTextureName(UITEXTURE_PATH_TYPE::MAP_ICON, map.spritePath.view());
}
// A greater one for waiting rooms, if the map has it.
inline std::string roomPicture(const MAP_BASE_INFO& map) {
  const std::string own = "Sprite/" + map.spritePath.str() + "_room";
  return engine::assets::exists(own) ? own : mapPicture(map);
}
