// The short texts in which tables write what a card does, when it may be used and which marks it carries.
#pragma once

#include "data/records/converted.h"

// One command of a script text: "select(bank),receive(0,30)" holds two.
struct SKILL_SCRIPT {
  std::string name;
  std::vector<std::string> args;
};

// One entry of a restriction text: "(5,1)(12)" holds two.
struct SKILL_USE_RESTRICTION {
  int32_t type = 0;
  int32_t value = 0;
  int32_t value2 = 0;
};

// One entry of an option text: "12;7(3)" holds two.
struct SKILL_OPTION {
  int32_t id = 0;
  int32_t buffType = 0;
};

// These throw std::invalid_argument for a command without a name and for what should be a number and is none.
std::vector<SKILL_SCRIPT> parseScripts(std::string_view text);
std::vector<SKILL_USE_RESTRICTION> parseRestrictions(std::string_view text);
std::vector<SKILL_OPTION> parseOptions(std::string_view text);

template <int N>
using ScriptText = data::Converted<data::Text<N>, parseScripts>;
template <int N>
using RestrictionText = data::Converted<data::Text<N>, parseRestrictions>;
template <int N>
using OptionText = data::Converted<data::Text<N>, parseOptions>;
