// The arguments of the books' popups. The books of characters and of equipment take none; the book of
// imprints takes a Context with the "ImprintType".
#pragma once

#include <string>

// SKILL_BOOK
struct SkillCardBookArg {
  // The season to open with; empty: the newest. The book stores here which one it shows.
  std::string _CurrentSeason = {};
  bool _skillGacha = false;  // shows only the cards of the season's draw, owned or not
};
