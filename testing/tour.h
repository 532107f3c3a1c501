// A visitor who goes through the places of the game and notes what is seen there, for tests that compare two visits.
#pragma once

#include <functional>
#include <map>
#include <set>

#include "app/scene_kind.h"
#include "testing/playing.h"

struct Place {
  std::string name;
  std::function<void()> open;
  friend void PrintTo(const Place& place, std::ostream* out) { *out << place.name; }
};
std::vector<Place> places();  // the lobby, what its buttons open, and the screens

using Sight = std::set<std::string>;          // "object" and "object "its text""
using Sights = std::map<std::string, Sight>;  // by place

struct Tour : Playing {
  Tour() {
    startsByItself = false;
    allowFlaw("");
  }
  void TestBody() override {}

  void closeAll();
  Sight visit(const Place& place, double seconds);  // nothing if it doesn't open
  Sights visitAll();

 private:
  Sight see(bool isLobby);
  void change(SceneKind scene);
};

// What is here and not there, a line for each thing. Of a whole window or row only its top is told, with its first
// texts.
std::string missing(const std::string& sign, const Sights& here, const Sights& there);

std::string asTestName(std::string words);
