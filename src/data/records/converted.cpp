#include "data/records/converted.h"

#include "engine/numbers.h"

namespace data {
namespace {

std::string_view withoutBlanks(std::string_view text) {
  constexpr std::string_view blanks = " \t\n\v\f\r";
  const size_t first = text.find_first_not_of(blanks);
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

template <class Number>
std::optional<Number> parsed(std::string_view text) {
  text = withoutBlanks(text);
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  return engine::toNumber<Number>(text);
}

template <class Int>
std::vector<Int> list(std::string_view text, bool strict) {
  std::vector<Int> values;
  for (const std::string_view entry : splitAt(text, ";,")) {
    if (const auto value = parsed<Int>(entry))
      values.push_back(*value);
    else if (strict && entry.find_first_not_of(' ') != entry.npos)
      throw std::invalid_argument("\"" + std::string(entry) + "\" is no number");
  }
  return values;
}

}  // namespace

std::vector<std::string_view> splitAt(std::string_view text, std::string_view separators) {
  std::vector<std::string_view> found;
  while (!text.empty()) {
    const size_t end = std::min(text.find_first_of(separators), text.size());
    found.push_back(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return found;
}

std::optional<int64_t> integer(std::string_view text) { return parsed<int64_t>(text); }
std::optional<double> real(std::string_view text) { return parsed<double>(text); }
std::vector<int32_t> integers(std::string_view text) { return list<int32_t>(text, true); }
std::vector<int64_t> longIntegers(std::string_view text) { return list<int64_t>(text, true); }
std::vector<int32_t> knownIntegers(std::string_view text) { return list<int32_t>(text, false); }

std::string trimmed(std::string_view text) { return std::string(withoutBlanks(text)); }

}  // namespace data
