// Shuffles lists, and looks into lists and maps where a missing element reads as an empty one. Nothing in the game
// uses `Get`.
#pragma once

#include <algorithm>
#include <cstdint>
#include <type_traits>

#include "engine/random.h"

namespace ListEx {

template <class List>
  requires requires(const List& list) {
    list[0];
    list.size();
  } && (!requires { typename List::mapped_type; })
auto Get(const List& list, int64_t index) {
  using Element = std::decay_t<decltype(list[0])>;
  return index >= 0 && index < static_cast<int64_t>(list.size()) ? list[index] : Element();
}

template <class Map>
typename Map::mapped_type Get(const Map& map, const typename Map::key_type& key) {
  const auto found = map.find(key);
  return found != map.end() ? found->second : typename Map::mapped_type();
}

template <class List>
void Shuffle(List& list) {
  for (int count = static_cast<int>(list.size()); count > 1; --count)
    std::swap(list[engine::random::range(0, count)], list[count - 1]);
}

}  // namespace ListEx
