// A theme's trait: what the cards of its blocks say otherwise.
#pragma once

#include <cstdint>
#include <map>

struct BlockCardTexts {
  std::map<int32_t, const char*> explanations = {};  // keys, by the type of block
  bool startsAreBases = false;                       // each side has its own
};
