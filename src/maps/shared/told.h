// What the servers have told of something, by its id; nothing in particular before they have.
#pragma once

#include <map>

template <class Id, class What>
What toldOf(const std::map<Id, What>& told, Id id) {
  const auto found = told.find(id);
  return found == told.end() ? What() : found->second;
}
