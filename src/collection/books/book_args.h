// The arguments of the books' popups. The books of characters and of equipment take none.
#pragma once

#include <string>

#include "core/context.h"
#include "data/records/rows_imprint.h"

// SKILL_BOOK
struct SkillCardBookArg {
  // The season whose draw is shown with `_skillGacha`. Without that the book opens with the newest season.
  std::string _CurrentSeason = {};
  bool _skillGacha = false;  // shows only the cards of the season's draw, owned or not
};

// IMPRINT_BOOK
inline Context imprintBookArg(ImprintType::Type type) {
  Context context;
  context.AddContextData("ImprintType", type);
  return context;
}
