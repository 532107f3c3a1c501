// Charms that players have laid on blocks, until they wake them: main.state<Charms>(). The castle has graves
// for the same rules.
#pragma once

#include <cstdint>
#include <map>

struct Charm {
  int32_t charmId = 0;
  int64_t owner = -1;
  bool operator==(const Charm&) const = default;
};

struct Charms {
  std::map<int32_t, Charm> attachCharmBlockMap;
  std::map<int64_t, int32_t> uses;  // how often who plays at this device can still wake them
};

// Moments.
struct CharmWakes {
  int32_t blockId;
};
struct CharmLeaves {
  int32_t blockId;
  int64_t owner;
};
