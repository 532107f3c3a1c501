// JSON as the platform's SDK reads and writes it: every scalar counts as its text, and what is missing or of
// another shape reads as empty.
#pragma once

#include <boost/json/value.hpp>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/named_constants.h"
#include "data/records/json_node.h"
#include "data/records/received_json.h"
#include "engine/flag_text.h"

// An enumeration whose constants also travel by name.
#define TESSLY_ENUM(Name, ...)                     \
  enum class Name : int32_t { __VA_ARGS__ };       \
  inline const NamedConstants& constantsOf(Name) { \
    static const NamedConstants all(#__VA_ARGS__); \
    return all;                                    \
  }

namespace Tessly {

template <NamedConstant Enum>
std::string nameOf(Enum constant) {
  return constantsOf(constant).name(static_cast<int32_t>(constant));
}

// One value of a parsed text, or a missing one. It keeps the whole text alive.
class Json {
 public:
  Json() = default;
  explicit Json(boost::json::value value);
  static Json parse(std::string_view text);  // missing unless it is an object or an array

  bool exists() const { return value_ != nullptr; }
  bool isObject() const { return exists() && value_->is_object(); }
  size_t size() const;  // of an object or an array
  Json operator[](std::string_view key) const;
  std::vector<Json> elements() const;

  std::string text() const { return node().toText(); }
  int32_t toInt() const { return node().toInt(); }
  int64_t toLong() const { return node().toLong(); }
  float toFloat() const;
  bool toBool() const { return node().toBool(); }
  int64_t date() const;                        // throws data::JsonError for anything but a whole number
  std::vector<std::string> commaList() const;  // empty for "null"

  // Reads a constant by its exact name or by any number.
  template <NamedConstant Enum>
  std::optional<Enum> constant() const {
    const auto value = constantIn(constantsOf(Enum{}));
    return value ? std::optional(static_cast<Enum>(*value)) : std::nullopt;
  }
  template <class Record>
  std::vector<Record> list() const {
    std::vector<Record> records;
    data::Entries entries;
    for (const Json& element : elements()) entries([&] { records.emplace_back(element); });
    return records;
  }

  std::string write() const;  // as writeJson; empty for a missing one
  data::JsonNode node() const { return exists() ? data::JsonNode(*value_) : data::JsonNode(); }

 private:
  Json at(const boost::json::value& inner) const;
  std::optional<int32_t> constantIn(const NamedConstants& constants) const;

  std::shared_ptr<const boost::json::value> value_;
};

std::string writeJson(const boost::json::value& value);       // every scalar in quotes
std::string writePlainJson(const boost::json::value& value);  // numbers and flags bare

std::string joined(const std::vector<std::string>& items, std::string_view between = ",");
std::string decimal(double number);  // a whole one without a fraction

// A record for the log, a field a line.
class FieldLines {
 public:
  FieldLines& operator()(std::string_view name, std::string_view value);
  FieldLines& operator()(std::string_view name, const std::vector<std::string>& values);
  FieldLines& operator()(std::string_view name, std::integral auto value) {
    if constexpr (std::is_same_v<decltype(value), bool>) return (*this)(name, engine::flagText(value));
    return (*this)(name, std::to_string(value));
  }
  template <class Record>
  FieldLines& section(std::string_view name, const std::vector<Record>& records) {
    text_.append("\n[").append(name).append("]");
    for (const Record& record : records) text_ += record.ToString();
    return *this;
  }
  template <class Record>
  FieldLines& section(std::string_view name, const std::optional<Record>& record) {
    return section(name, record ? std::vector{*record} : std::vector<Record>());
  }
  operator std::string() const { return text_; }

 private:
  std::string text_;
};

}  // namespace Tessly
