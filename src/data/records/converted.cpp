#include "data/records/converted.h"

#include "engine/numbers.h"

namespace data {
namespace {

template <class Int>
std::vector<Int> list(std::string_view text, bool strict) {
  std::vector<Int> values;
  for (const std::string_view entry : splitAt(text, ";,")) {
    if (const auto value = engine::toNumber<Int>(entry))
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

std::optional<int64_t> integer(std::string_view text) { return engine::toNumber<int64_t>(text); }
std::optional<double> real(std::string_view text) { return engine::toNumber<double>(text); }
std::vector<int32_t> integers(std::string_view text) { return list<int32_t>(text, true); }
std::vector<int64_t> longIntegers(std::string_view text) { return list<int64_t>(text, true); }
std::vector<int32_t> knownIntegers(std::string_view text) { return list<int32_t>(text, false); }

std::string trimmed(std::string_view text) { return std::string(engine::trimmed(text)); }

}  // namespace data
