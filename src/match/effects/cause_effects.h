// What the causes of the server's changes (core/causes.h) look like, where a table can say it. How a cause
// moves a piece stands in placement_looks.cpp.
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

  int32_t cause;
  On on;
  const char* effect;  // a template of "Effect/Prefab/skill/", or its whole path
  EffectManner manner = {};
};

// On a block until its change of owner is over.
inline constexpr const char* interceptSmoke = "eff_skill_Intercept_1";
// In place of an effect: the line on the player's panel that tells of their buff swells.
constexpr const char* swellingBuff = nullptr;

extern const std::span<const CauseEffect> moneyEffects;     // before money is moved
extern const std::span<const CauseEffect> transferEffects;  // while it moves
extern const std::span<const CauseEffect> ownerEffects;     // before a block gets another owner
extern const std::span<const CauseEffect> gradeEffects;     // before a building grows or shrinks
extern const std::span<const CauseEffect> dealEffects;      // before several transfers at once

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
// Shows everything that the table has for the cause, in its order.
engine::Routine showCause(MatchStage& stage, std::span<const CauseEffect> table, int32_t cause,
                          CauseParties parties);
