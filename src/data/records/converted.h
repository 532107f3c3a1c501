// Fields that the game uses in another form than the file has them in: dates as seconds, lists written as
// text.
#pragma once

#include <ranges>

#include "core/dates.h"
#include "core/plain_text.h"
#include "data/records/codec.h"

namespace data {

// Whether F, the parameter of `fields`, fills the fields or only looks at them.
template <class F>
constexpr bool reads = std::remove_reference_t<F>::reading;

// Holds what `convert` makes of the file's `Raw`, and `Raw` as well, so that the row can be written again.
// Converts by itself to the value, and a list can be walked directly.
template <class Raw, auto convert>
class Converted {
 public:
  using Value = std::remove_cvref_t<std::invoke_result_t<decltype(convert), const Raw&>>;

  Converted() = default;
  // For rows that no file fills. Such a value has no form in a file.
  Converted(Value value) : value_(std::move(value)) {}

  operator const Value&() const { return value_; }
  const Value& operator*() const { return value_; }
  const Value* operator->() const { return &value_; }

  auto begin() const
    requires std::ranges::range<Value>
  {
    return value_.begin();
  }
  auto end() const { return value_.end(); }
  auto size() const { return value_.size(); }
  bool empty() const { return value_.empty(); }
  const auto& operator[](size_t i) const { return value_[i]; }

  void fields(auto&& f) {
    f(raw_);
    if constexpr (reads<decltype(f)>) value_ = convert(raw_);
  }

 private:
  Raw raw_{};
  Value value_{};
};

// The whole text as one number, blanks around it allowed.
std::optional<int64_t> integer(std::string_view text);
std::optional<double> real(std::string_view text);

// The integers between semicolons or commas, with nothing for an empty entry. What is no integer throws
// std::invalid_argument, or is left out by `knownIntegers`.
std::vector<int32_t> integers(std::string_view text);
std::vector<int64_t> longIntegers(std::string_view text);
std::vector<int32_t> knownIntegers(std::string_view text);

std::string trimmed(std::string_view text);  // without the blanks around it

inline bool isOne(int32_t value) { return value == 1; }
inline bool isSet(int32_t value) { return value != 0; }
inline int64_t widened(int32_t value) { return value; }

template <int N>
using Date = Converted<Text<N>, tableDate>;  // -1 when there is none
template <int N>
using ClockDate = Converted<Text<N>, clockDate>;  // 0 when there is none
template <int N>
using IntList = Converted<Text<N>, integers>;
template <int N>
using Trimmed = Converted<Text<N>, trimmed>;
template <int N>
using LowerCase = Converted<Text<N>, lowerCase>;
using Flag = Converted<int32_t, isSet>;
using OneIsTrue = Converted<int32_t, isOne>;  // and every other number is false
using Widened = Converted<int32_t, widened>;

// A field that is kept as a string, because others than the file fill it too.
template <int N>
void text(auto&& f, const char* name, std::string& value) {
  Text<N> raw = value;
  f.names(name)(raw);
  if constexpr (reads<decltype(f)>) value = raw.str();
}

// A date that is kept as seconds, because other files hold it so.
template <int N>
void date(auto&& f, const char* name, int64_t& value) {
  Text<N> raw = dateText(value);
  f.names(name)(raw);
  if constexpr (reads<decltype(f)>) value = tableDate(raw);
}

// Bytes of the file that the row has no use for.
template <int N>
void skip(auto&& f) {
  Text<N> unused;
  f(unused);
}

}  // namespace data
