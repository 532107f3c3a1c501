// What the books are told. The book of characters and that of equipment take nothing; that of imprints a
// Context with the "ImprintType".
#pragma once

#include <string>

// SKILL_BOOK
struct SkillCardBookArg {
  std::string _CurrentSeason = {};  // the newest unless it is for a draw; the book tells which it shows
  bool _skillGacha = false;         // only what the season's draw can give, owned or not
};
