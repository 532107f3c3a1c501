// The lists in which the player's items are kept. They also note each change, which tells the collections to
// count again.
#pragma once

#include <algorithm>
#include <list>
#include <map>
#include <stdexcept>
#include <vector>

// Set by each change, and cleared by the collections once they have counted again.
inline bool ownedItemsChanged = false;

template <class T>
class CustomList : public std::vector<T> {
 public:
  using std::vector<T>::vector;

  void Add(T item) {
    this->push_back(std::move(item));
    ownedItemsChanged = true;
  }
  void Remove(const T& item) {
    const auto found = std::find(this->begin(), this->end(), item);
    if (found != this->end()) this->erase(found);
    ownedItemsChanged = true;
  }
  void RemoveAt(size_t index) {
    this->at(index);  // throws when there is none
    this->erase(this->begin() + index);
    ownedItemsChanged = true;
  }
};

// A map that keeps the order in which its entries were added, because the next page of items is asked for by
// the last entry. Entries keep their address until they are removed.
template <class Key, class Value>
class CustomDictionary {
  using Entries = std::list<std::pair<const Key, Value>>;

 public:
  using key_type = Key;
  using mapped_type = Value;
  using value_type = Entries::value_type;

  CustomDictionary() = default;
  CustomDictionary(const CustomDictionary& other) {
    for (const auto& [key, value] : other) append(key, value);
  }
  CustomDictionary(CustomDictionary&&) = default;
  CustomDictionary& operator=(CustomDictionary other) {
    entries_.swap(other.entries_);
    byKey_.swap(other.byKey_);
    return *this;
  }

  // A key that is there already is an error of the caller.
  void Add(const Key& key, Value value) {
    if (contains(key)) throw std::invalid_argument("the item is there already");
    append(key, std::move(value));
    ownedItemsChanged = true;
  }
  void Remove(const Key& key) {
    erase(key);
    ownedItemsChanged = true;
  }

  // --- none of these counts as a change
  Value& operator[](const Key& key) { return contains(key) ? at(key) : append(key, Value()); }
  void erase(const Key& key) {
    const auto found = byKey_.find(key);
    if (found == byKey_.end()) return;
    entries_.erase(found->second);
    byKey_.erase(found);
  }
  void clear() { *this = {}; }

  bool contains(const Key& key) const { return byKey_.contains(key); }
  Value& at(const Key& key) { return byKey_.at(key)->second; }
  const Value& at(const Key& key) const { return byKey_.at(key)->second; }
  Entries::iterator find(const Key& key) { return contains(key) ? byKey_.at(key) : end(); }
  Entries::const_iterator find(const Key& key) const {
    return const_cast<CustomDictionary*>(this)->find(key);
  }
  size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  const value_type& back() const { return entries_.back(); }
  auto begin() { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }

 private:
  Value& append(const Key& key, Value value) {
    const auto entry = entries_.emplace(entries_.end(), key, std::move(value));
    byKey_[key] = entry;
    return entry->second;
  }

  Entries entries_;
  std::map<Key, typename Entries::iterator> byKey_;
};
