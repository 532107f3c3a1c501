/*
 * Writes amounts with unit words or with the letters a bitmap font needs. An amount is first
 * stripped of its sign and split into groups of three or four digits, one per unit; each writer
 * then picks one or two groups and puts the sign back at the end. The current language is read
 * anew on each call and decides the group size, the words and the Chinese way of joining
 * trillions, so it must not change while a text is being built.
 */
#include "text/money_texts.h"

#include "core/language.h"
#include "data/records/define.h"
#include "data/tables/currencies.h"
#include "text/format.h"
#include "text/short_amount.h"
#include "text/word_forms.h"

namespace {

using ITEM_TYPE = Define::ITEM_TYPE;

// A language without words of its own for ten thousands is taken to count in thousands.
bool countsInThousands() { return Language::current().tenThousands.empty(); }

using Units = std::span<const std::string_view>;

// The words for ten to the power of 3, 6, ... or 4, 8, ...
Units unitWords() {
  // The arrays are static because the returned span merely points at them. Six entries cover the
  // powers 3 to 18.
  static constexpr std::string_view english[] = {"K", "M", "B", "T", "Q", "AA"};
  return countsInThousands() ? Units(english) : Language::current().tenThousands;
}

// The letters that a bitmap font draws as the signs of the same units.
Units unitLetters() {
  // One letter can stand for different units: C is a million here but ten thousand in the list
  // below.
  static constexpr std::string_view thousands[] = {"D", "C", "B", "A", "E", "F"};
  static constexpr std::string_view tenThousands[] = {"C", "B", "A", "D"};
  return countsInThousands() ? Units(thousands) : Units(tenThousands);
}

// The power must be a positive multiple of the group size, up to 18; a power of 0 would index
// before the first entry. For example, 12 gives index 3 in thousands and index 2 in ten thousands.
std::string_view unit(int power, bool forBMFont) {
  const Units units = forBMFont ? unitLetters() : unitWords();
  return units[power / (countsInThousands() ? 3 : 4) - 1];
}

// The digits of an amount that belong to each unit, largest first.
struct Group {
  int power;
  uint64_t value;
};
// The digits below the smallest unit are dropped first, then each step peels off one group:
// 1,234,567 in thousands leaves 234 for power 3 and 1 for power 6. Empty groups are kept, so the
// list is never empty and neighbours always differ by one step.
std::vector<Group> groupsOf(uint64_t amount) {
  const int step = countsInThousands() ? 3 : 4;
  const uint64_t size = step == 3 ? 1000 : 10000;
  std::vector<Group> groups;
  amount /= size;
  for (int power = step; power <= 18; power += step) {
    // The last group takes all that remains, since no larger unit could hold it.
    const bool isLast = power + step > 18;
    groups.push_back({power, isLast ? amount : amount % size});
    amount /= size;
  }
  std::ranges::reverse(groups);
  return groups;
}

// The group of the largest unit that the amount fills; the smallest unit when it fills none.
const Group& largestOf(const std::vector<Group>& groups) {
  const auto found = std::ranges::find_if(groups, [](const Group& group) { return group.value > 0; });
  // The result points into the vector passed in, which must stay alive while it is used.
  return found == groups.end() ? groups.back() : *found;
}

// Chinese writes 5 * 10^12 as 5万亿: five times 10^4 times 10^8.
constexpr int trillion = 12;
std::string chineseTrillions(std::string_view count, bool hundredMillions, bool forBMFont) {
  std::string text(count);
  text += unit(4, forBMFont);
  // The second unit is left out when a group of hundred millions follows and brings it along: 5.3
  // trillion is 5万 3000亿, but 5 trillion alone is 5万亿.
  return hundredMillions ? text.append(unit(8, forBMFont)) : text;
}
std::string written(const Group& group, bool endsHere, bool forBMFont) {
  const std::string count = std::to_string(group.value);
  if (Language::current().joinsTrillions && group.power == trillion)
    return chineseTrillions(count, endsHere, forBMFont);
  return count + std::string(unit(group.power, forBMFont));
}

// Negating as unsigned also works for INT64_MIN, whose magnitude does not fit into int64_t.
uint64_t magnitude(int64_t amount) { return amount < 0 ? 0 - static_cast<uint64_t>(amount) : amount; }
std::string withSign(int64_t amount, std::string text) { return amount < 0 ? '-' + text : text; }

std::string withCommas(int64_t number) { return text::format("{0:N0}", number); }

}  // namespace

std::string MoneyTexts::GetStringFromMoney(int64_t money, bool forBMFont) {
  const std::vector<Group> groups = groupsOf(magnitude(money));
  const auto above0 = [](const Group& group) { return group.value > 0; };
  const auto leading = std::ranges::find_if(groups, above0);
  // Amounts below the smallest unit are written out in digits.
  if (leading == groups.end()) return withSign(money, std::to_string(magnitude(money)));
  // In thousands the second part is the next group that is not empty, so 1,000,005,000 becomes 1B
  // 5K. In ten thousands only the direct neighbour counts, and a gap ends the text. What follows
  // is cut off, not rounded.
  auto second = countsInThousands() ? std::find_if(leading + 1, groups.end(), above0) : leading + 1;
  if (second != groups.end() && !above0(*second)) second = groups.end();
  std::string text = written(*leading, second == groups.end(), forBMFont);
  if (second != groups.end()) text += ' ' + written(*second, true, forBMFont);
  return withSign(money, text);
}

std::string MoneyTexts::GetSimpleStringFromMoney(int64_t money, bool forBMFont) {
  const std::vector<Group> groups = groupsOf(magnitude(money));
  return withSign(money, written(largestOf(groups), true, forBMFont));
}

// Below a hundred of a unit, one decimal says enough.
std::string text::shortAmount(int64_t money) {
  const uint64_t amount = magnitude(money);
  const std::vector<Group> groups = groupsOf(amount);
  const int power = largestOf(groups).power;
  uint64_t tenth = 1;
  // Yields a tenth of the chosen unit, 100,000 for millions. Then 1,849,000 rounds to 18 tenths
  // and reads 1.8, 9,960,000 rounds to 100 tenths and reads 10, and 128,400,000 has 1284 tenths,
  // too many for a decimal, and reads 128.
  for (int i = 1; i < power; ++i) tenth *= 10;
  const uint64_t tenths = (amount + tenth / 2) / tenth;
  const std::string count = tenths < 1000 && tenths % 10 != 0
                                ? std::to_string(tenths / 10) + '.' + std::to_string(tenths % 10)
                                : std::to_string((tenths + 5) / 10);
  return withSign(money, count + std::string(unit(power, true)));
}

std::string MoneyTexts::GetStringFromRaidPoint(int64_t raidPoint, bool fromBMFont) {
  if (raidPoint <= 0) return std::to_string(raidPoint);
  std::string text;
  int parts = 0;
  for (const Group& group : groupsOf(raidPoint)) {
    // Empty groups are skipped without counting as a part, so 1,002,003,004 becomes 1B2M.
    if (group.value == 0 || parts == 2) continue;
    text += std::to_string(group.value);
    // From 10^15 upwards the thousands keep their words even in a bitmap font: 2Q, not 2E.
    const bool keepsItsWord = countsInThousands() && group.power >= 15;
    text += unit(group.power, fromBMFont && !keepsItsWord);
    ++parts;
  }
  // The digits below the smallest unit appear only if there is room for a second part, as in
  // 12K345.
  const int64_t rest = raidPoint % (countsInThousands() ? 1000 : 10000);
  return parts < 2 && rest > 0 ? text + std::to_string(rest) : text;
}

std::string MoneyTexts::GetStringFromJackpotMoney(int64_t money, bool forBMFont) {
  const uint64_t amount = magnitude(money), trillions = amount / 1'000'000'000'000;
  // Jackpots below a trillion are written out in full; above it the rest is cut off. The power 12
  // is a multiple of both 3 and 4, so either group size has a unit for it.
  if (trillions == 0) return withSign(money, withCommas(static_cast<int64_t>(amount)));
  const std::string count = withCommas(static_cast<int64_t>(trillions));
  return withSign(money, Language::current().joinsTrillions ? chineseTrillions(count, true, forBMFont)
                                                            : count + std::string(unit(trillion, forBMFont)));
}

std::string MoneyTexts::GetStringThousandMarking(int64_t longValue) {
  // Zero and negative numbers are written without separators.
  return longValue < 1 ? std::to_string(longValue) : withCommas(longValue);
}

std::string MoneyTexts::GetOrdinalNumber(int64_t num) {
  std::string text = withCommas(num);
  if (!countsInThousands()) return text;
  return text.append(text::ordinalEnding(num));
}

bool MoneyTexts::IsAmount(ItemKind itemType) { return isMoney(itemType); }

std::string MoneyTexts::GetFormatString(ItemKind type) {
  if (IsAmount(type) || type == ITEM_TYPE::ITEM_TYPE_USER_EXP ||
      type == ITEM_TYPE::ITEM_TYPE_USER_GAMBLER_EXP)
    return " {0}";
  // No space is added here, so one before the sign must be part of the language's own times text.
  return std::string(Language::current().times) + "{0}";
}

std::string MoneyTexts::GetFormatString2(ItemKind type) {
  if (IsAmount(type)) return "{0} {1}";
  return "{0}" + std::string(Language::current().times) + "{1}";
}
