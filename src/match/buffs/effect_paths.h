// Tables name an effect by its template below "Effect/Prefab/skill/", or by its whole path.
#pragma once

#include <string_view>

constexpr bool isWholePath(std::string_view effect) { return effect.find('/') != effect.npos; }
