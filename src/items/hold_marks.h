// The marks of items that a tournament's loadout or the guild raid holds.
#pragma once

#include "engine/object.h"

namespace items {

// One mark stands for the two, if both are shown.
inline void joinHoldMarks(engine::Object& tournament, engine::Object& raid, engine::Object& both) {
  both.setActive(tournament.active() && raid.active());
  if (!both.active()) return;
  tournament.setActive(false);
  raid.setActive(false);
}

}  // namespace items
