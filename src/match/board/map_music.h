// The music that belongs to a map's look: tracks whose names differ in their endings, "_1", "_2" and so on.
#pragma once

#include <string>

struct MAP_SKIN_INFO;

std::string mapTrack(const MAP_SKIN_INFO& skin, std::string_view ending);
void fadeToMapTrack(const MAP_SKIN_INFO& skin, std::string_view ending);  // from what plays now
