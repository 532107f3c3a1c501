#include "data/records/skill_script.h"

#include "engine/expect_number.h"

namespace {

std::vector<std::string_view> filledPartsAt(std::string_view text, std::string_view separators) {
  auto parts = engine::splitAt(text, separators);
  std::erase(parts, std::string_view());
  return parts;
}

int32_t number(std::string_view text) { return engine::expectNumber<int32_t>(text); }

}  // namespace

std::vector<SKILL_SCRIPT> parseScripts(std::string_view text) {
  std::vector<SKILL_SCRIPT> scripts;
  for (size_t end = text.find(')'); end != text.npos; end = text.find(')')) {
    const auto parts = filledPartsAt(text.substr(0, end), ",() ");
    if (parts.empty()) throw std::invalid_argument("a script command has no name");
    scripts.push_back({std::string(parts[0]), {parts.begin() + 1, parts.end()}});
    text.remove_prefix(end + 1);
  }
  return scripts;
}

std::vector<SKILL_USE_RESTRICTION> parseRestrictions(std::string_view text) {
  std::vector<SKILL_USE_RESTRICTION> restrictions;
  for (const std::string_view entry : filledPartsAt(text, "() ")) {
    if (entry == ",") continue;  // between two entries
    std::vector<int32_t> numbers;
    for (const std::string_view part : filledPartsAt(entry, ",")) numbers.push_back(number(part));
    if (numbers.empty()) throw std::invalid_argument("a use restriction has no type");
    SKILL_USE_RESTRICTION restriction{numbers[0]};
    if (numbers.size() == 2 || numbers.size() == 3) restriction.value = numbers[1];
    if (numbers.size() == 3) restriction.value2 = numbers[2];
    restrictions.push_back(restriction);
  }
  return restrictions;
}

std::vector<SKILL_OPTION> parseOptions(std::string_view text) {
  std::vector<SKILL_OPTION> options;
  for (const std::string_view entry : engine::splitAt(text, ";")) {
    const auto parts = filledPartsAt(entry, "() ,");
    if (!parts.empty()) options.push_back({number(parts[0]), parts.size() > 1 ? number(parts[1]) : 0});
  }
  return options;
}
