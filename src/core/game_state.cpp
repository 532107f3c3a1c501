#include "core/game_state.h"

#include <vector>

namespace {

std::vector<void (*)()>& drops() {
  static std::vector<void (*)()> drops;
  return drops;
}

}  // namespace

void detail::atGameStateDrop(void (*drop)()) { drops().push_back(drop); }

void dropGameState() {
  // One at a time, because a destructor may use another state and so make it again.
  while (!drops().empty()) {
    const auto drop = drops().back();
    drops().pop_back();
    drop();
  }
}
