// Fills texts like "{0} of {1:N0}" with values.
//
// A placeholder is "{" index ["," width] [":" format] "}"; "{{" and "}}" are single braces. Numbers are
// written as in English: "," between thousands, "." before decimals. Their formats are D, F, N, P and X, each
// with a number of digits or without, and patterns like "00", "#,##0.0" or "0.#%".
#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace text {

// What a placeholder can stand for. It only looks at a text, which must live as long as the call.
class Value {
 public:
  Value() = default;  // none
  Value(bool) = delete;
  template <class T>
    requires(std::is_integral_v<T> && !std::is_same_v<T, bool>) || std::is_enum_v<T>
  Value(T number) : value_(static_cast<int64_t>(number)) {}
  Value(float number) : value_(number) {}
  Value(double number) : value_(number) {}
  template <class T>
    requires std::is_convertible_v<const T&, std::string_view>
  Value(const T& text) : value_(static_cast<std::string_view>(text)) {}

  bool none() const { return value_.index() == 0; }
  // Nothing when there is no such format.
  std::optional<std::string> write(std::string_view format = {}) const;

 private:
  std::variant<std::monostate, int64_t, float, double, std::string_view> value_;
};

class Values : public std::span<const Value> {
 public:
  Values() = default;
  Values(std::initializer_list<Value> values) : span(values.begin(), values.size()) {}
  Values(const std::vector<Value>& values) : span(values) {}
};

// Nothing when the text cannot be filled: a single brace, an index without a value, an unknown format.
std::optional<std::string> fill(std::string_view text, Values values);

// The same, but a text that cannot be filled stays as it is, so that people see its fault.
std::string format(std::string_view text, const auto&... values) {
  return fill(text, {Value(values)...}).value_or(std::string(text));
}

}  // namespace text
