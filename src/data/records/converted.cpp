#include "data/records/converted.h"

#include "engine/numbers.h"

namespace data {
namespace {

template <class Int>
std::optional<Int> parsed(std::string_view text) {
  constexpr std::string_view blanks = " \t\n\v\f\r";
  const size_t first = text.find_first_not_of(blanks);
  if (first == text.npos) return {};
  text = text.substr(first, text.find_last_not_of(blanks) - first + 1);
  if (text[0] == '+' && text.size() > 1 && text[1] != '-') text.remove_prefix(1);
  return engine::toNumber<Int>(text);
}

template <class Int>
std::vector<Int> list(std::string_view text, bool strict) {
  std::vector<Int> values;
  while (!text.empty()) {
    const size_t end = std::min(text.find_first_of(";,"), text.size());
    const std::string_view entry = text.substr(0, end);
    if (const auto value = parsed<Int>(entry))
      values.push_back(*value);
    else if (strict && entry.find_first_not_of(' ') != entry.npos)
      throw std::invalid_argument("\"" + std::string(entry) + "\" is no number");
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return values;
}

}  // namespace

std::optional<int64_t> integer(std::string_view text) { return parsed<int64_t>(text); }
std::optional<double> real(std::string_view text) { return parsed<double>(text); }
std::vector<int32_t> integers(std::string_view text) { return list<int32_t>(text, true); }
std::vector<int64_t> longIntegers(std::string_view text) { return list<int64_t>(text, true); }
std::vector<int32_t> knownIntegers(std::string_view text) { return list<int32_t>(text, false); }

std::string trimmed(std::string_view text) {
  const size_t first = text.find_first_not_of(" \t\r\n");
  if (first == text.npos) return {};
  return std::string(text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1));
}

}  // namespace data
