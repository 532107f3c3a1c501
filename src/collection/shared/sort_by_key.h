// Sorts a list by keys that cost look-ups in tables: each key is worked out once, not at every comparison.
// Entries with equal keys keep their order.
//
//   collection::sortByKey(cards, [](const Card& card) { return std::tuple(gradeOf(card), card->seq()); });
#pragma once

#include <algorithm>
#include <type_traits>
#include <utility>
#include <vector>

namespace collection {

template <class Entry, class KeyOf>
void sortByKey(std::vector<Entry>& list, KeyOf keyOf) {
  using Key = std::invoke_result_t<KeyOf&, const Entry&>;
  std::vector<std::pair<Key, Entry>> keyed;
  keyed.reserve(list.size());
  for (const Entry& entry : list) keyed.emplace_back(keyOf(entry), entry);
  std::ranges::stable_sort(keyed, {}, &std::pair<Key, Entry>::first);
  for (size_t i = 0; i < list.size(); ++i) list[i] = std::move(keyed[i].second);
}

}  // namespace collection
