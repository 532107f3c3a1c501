// What the book of cards is told. That of imprints takes an ImprintType::Type, the others nothing.
#pragma once

#include <string>

struct SkillCardBookArg {
  // The season whose draw is shown with `_skillGacha`. Without that the book opens with the newest season.
  std::string _CurrentSeason = {};
  bool _skillGacha = false;  // shows only the cards of the season's draw, owned or not
};
