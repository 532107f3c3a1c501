/*
 * Keeps one text for the whole program; taking an empty one leaves no mark for forgetTaken to
 * find.
 */
#include "engine/composition.h"

#include <utility>

namespace engine {

Composition& Composition::get() {
  static Composition composition;
  return composition;
}

std::string Composition::take() {
  if (!text_.empty()) wasTaken_ = true;
  return std::exchange(text_, {});
}

bool Composition::forgetTaken() { return std::exchange(wasTaken_, false); }

}  // namespace engine
