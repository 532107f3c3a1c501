#include "data/records/skill_script.h"

namespace {

// Calls `each` with every part between separators that is not empty.
void split(std::string_view text, std::string_view separators, auto&& each) {
  while (true) {
    const size_t first = text.find_first_not_of(separators);
    if (first == text.npos) return;
    text.remove_prefix(first);
    const size_t length = std::min(text.find_first_of(separators), text.size());
    each(text.substr(0, length));
    text.remove_prefix(length);
  }
}

int32_t number(std::string_view text) {
  const auto value = data::integer(text);
  if (!value || *value != static_cast<int32_t>(*value))
    throw std::invalid_argument("\"" + std::string(text) + "\" is no number");
  return static_cast<int32_t>(*value);
}

}  // namespace

std::vector<SKILL_SCRIPT> parseScripts(std::string_view text) {
  std::vector<SKILL_SCRIPT> scripts;
  for (size_t end; (end = text.find(')')) != text.npos; text.remove_prefix(end + 1)) {
    SKILL_SCRIPT script;
    split(text.substr(0, end), ",() ", [&](std::string_view part) {
      if (script.name.empty())
        script.name = part;
      else
        script.args.emplace_back(part);
    });
    if (script.name.empty()) throw std::invalid_argument("a script command has no name");
    scripts.push_back(std::move(script));
  }
  return scripts;
}

std::vector<SKILL_USE_RESTRICTION> parseRestrictions(std::string_view text) {
  std::vector<SKILL_USE_RESTRICTION> restrictions;
  split(text, "() ", [&](std::string_view part) {
    if (part == ",") return;
    std::vector<int32_t> numbers;
    split(part, ",", [&](std::string_view piece) { numbers.push_back(number(piece)); });
    if (numbers.empty()) throw std::invalid_argument("a use restriction has no type");
    SKILL_USE_RESTRICTION restriction{numbers[0]};
    if (numbers.size() == 2 || numbers.size() == 3) restriction.value = numbers[1];
    if (numbers.size() == 3) restriction.value2 = numbers[2];
    restrictions.push_back(restriction);
  });
  return restrictions;
}

std::vector<SKILL_OPTION> parseOptions(std::string_view text) {
  std::vector<SKILL_OPTION> options;
  split(text, ";", [&](std::string_view entry) {
    std::vector<std::string_view> parts;
    split(entry, "() ,", [&](std::string_view part) { parts.push_back(part); });
    if (!parts.empty()) options.push_back({number(parts[0]), parts.size() > 1 ? number(parts[1]) : 0});
  });
  return options;
}
