/*
 * Collects the callbacks that ProgramState objects bring, and runs them in order of registration.
 */
#include "core/program_state.h"

#include <vector>

namespace {
std::vector<void (*)()>& all() {
  // Built at first use, so globals in other files can register before this one's are initialised.
  static std::vector<void (*)()> all;
  return all;
}
}  // namespace

ProgramState::ProgramState(void (*forget)()) { all().push_back(forget); }

void ProgramState::forgetAll() {
  for (const auto forget : all()) forget();
}
