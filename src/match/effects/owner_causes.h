// What a cause (core/causes.h) does when it gives a block another owner: one row for each, with how the change
// keeps step with others and what is seen before the building falls or rises. A cause without a row changes the
// owner in turn and shows nothing of its own.
#pragma once

#include "match/effects/cause_effects.h"

class ingame_main;
struct OwnerChange;

struct OwnerCause {
  enum class Pace {
    inTurn,         // once the changes that have begun are over
    beside,         // at once
    holdsMessages,  // at once, and the next message waits for it
    afterAlert,     // once the imprint's alert has been seen
    atStartBlock,   // once the player's piece comes over its start
  };

  int32_t cause;
  std::vector<CauseEffect> effects = {};  // `to` is the new owner
  Pace pace = Pace::inTurn;
  bool (*when)(const ingame_main&, const OwnerChange&) = nullptr;  // else the effects are left out
  engine::Routine (*first)(MatchStage&, OwnerChange) = nullptr;    // what no list can say; before the effects
  std::vector<CauseEffect> afterwards = {};
};

std::span<const OwnerCause> ownerCauses();
const OwnerCause& ownerCause(int32_t cause);

// On a block until its change of owner is over.
inline constexpr const char* interceptSmoke = "eff_skill_Intercept_1";
// A light flies to the block from where its new owner stands.
engine::Routine flyToBlock(MatchStage& stage, int32_t blockId, int64_t playerID);
