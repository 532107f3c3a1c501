#include "text/format.h"

#include <charconv>

#include "engine/numbers.h"
#include "text/word_forms.h"

namespace text {

namespace {

constexpr int mostDigits = 99, widest = 1000;

// A number in decimal digits, so that rounding is done on what people see.
struct Decimal {
  bool negative = false;
  std::string whole, fraction;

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
    const bool up = fraction.size() > places && fraction[places] >= '5';
    fraction.resize(places, '0');
    if (up) {
      std::string all = '0' + whole + fraction;
      size_t at = all.size() - 1;
      for (; all[at] == '9'; --at) all[at] = '0';
      ++all[at];
      whole = all.substr(0, all.size() - places), fraction = all.substr(all.size() - places);
      trim();
    }
    if ((whole + fraction).find_first_not_of('0') == std::string::npos) negative = false;
  }

  std::string written(bool thousands, size_t leastWhole = 1) const {
    std::string text = whole;
    if (text.size() < leastWhole) text.insert(0, leastWhole - text.size(), '0');
    if (thousands)
      for (auto at = static_cast<ptrdiff_t>(text.size()) - 3; at > 0; at -= 3) text.insert(at, ",");
    return fraction.empty() ? text : text + '.' + fraction;
  }

 private:
  void trim() { whole.erase(0, whole.find_first_not_of('0')); }
};

template <class T>
std::optional<Decimal> decimal(T number) {
  char digits[400];
  std::to_chars_result end{};
  if constexpr (std::is_floating_point_v<T>) {
    if (!std::isfinite(number)) return {};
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
  const auto value = engine::toNumber<int>(text);
  return value && *value >= 0 && *value <= most ? value : std::nullopt;
}

// "N0", "D2", "F", ...
std::optional<std::string> standard(Decimal number, char kind, std::optional<int> digits, bool isWhole) {
  const auto places = static_cast<size_t>(digits.value_or(2));
  std::string sign, end;
  size_t leastWhole = 1;
  switch (kind) {
    case 'D':
      if (!isWhole) return {};
      leastWhole = std::max(digits.value_or(1), 1);
      break;
    case 'P':
      number.shift(2);
      end = " %";
      [[fallthrough]];
    case 'F':
    case 'N':
      number.round(places);
      break;
    default:
      return {};
  }
  if (number.negative) sign = "-";
  return sign + number.written(kind == 'N' || kind == 'P', leastWhole) + end;
}

// "00", "#,##0.0": every "0" is a digit, "#" one that may be missing, anything else stands for itself.
std::string patterned(Decimal number, std::string_view pattern) {
  // "positive;negative;zero"
  const auto section = [&](int number) {
    std::string_view rest = pattern;
    while (number-- > 0) rest = rest.substr(std::min(rest.find(';'), rest.size() - 1) + 1);
    return rest.substr(0, rest.find(';'));
  };
  if (pattern.find(';') != pattern.npos) {
    const bool isZero = (number.whole + number.fraction).find_first_not_of('0') == std::string::npos;
    if (isZero && !section(2).empty())
      pattern = section(2);
    else if (number.negative && !section(1).empty()) {
      pattern = section(1);
      number.negative = false;
    } else
      pattern = section(0);
  }

  const auto isDigit = [](char sign) { return sign == '0' || sign == '#'; };
  size_t first = pattern.size(), last = 0, point = pattern.size();
  for (size_t i = 0; i < pattern.size(); ++i) {
    if (isDigit(pattern[i])) {
      first = std::min(first, i);
      last = i + 1;
    }
    if (pattern[i] == '.' && point == pattern.size()) point = i;
  }
  if (last == 0) return std::string(pattern);  // no digits asked for
  if (point < first) first = point;
  const std::string_view whole = pattern.substr(first, std::min(point, last) - first);
  const std::string_view places = point < last ? pattern.substr(point + 1, last - point - 1) : "";

  if (pattern.find('%') != pattern.npos) number.shift(2);
  number.round(std::ranges::count_if(places, isDigit));
  const size_t kept = places.rfind('0') == places.npos
                          ? 0
                          : std::ranges::count_if(places.substr(0, places.rfind('0') + 1), isDigit);
  while (number.fraction.size() > kept && number.fraction.back() == '0') number.fraction.pop_back();

  const size_t firstZero = whole.find('0');
  const size_t least = firstZero == whole.npos ? 0 : std::ranges::count_if(whole.substr(firstZero), isDigit);
  std::string result(pattern.substr(0, first));
  if (number.negative) result.insert(0, "-");
  result += number.written(whole.find(',') != whole.npos, least);
  return result.append(pattern.substr(last));
}

std::optional<std::string> number(auto value, std::string_view format) {
  constexpr bool isWhole = std::is_integral_v<decltype(value)>;
  const char kind = format.empty() ? 'G' : static_cast<char>(format.front() & ~32);
  const bool isStandard = format.empty() || (kind >= 'A' && kind <= 'Z' &&
                                             smallNumber("0" + std::string(format.substr(1)), mostDigits));
  const auto digits = decimal(value);
  if (!digits) return "-";
  if (kind == 'G' && isStandard) return (digits->negative ? "-" : "") + digits->written(false);
  if constexpr (isWhole)
    if (kind == 'X' && isStandard) {
      char digits[20];
      std::string text(digits, std::to_chars(digits, std::end(digits), static_cast<uint64_t>(value), 16).ptr);
      const size_t least = *smallNumber("0" + std::string(format.substr(1)), mostDigits);
      if (text.size() < least) text.insert(0, least - text.size(), '0');
      if (format.front() == 'X')
        std::ranges::transform(text, text.begin(), [](char c) { return c >= 'a' ? c & ~32 : c; });
      return text;
    }
  if (!isStandard) return patterned(*digits, format);
  return standard(*digits, kind, format.size() > 1 ? smallNumber(format.substr(1), mostDigits) : std::nullopt,
                  isWhole);
}

}  // namespace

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

std::optional<std::string> fill(std::string_view text, Values values) {
  std::string filled;
  for (size_t i = 0; i < text.size(); ++i) {
    const char sign = text[i];
    if (sign != '{' && sign != '}') {
      if (const size_t length = chooseForm(filled, text.substr(i)); length > 0) {
        i += length - 1;
        continue;
      }
      filled += sign;
      continue;
    }
    if (i + 1 < text.size() && text[i + 1] == sign) {
      filled += sign;
      ++i;
      continue;
    }
    const size_t end = text.find('}', i);
    if (sign == '}' || end == text.npos) return {};
    std::string_view inside = text.substr(i + 1, end - i - 1), format;
    i = end;
    if (const size_t colon = inside.find(':'); colon != inside.npos) {
      format = inside.substr(colon + 1);
      inside = inside.substr(0, colon);
    }
    int width = 0;
    bool left = false;
    if (const size_t comma = inside.find(','); comma != inside.npos) {
      std::string_view wanted = inside.substr(comma + 1);
      while (wanted.starts_with(' ')) wanted.remove_prefix(1);
      left = wanted.starts_with('-');
      const auto read = smallNumber(wanted.substr(left), widest);
      if (!read) return {};
      width = *read;
      inside = inside.substr(0, comma);
    }
    while (inside.ends_with(' ')) inside.remove_suffix(1);
    const auto index = smallNumber(inside, static_cast<int>(values.size()) - 1);
    if (!index) return {};
    auto written = values[*index].write(format);
    if (!written) return {};
    const auto letters = std::ranges::count_if(*written, [](char byte) { return (byte & 0xC0) != 0x80; });
    if (letters < width) written->insert(left ? written->size() : 0, width - letters, ' ');
    filled += *written;
  }
  return filled;
}

std::vector<std::string_view> parts(std::string_view text, std::string_view separator) {
  std::vector<std::string_view> all;
  while (!text.empty()) {
    const size_t end = std::min(text.find(separator), text.size());
    if (end > 0) all.push_back(text.substr(0, end));
    text.remove_prefix(std::min(end + separator.size(), text.size()));
  }
  return all;
}

}  // namespace text
