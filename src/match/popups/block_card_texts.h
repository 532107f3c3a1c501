// A theme's trait: texts of its own on the cards of its blocks.
#pragma once

#include <cstdint>
#include <map>

struct BlockCardTexts {
  std::map<int32_t, const char*> explanations = {};  // keys, by the type of block
  bool startsAreBases = false;                       // start blocks are told as the bases of two sides
};
