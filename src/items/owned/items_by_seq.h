// Items in the order in which they came. Each is also found by the number that the server gave it.
#pragma once

#include <memory>

#include "core/owned_items.h"

template <class Item>
class ItemsBySeq {
 public:
  const CustomList<std::shared_ptr<Item>>& list() const { return list_; }

  std::shared_ptr<Item> find(int64_t seq) const {
    const auto found = bySeq_.find(seq);
    return found == bySeq_.end() ? nullptr : found->second;
  }
  std::shared_ptr<Item> findIf(auto test) const {
    const auto found = std::ranges::find_if(list_, [&](const auto& item) { return test(*item); });
    return found == list_.end() ? nullptr : *found;
  }

  void add(int64_t seq, std::shared_ptr<Item> item) {
    bySeq_.emplace(seq, item);
    list_.Add(std::move(item));
  }
  void remove(int64_t seq) {
    if (const auto held = bySeq_.extract(seq)) list_.Remove(held.mapped());
  }
  // The new one stands where the old one stood.
  void replace(int64_t seq, std::shared_ptr<Item> item) {
    std::shared_ptr<Item>& held = bySeq_.at(seq);
    *std::ranges::find(list_, held) = item;
    held = std::move(item);
    ownedItemsChanged = true;
  }

 private:
  CustomList<std::shared_ptr<Item>> list_;
  std::map<int64_t, std::shared_ptr<Item>> bySeq_;
};
