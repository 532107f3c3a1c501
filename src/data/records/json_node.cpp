#include "data/records/json_node.h"

#include <boost/json.hpp>
#include <charconv>

namespace data {

namespace {

std::string_view trimmed(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n\v\f";
  const size_t first = text.find_first_not_of(blanks);
  if (first == text.npos) return {};
  text = text.substr(first, text.find_last_not_of(blanks) - first + 1);
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  return text;
}

template <class T>
T number(std::string_view text) {
  text = trimmed(text);
  T value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && end == text.data() + text.size() ? value : 0;
}

}  // namespace

int32_t toInt(std::string_view text) { return number<int32_t>(text); }

JsonNode JsonNode::operator[](std::string_view key) const {
  if (!exists() || !value_->is_object()) throw JsonError("no object around \"" + std::string(key) + "\"");
  const boost::json::value* found = value_->get_object().if_contains(key);
  return found ? JsonNode(*found) : JsonNode();
}

int32_t JsonNode::toInt() const {
  const int64_t value = toLong();
  return std::in_range<int32_t>(value) ? static_cast<int32_t>(value) : 0;
}

int64_t JsonNode::toLong() const {
  if (!exists()) return 0;
  if (value_->is_int64()) return value_->get_int64();
  return value_->is_string() ? number<int64_t>(value_->get_string()) : 0;
}

int64_t JsonNode::toLongTruncated() const {
  if (const int64_t whole = toLong()) return whole;
  if (!exists()) return 0;
  const double value = value_->is_string()   ? number<double>(value_->get_string())
                       : value_->is_double() ? value_->get_double()
                                             : 0;
  return std::abs(value) < 0x1p63 ? static_cast<int64_t>(value) : 0;
}

bool JsonNode::toBool() const {
  std::string text = toText();
  for (char& c : text) c |= 0x20;
  return !text.empty() && text != "false";
}

std::string JsonNode::toText() const {
  if (!exists() || value_->is_structured()) return {};
  if (value_->is_string()) return std::string(value_->get_string());
  if (!value_->is_double()) return boost::json::serialize(*value_);
  char digits[32];
  return {digits, std::to_chars(digits, std::end(digits), value_->get_double()).ptr};
}

std::vector<JsonNode> JsonNode::elements() const {
  if (!exists()) return {};
  if (!value_->is_array()) throw JsonError("a list is something else");
  return {value_->get_array().begin(), value_->get_array().end()};
}

}  // namespace data
