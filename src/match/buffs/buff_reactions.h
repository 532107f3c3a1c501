// What a block does when a buff comes onto it, by what has caused the buff and by its type. The first row
// that fits decides.
#pragma once

#include <span>

#include "data/records/rows_map.h"
#include "engine/routine.h"

class MatchStage;

struct BuffArrival {
  MatchStage& stage;
  int32_t blockId;
  BUFF_INFO info;
  double additionalData;  // of the message that adds it; 0 where one is changed
};

struct BuffReaction {
  // Numbers and ranges of them; without any, everything fits.
  struct Range {
    constexpr Range(int32_t only) : first(only), last(only) {}
    constexpr Range(int32_t from, int32_t to) : first(from), last(to) {}
    int32_t first, last;
  };
  using Among = std::vector<Range>;

  // One of: an effect that plays once, a lasting look, or something of its own.
  struct Step {
    std::string effect = {};  // below "Effect/Prefab/skill/", or a whole path
    int slot = 0;
    int32_t look = 0;  // a type of buff (lasting_looks.h)
    engine::Routine (*action)(BuffArrival) = nullptr;
    bool isAwaited = true;
    float delay = 0;
    std::string clip = {};  // the effect is over with it
  };

  Among causes, types;
  std::vector<Step> steps;
  Among maps = {};  // MAP_ABILITY_TYPE
  bool (*when)(const BuffArrival&) = nullptr;
};

std::span<const BuffReaction> cardReactions();   // asked before the map's theme is,
std::span<const BuffReaction> otherReactions();  // and after it
const BuffReaction* reactionTo(const BuffArrival& buff, std::span<const BuffReaction> table);  // or none

engine::Routine react(BuffArrival buff);  // over when the next message may follow
