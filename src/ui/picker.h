// What the player has chosen of many things: materials, things to sell, friends to invite.
//
//   Picker<int64_t> materials{5, [] { return Refusal::toast("ENCHANT_FULL"); }};
//   materials.whyNot = [](int64_t seq) { return whyNotUse(seq); };
//   materials.changed = [this] { rows.refresh(), showCost(); };
//   rows.tapped = [this](const Card& card) { materials.toggle(card.seq); };
#pragma once

#include <algorithm>
#include <vector>

#include "ui/questions.h"

template <class T>
class Picker {
 public:
  // Without `full`, a choice beyond the cap is refused silently, but with a cap of 1 it replaces the last
  // choice.
  explicit Picker(size_t cap, std::function<Refusal()> full = {}) : cap_(cap), full_(std::move(full)) {}

  std::function<Refusal(const T&)> whyNot;  // what speaks against this one
  std::function<void()> changed;

  const std::vector<T>& items() const { return items_; }  // in the order chosen
  size_t size() const { return items_.size(); }
  bool empty() const { return items_.empty(); }
  bool isFull() const { return items_.size() >= cap_; }
  bool contains(const T& item) const { return count(item) != 0; }
  size_t count(const T& item) const { return std::ranges::count(items_, item); }

  Refusal whyNotAdd(const T& item) const {
    if (whyNot)
      if (Refusal refusal = whyNot(item)) return refusal;
    if (!isFull() || replaces()) return {};
    return full_ ? full_() : Refusal::silent();
  }
  // Tells the player when it is refused. One of a stack may be added several times.
  bool add(T item) {
    if (refused(whyNotAdd(item))) return false;
    if (replaces()) items_.clear();
    items_.push_back(std::move(item));
    tell();
    return true;
  }
  bool remove(const T& item) {  // the one of them that was added last
    const auto found = std::find(items_.rbegin(), items_.rend(), item);
    if (found == items_.rend()) return false;
    items_.erase(std::next(found).base());
    tell();
    return true;
  }
  bool toggle(const T& item) { return contains(item) ? remove(item) : add(item); }
  // "Choose for me": those that are allowed and not chosen yet, until it is full, without a word.
  void fill(const auto& candidates) {
    for (const T& item : candidates)
      if (!isFull() && !contains(item) && !whyNotAdd(item)) items_.push_back(item);
    tell();
  }
  void clear() {
    items_.clear();
    tell();
  }
  void setCap(size_t cap) {  // the last ones chosen make room
    cap_ = cap;
    if (items_.size() <= cap) return;
    items_.erase(items_.begin() + static_cast<ptrdiff_t>(cap), items_.end());
    tell();
  }

 private:
  bool replaces() const { return cap_ == 1 && !full_; }
  void tell() const {
    if (changed) changed();
  }

  std::vector<T> items_;
  size_t cap_;
  std::function<Refusal()> full_;
};
