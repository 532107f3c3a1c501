#include "match/board/map_music.h"

#include "core/sound_manager.h"
#include "data/records/rows_map.h"

std::string mapTrack(const MAP_SKIN_INFO& skin, std::string_view ending) {
  return "Sound/" + skin.mapBGMName.str() + std::string(ending);
}

void fadeToMapTrack(const MAP_SKIN_INFO& skin, std::string_view ending) {
  SoundManager::Play({.soundName = mapTrack(skin, ending), .isBGM = true, .isFadeOut = true});
}
