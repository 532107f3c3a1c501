// For tests that compare what players see in two visits: the places that they can come to, and what is seen there.
#pragma once

#include "testing/playing.h"

struct Place {
  std::string name;
  std::function<void()> open;
  double seconds = 1.2;  // until all of it is there
  friend void PrintTo(const Place& place, std::ostream* out) { *out << place.name; }
};
std::vector<Place> placesOfTheLobby();  // the lobby itself, what its buttons open, and the screens
std::vector<Place> allPopups();         // some of them only say that they lack an argument

std::string asTestName(std::string name);

using Sight = std::set<std::string>;  // "place: object" and "place: object "its text""

// Starts by hand, and ends each visit in the lobby without a popup.
struct Visitor : Playing {
  Visitor() { startsByItself = false, allowFlaw(""); }
  // What is seen there after a while: nothing if it has closed by itself.
  Sight visit(const Place& place) { return visit(place, place.seconds); }
  Sight visit(const Place& place, double seconds);
  void closeAll();

 private:
  void change(int32_t wanted);
};

// "-" for what only the first one has and "+" for what only the second one has, each thing once.
std::string difference(const Sight& one, const Sight& other);
