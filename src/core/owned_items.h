// The lists in which the player's items are kept. Whoever counts collections sees from them that something
// came or went.
#pragma once

#include <algorithm>
#include <unordered_map>
#include <vector>

// Set by each single change, cleared by who has counted again.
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
    this->at(index);
    this->erase(this->begin() + index);
    ownedItemsChanged = true;
  }
};

template <class Key, class Value>
class CustomDictionary : public std::unordered_map<Key, Value> {
 public:
  using std::unordered_map<Key, Value>::unordered_map;

  // A key that is there already is an error of the caller.
  void Add(const Key& key, Value value) {
    if (!this->try_emplace(key, std::move(value)).second)
      throw std::invalid_argument("the item is there already");
    ownedItemsChanged = true;
  }
  void Remove(const Key& key) {
    this->erase(key);
    ownedItemsChanged = true;
  }
};
