// The server says why it changes something: a skill (below 1000), a buff (1000 and its type), an ability
// (2000 and its type) or a number of its own. Here stands what each cause looks like.
#pragma once

#include <span>
#include <string>

#include "engine/object.h"
#include "engine/routine.h"

class MatchStage;

struct CauseEffect {
  // Whom it is shown on; a `panel` lights up what it has of that name for three seconds.
  enum On : uint8_t { from, to, block, board, start, panel };

  int32_t cause;
  On on;
  const char* effect;
  int slot = 0;
  bool waits = false;  // what it is about follows when the effect is over,
  float pause = 0;     // or after so many seconds
  bool stays = false;
};

extern const std::span<const CauseEffect> moneyEffects;     // before money is moved
extern const std::span<const CauseEffect> transferEffects;  // while it moves
extern const std::span<const CauseEffect> ownerEffects;     // before a block gets another owner
extern const std::span<const CauseEffect> gradeEffects;     // before a building grows or shrinks
extern const std::span<const CauseEffect> moveEffects;      // before a piece sets off
extern const std::span<const CauseEffect> departures;       // before a piece is put elsewhere
extern const std::span<const CauseEffect> arrivals;         // when it is there

// Who takes part in the change; -1: nobody.
struct CauseParties {
  int64_t from = -1, to = -1;
  int32_t block = -1;
  int32_t start = -1;  // where the piece stood before
};
// Shows everything that the table has for the cause, in its order.
engine::Routine showCause(MatchStage& stage, std::span<const CauseEffect> table, int32_t cause,
                          CauseParties parties);

// The child of that name, made from its template when it is missing; none without a template.
engine::Ref<engine::Object> childFrom(engine::Object& parent, const std::string& name,
                                      const std::string& path);
