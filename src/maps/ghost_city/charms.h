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
  struct Uses {
    int32_t activeCount = 0;
    bool isAllowed = false;  // by the server, in this turn
  };
  std::map<int64_t, Uses> uses;  // of who plays at this device
};

// Moments.
struct CharmWakes {
  int32_t blockId;
};
struct CharmLeaves {
  int32_t blockId;
  int64_t owner;
};
