// Tables name an effect by its template below "Effect/Prefab/skill/", or by its whole path.
#pragma once

#include <string>

constexpr bool isWholePath(std::string_view effect) { return effect.find('/') != effect.npos; }
inline std::string effectPath(const std::string& effect) {
  return isWholePath(effect) ? effect : "Effect/Prefab/skill/" + effect;
}
