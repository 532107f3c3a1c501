/*
 * Turns numbers and texts into what a placeholder shows, and fills whole texts with them. fill
 * copies a text piece by piece and hands what stands between braces to valueAt, which splits it
 * into index, width and format and lets Value::write do the writing. Numbers become decimal digits
 * first, and standard or patterned then shifts, rounds and groups those digits. A format or an
 * index that does not fit gives an empty optional, which travels up to fill and ends it.
 */
#include "text/format.h"

#include <charconv>

#include "engine/log.h"
#include "engine/numbers.h"
#include "text/named_piece.h"
#include "text/word_forms.h"

namespace text {

namespace {

// These limits keep a text from asking for endless padding: "{0,2000000000}" is refused instead of
// written.
constexpr int mostDigits = 99, widest = 100;
constexpr std::string_view digitSigns = "0#";

// A number in decimal digits, so that rounding is done on what people see.
struct Decimal {
  bool negative = false;
  // The whole part has no leading zeros and is empty below one, so 0.5 is "" and "5". written()
  // puts the zeros back that a format asks for.
  std::string whole, fraction;

  std::string sign() const { return negative ? "-" : ""; }
  bool isZero() const { return (whole + fraction).find_first_not_of('0') == std::string::npos; }

  // Moves digits across the point one by one, with zeros where they run out: 0.125 shifted by 2
  // becomes "12" and "5".
  void shift(int places) {  // times ten to the power of
    for (; places > 0; --places) {
      whole += fraction.empty() ? '0' : fraction.front();
      if (!fraction.empty()) fraction.erase(0, 1);
    }
    for (; places < 0; ++places) {
      fraction.insert(fraction.begin(), whole.empty() ? '0' : whole.back());
      if (!whole.empty()) whole.pop_back();
    }
    trim();
  }

  // Halves go away from zero.
  void round(size_t places) {
    // The digit that decides is read before the resize cuts it off. The resize also pads short
    // fractions, so 7 with two places gets "00".
    const bool up = fraction.size() > places && fraction[places] >= '5';
    fraction.resize(places, '0');
    if (up) {
      // The zero in front takes the last carry and stops the loop. For 999.5 without places,
      // "0999" turns into "1000"; without that zero the loop would run past the beginning.
      std::string all = '0' + whole + fraction;
      size_t at = all.size() - 1;
      for (; all[at] == '9'; --at) all[at] = '0';
      ++all[at];
      whole = all.substr(0, all.size() - places);
      fraction = all.substr(all.size() - places);
      trim();
    }
    // What was rounded to zero loses its minus, so -0.001 with one place is "0.0".
    if (isZero()) negative = false;
  }

  std::string written(bool thousands, size_t leastWhole = 1) const {  // without its sign
    const size_t digits = std::max(whole.size(), leastWhole), zeros = digits - whole.size();
    std::string text;
    for (size_t i = 0; i < digits; ++i) {
      // A comma goes where the digits still to come are a multiple of three: in 1234567 before the
      // 2 and before the 5.
      if (thousands && i > 0 && (digits - i) % 3 == 0) text += ',';
      text += i < zeros ? '0' : whole[i - zeros];
    }
    return fraction.empty() ? text : text + '.' + fraction;
  }

 private:
  // With nothing but zeros the search gives npos, and the whole part becomes empty, as it should
  // be for zero.
  void trim() { whole.erase(0, whole.find_first_not_of('0')); }
};

template <class T>
std::optional<Decimal> decimal(T number) {
  // Wide enough for any double in fixed notation, which can have 309 digits before the point or
  // more than 320 places after it.
  char digits[400];
  std::to_chars_result end{};
  if constexpr (std::is_floating_point_v<T>) {
    // Infinity and NaN have no digits; number() writes "-" for them.
    if (!std::isfinite(number)) return {};
    // This gives the shortest digits that read back as the same number. So 2.675 is rounded as it
    // was typed, to 2.68, although the stored double lies a little below it. A float must come
    // here as a float, since widened to double it would show more digits.
    end = std::to_chars(digits, std::end(digits), number, std::chars_format::fixed);
  } else {
    end = std::to_chars(digits, std::end(digits), number);
  }
  std::string_view all(digits, end.ptr - digits);
  Decimal result;
  result.negative = all.front() == '-';
  if (result.negative) all.remove_prefix(1);
  const size_t point = std::min(all.find('.'), all.size());
  result.whole = all.substr(0, point);
  if (point < all.size()) result.fraction = all.substr(point + 1);
  if (result.whole == "0") result.whole.clear();
  return result;
}

std::optional<int> smallNumber(std::string_view text, int most) {
  // Both ends of the range are included. Without any values valueAt passes -1 as `most`, and then
  // no index fits.
  const auto value = engine::exactNumber<int>(text);
  return value && *value >= 0 && *value <= most ? value : std::nullopt;
}

char upperCase(char letter) {
  return letter >= 'a' && letter <= 'z' ? static_cast<char>(letter - 32) : letter;
}

struct StandardFormat {  // "N0", "D2", "F"
  char letter = 'G';     // a capital
  std::optional<int> digits = {};
};

// Reads a standard format such as "N0"; none for a pattern.
std::optional<StandardFormat> standardFormat(std::string_view format) {
  if (format.empty()) return StandardFormat();
  const char letter = upperCase(format.front());
  const std::string_view written = format.substr(1);
  const auto digits = smallNumber(written, mostDigits);
  // A letter with anything but a number up to 99 behind it is a pattern, so "x0 times" goes to
  // patterned(). "Q2" still counts as a standard format and fails later as an unknown one.
  if (letter < 'A' || letter > 'Z' || (!written.empty() && !digits)) return {};
  return StandardFormat{letter, digits};
}

// Nothing for a letter that stands for no format.
std::optional<std::string> standard(Decimal number, const StandardFormat& format, bool isWhole) {
  // F, N and P show two places when the format names none; D has its own default of one digit.
  const auto places = static_cast<size_t>(format.digits.value_or(2));
  switch (format.letter) {
    case 'G':
      return number.sign() + number.written(false);
    case 'D':
      if (!isWhole) return {};
      return number.sign() + number.written(false, std::max(format.digits.value_or(1), 1));
    case 'F':
      number.round(places);
      return number.sign() + number.written(false);
    case 'N':
      number.round(places);
      return number.sign() + number.written(true);
    case 'P':
      // The shift has to come before the rounding: 0.125 with "P1" is 12.5 %, but would be 10.0 %
      // the other way round.
      number.shift(2);
      number.round(places);
      return number.sign() + number.written(true) + " %";
    default:
      return {};
  }
}

std::string hexadecimal(int64_t number, size_t leastDigits, bool hasCapitals) {
  char digits[16];
  // Negative numbers are written as their 64 bits in two's complement, which the sixteen places of
  // the buffer just hold.
  const char* end = std::to_chars(digits, std::end(digits), static_cast<uint64_t>(number), 16).ptr;
  std::string text(static_cast<const char*>(digits), end);
  if (text.size() < leastDigits) text.insert(0, leastDigits - text.size(), '0');
  if (hasCapitals) std::ranges::transform(text, text.begin(), upperCase);
  return text;
}

struct Section {
  std::string_view pattern;
  bool writesSign = false;  // the sign stands in the pattern itself
};

// The section of "positive;negative;zero" that is meant for the number.
Section sectionFor(const Decimal& number, std::string_view pattern) {
  // Sections that the pattern lacks stay empty, and a fourth one is ignored.
  std::array<std::string_view, 3> sections;
  for (std::string_view& section : sections) {
    section = pattern.substr(0, pattern.find(';'));
    pattern.remove_prefix(std::min(section.size() + 1, pattern.size()));
  }
  const auto& [positive, negative, zero] = sections;
  // The number is not rounded yet, so 0.001 does not count as zero here even if the pattern shows
  // no places. Zero without a section of its own takes the first.
  if (number.isZero() && !zero.empty()) return {zero};
  if (!number.negative || negative.empty()) return {positive};
  return {negative, true};
}

size_t countDigits(std::string_view pattern) {
  return std::ranges::count_if(pattern, [](char sign) { return digitSigns.find(sign) != digitSigns.npos; });
}

// "00", "#,##0.0": every "0" is a digit, "#" one that may be missing, anything else stands for itself.
std::string patterned(Decimal number, std::string_view sections) {
  const auto [pattern, writesSign] = sectionFor(number, sections);
  if (writesSign) number.negative = false;
  // When there is no digit sign, npos + 1 wraps around to 0, which the next line relies on.
  const size_t end = pattern.find_last_of(digitSigns) + 1;
  if (end == 0) return std::string(pattern);  // no digits asked for
  const size_t point = std::min(pattern.find('.'), pattern.size());
  // A pattern such as ".00" has no digit sign before its point, so the number begins at the point.
  // For "#,##0.0" the whole part is "#,##0" and the places are "0".
  const size_t begin = std::min(pattern.find_first_of(digitSigns), point);
  const std::string_view whole = pattern.substr(begin, std::min(point, end) - begin);
  const std::string_view places = point < end ? pattern.substr(point + 1, end - point - 1) : "";

  if (pattern.find('%') != pattern.npos) number.shift(2);
  number.round(countDigits(places));
  // Places up to the last "0" are kept, those behind it only if they hold something. With "0.##",
  // 1234.5 is first rounded to "50" behind the point and then cut to "5".
  const size_t keptPlaces = countDigits(places.substr(0, places.rfind('0') + 1));
  while (number.fraction.size() > keptPlaces && number.fraction.back() == '0') number.fraction.pop_back();

  // Each digit sign from the first "0" on must be written: one for "#,##0", three for "000", none
  // for "#", which shows zero as an empty text.
  const size_t leastWhole = countDigits(whole.substr(std::min(whole.find('0'), whole.size())));
  // The minus stands before the leading text of the pattern, not directly before the digits.
  std::string text = number.sign();
  text += pattern.substr(0, begin);
  text += number.written(whole.find(',') != whole.npos, leastWhole);
  text += pattern.substr(end);
  return text;
}

std::optional<std::string> number(auto value, std::string_view format) {
  constexpr bool isWhole = std::is_integral_v<decltype(value)>;
  const auto digits = decimal(value);
  if (!digits) return "-";
  const auto known = standardFormat(format);
  if (!known) return patterned(*digits, format);
  // Hexadecimal needs the integer itself, not its decimal digits. The letter as it was written
  // decides the case: 255 is "00FF" with "X4" and "00ff" with "x4".
  if constexpr (isWhole)
    if (known->letter == 'X')
      return hexadecimal(value, static_cast<size_t>(known->digits.value_or(0)), format.front() == 'X');
  return standard(*digits, *known, isWhole);
}

// What a placeholder stands for; `inside` is what its braces hold.
std::optional<std::string> valueAt(std::string_view inside, Values values) {
  std::string_view format;
  // The format is split off first, because it may hold commas of its own, as in "{0:#,##0}", which
  // must not be taken for a width.
  if (const size_t colon = inside.find(':'); colon != inside.npos) {
    format = inside.substr(colon + 1);
    inside = inside.substr(0, colon);
  }
  int width = 0;
  bool standsLeft = false;
  if (const size_t comma = inside.find(','); comma != inside.npos) {
    std::string_view wanted = inside.substr(comma + 1);
    while (wanted.starts_with(' ')) wanted.remove_prefix(1);
    // A minus before the width puts the value to the left and the blanks behind it: "{1,-3}" makes
    // "b  " of "b".
    standsLeft = wanted.starts_with('-');
    const auto read = smallNumber(wanted.substr(standsLeft ? 1 : 0), widest);
    if (!read) return {};
    width = *read;
    inside = inside.substr(0, comma);
  }
  while (inside.ends_with(' ')) inside.remove_suffix(1);
  const auto index = smallNumber(inside, static_cast<int>(values.size()) - 1);
  if (!index) return {};
  auto written = values[*index].write(format);
  if (!written) return {};
  // Counts all bytes except the continuation bytes of UTF-8, so a Korean letter of three bytes
  // takes up one place of the width.
  const auto letters = std::ranges::count_if(*written, [](char byte) { return (byte & 0xC0) != 0x80; });
  if (letters < width) written->insert(standsLeft ? written->size() : 0, width - letters, ' ');
  return written;
}

}  // namespace

// Only numbers look at the format. A text is written as it is, and no value gives an empty text,
// whatever the format says.
std::optional<std::string> Value::write(std::string_view format) const {
  return std::visit(
      [&](const auto& value) -> std::optional<std::string> {
        using T = std::decay_t<decltype(value)>;
        if constexpr (std::is_same_v<T, std::monostate>)
          return "";
        else if constexpr (std::is_same_v<T, std::string_view>)
          return std::string(value);
        else
          return number(value, format);
      },
      value_);
}

bool addNamed(std::string& text, std::string_view piece) {
  constexpr size_t longest = 16 << 20;
  // A piece is added as a whole or not at all, so no letter is cut in two at the limit of 16 MiB.
  const bool fits = text.size() + piece.size() <= longest;
  if (fits)
    text += piece;
  else
    engine::logErrorOnce("a text becomes too long, and the rest of it is left out");
  return fits;
}

std::optional<std::string> fill(std::string_view text, Values values) {
  std::string filled;
  while (!text.empty()) {
    const char sign = text.front();
    if (sign != '{' && sign != '}') {
      // chooseForm gets what has been filled in so far, so values must be added in the order of
      // the text. When it returns 0 the byte is copied; otherwise that many bytes are passed over.
      const size_t forms = chooseForm(filled, text);
      if (forms == 0) filled += sign;
      text.remove_prefix(std::max<size_t>(forms, 1));
    } else if (text.size() > 1 && text[1] == sign) {
      // Double braces are looked for before placeholders: "{{{0}}}" is "{", then the value, then
      // "}".
      filled += sign;
      text.remove_prefix(2);
    } else {
      const size_t end = text.find('}');
      if (sign == '}' || end == text.npos) return {};
      const auto value = valueAt(text.substr(1, end - 1), values);
      if (!value) return {};
      // A text that grows too long ends here with what it has, and does not count as one that
      // cannot be filled.
      if (!addNamed(filled, *value)) return filled;
      text.remove_prefix(end + 1);
    }
  }
  return filled;
}

}  // namespace text
