#include "data/records/converted.h"

#include "engine/expect_number.h"

namespace data {
namespace {

template <class Int>
std::vector<Int> list(std::string_view text, bool strict) {
  std::vector<Int> values;
  for (const std::string_view entry : engine::splitAt(text, ";,")) {
    const bool isBlank = entry.find_first_not_of(' ') == entry.npos;
    if (strict && !isBlank)
      values.push_back(engine::expectNumber<Int>(entry));
    else if (const auto value = engine::toNumber<Int>(entry))
      values.push_back(*value);
  }
  return values;
}

}  // namespace

std::optional<int64_t> integer(std::string_view text) { return engine::toNumber<int64_t>(text); }
std::optional<double> real(std::string_view text) { return engine::toNumber<double>(text); }
std::vector<int32_t> integers(std::string_view text) { return list<int32_t>(text, true); }
std::vector<int64_t> longIntegers(std::string_view text) { return list<int64_t>(text, true); }
std::vector<int32_t> knownIntegers(std::string_view text) { return list<int32_t>(text, false); }

std::string trimmed(std::string_view text) { return std::string(engine::trimmed(text)); }

}  // namespace data
