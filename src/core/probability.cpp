/*
 * Writes chances as percentages and draws entries by weight. Both ways of writing go through
 * Decimal, which turns a number into plain digits that are then counted and cut as text. The draw
 * from a list of pairs hands its weights to the draw by index.
 */
#include "core/probability.h"

#include <charconv>
#include <numeric>

#include "engine/random.h"

namespace util {

namespace {

// A number in plain decimals, without zeros at its end.
struct Decimal {
  std::string whole, fraction;

  // 15 digits count: 0.07 * 100 is 7, whatever the last bits say.
  explicit Decimal(double number) {
    char text[400];
    // One digit before the point and 14 after it make the 15; reading them back lets the second
    // to_chars write the shortest form.
    const char* end = std::to_chars(text, std::end(text), number, std::chars_format::scientific, 14).ptr;
    std::from_chars(text, end, number);
    const std::string_view plain(text,
                                 std::to_chars(text, std::end(text), number, std::chars_format::fixed).ptr);
    const size_t point = std::min(plain.find('.'), plain.size());
    whole = plain.substr(0, point);
    fraction = plain.substr(std::min(point + 1, plain.size()));
  }
  std::string text() const { return fraction.empty() ? whole : whole + '.' + fraction; }
};

}  // namespace

std::string GetProbValue(double itemProbValue) {
  constexpr size_t shownUnrounded = 5, shownRounded = 4;
  const Decimal percent(itemProbValue * 100);
  // Zeros after the point don't count as significant: 0.0001234567 has first = 3, so 7 decimals
  // are kept and 0.0001234 remains.
  const size_t first = percent.fraction.find_first_not_of('0');
  if (first == std::string::npos || percent.fraction.size() <= first + shownUnrounded)
    return percent.text() + '%';

  // Rounds by the next digit alone. A 5 rounds to the even neighbour.
  const size_t kept = first + shownRounded;
  double digits = std::stod(percent.whole + percent.fraction.substr(0, kept));
  const char next = percent.fraction[kept];
  // The character codes of digits are odd when the digits are. 0.123551 has a 5 after 1235 and
  // becomes 0.1236, while 0.123456 has a 5 after 1234 and stays 0.1234.
  if (next > '5' || (next == '5' && percent.fraction[kept - 1] % 2 == 1)) digits += std::copysign(1, digits);
  return Decimal(digits / std::pow(10.0, kept)).text() + '%';
}

std::string GetProbValueLegacy(double itemProbValue) {
  Decimal percent(itemProbValue * 100);
  // Cuts instead of rounding: 1.999967 becomes 1.9999, while 12.5 is filled up to 12.500.
  percent.fraction.resize(percent.fraction.size() > 3 ? 4 : 3, '0');
  // A chance above 0 must not read as 0.
  if (percent.fraction.size() == 4 && percent.fraction.back() == '0') percent.fraction.back() = '1';
  return percent.text() + '%';
}

int Choose(std::span<const float> probs) {
  float left = engine::random::range(0.f, 1.f) * std::accumulate(probs.begin(), probs.end(), 0.f);
  for (size_t i = 0; i < probs.size(); ++i) {
    // With weights 1, 0, 3 and left at 1.5, the first leaves 0.5, the 0 is passed over, and index
    // 2 is chosen.
    if (left < probs[i]) return static_cast<int>(i);
    left -= probs[i];
  }
  return static_cast<int>(probs.size()) - 1;
}

std::pair<int, float> Choose(std::span<const std::pair<int, float>> list) {
  // Without entries the index below would be -1.
  if (list.empty()) throw std::invalid_argument("there is nothing to choose from");
  std::vector<float> weights;
  for (const auto& [id, weight] : list) weights.push_back(weight);
  return list[Choose(weights)];
}

}  // namespace util
