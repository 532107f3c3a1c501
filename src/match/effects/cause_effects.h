// What the causes of the server's changes (core/causes.h) look like, where a table can say it. How a cause
// changes a block's owner stands in owner_causes.cpp, how it moves a piece in placement_looks.cpp.
#pragma once

#include <span>
#include <string>

#include "engine/object.h"
#include "engine/routine.h"

class MatchStage;

struct EffectManner {
  int slot = 0;
  bool waits = false;  // the change that has this cause follows when the effect is over
  float pause = 0;     // and so many seconds later; where it doesn't wait, after the effect has begun
  bool stays = false;
};

struct CauseEffect {
  enum On : uint8_t { from, to, block, board, start };  // of the parties below

  On on;
  const char* effect;  // a template of "Effect/Prefab/skill/", or its whole path
  EffectManner manner = {};
};

struct CauseRow {
  int32_t cause;
  std::vector<CauseEffect> effects;
};
// In place of an effect: the line on the player's panel that tells of their buff swells.
constexpr const char* swellingBuff = nullptr;

std::span<const CauseRow> moneyCauses();     // shown before money is moved
std::span<const CauseRow> transferCauses();  // while it moves
std::span<const CauseRow> gradeCauses();     // before a building grows or shrinks
std::span<const CauseRow> dealCauses();      // before several transfers at once

// Who takes part in the change; -1: nobody.
struct CauseParties {
  int64_t from = -1, to = -1;
  int32_t block = -1;
  int32_t start = -1;  // where the piece of `from` stands, or stood before
};
// The name of the alert that tells of an ability of a character, which is the cause.
std::string alertOfAbility(int32_t causeType);
// Over when the alert has left the player's piece again.
engine::Routine tellOnPiece(const MatchStage& stage, int64_t playerID, std::string alert);
engine::Routine showEffects(MatchStage& stage, std::span<const CauseEffect> effects, CauseParties parties);
engine::Routine showCause(MatchStage& stage, std::span<const CauseRow> table, int32_t cause,
                          CauseParties parties);
