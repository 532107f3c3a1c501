/*
 * Turns a parsed JSON value into the type that the reader asks for. Whole numbers go through
 * toLong, which toInt narrows and toLongTruncated tries first; toBool judges the result of toText.
 * Scalars that don't fit become 0 or empty, while operator[] and elements throw JsonError for a
 * wrong shape. Nodes only point into the reply and copy nothing.
 */
#include "data/records/json_node.h"

#include <boost/json.hpp>
#include <charconv>

#include "data/records/converted.h"
#include "data/records/names.h"
#include "data/records/received_json.h"
#include "engine/log.h"
#include "engine/numbers.h"

namespace data {

namespace {

// Out of range gives 0, not a cut value: 3000000000 reads as 0.
int32_t narrowed(int64_t value) { return std::in_range<int32_t>(value) ? static_cast<int32_t>(value) : 0; }

}  // namespace

int32_t toInt(std::string_view text) { return engine::toNumber<int32_t>(text).value_or(0); }

JsonNode JsonNode::operator[](std::string_view key) const {
  if (!exists() || isNothing(*value_)) return {};
  if (!value_->is_object()) throw JsonError("no object around \"" + std::string(key) + "\"");
  const boost::json::value* found = value_->get_object().if_contains(key);
  return found ? JsonNode(*found) : JsonNode();
}

int32_t JsonNode::toInt() const { return narrowed(toLong()); }

int64_t JsonNode::toLong() const {
  if (!exists()) return 0;
  if (value_->is_int64()) return value_->get_int64();
  return value_->is_string() ? integer(value_->get_string()).value_or(0) : 0;
}

int64_t JsonNode::toLongTruncated() const {
  if (const int64_t whole = toLong()) return whole;
  double value = 0;
  if (isText()) value = real(value_->get_string()).value_or(0);
  if (exists() && value_->is_double()) value = value_->get_double();
  // Casting a double of 2^63 or more is undefined, so such values give 0, as does NaN.
  return std::abs(value) < 0x1p63 ? static_cast<int64_t>(value) : 0;
}

bool JsonNode::toBool() const {
  const std::string text = lowerCase(toText());
  return !text.empty() && text != "false";
}

std::string JsonNode::toText() const {
  if (!exists() || value_->is_structured()) return {};
  if (value_->is_string()) return repairedUtf8(value_->get_string());
  // to_chars writes 1234.5 as it is, where serialize would use an exponent.
  if (!value_->is_double()) return boost::json::serialize(*value_);
  char digits[32];
  return {digits, std::to_chars(digits, std::end(digits), value_->get_double()).ptr};
}

std::string JsonNode::textAt(std::string_view key) const {
  std::string text;
  (*this)[key].get(text);
  // get has already made a JSON null empty, so "null" here was sent as a text and is kept only
  // under keys of names.
  return text == "null" && !isName(key) ? "" : text;
}

// In a list of objects any other entry would be read as an empty record, so it is left out. A list of nothing
// but nulls counts as empty.
std::vector<JsonNode> JsonNode::elements() const {
  if (!exists() || isNothing(*value_)) return {};
  if (!value_->is_array()) throw JsonError("a list is something else");
  const boost::json::array& all = value_->get_array();
  std::vector<JsonNode> nodes(all.begin(), all.end());
  const auto isObject = [](const boost::json::value& value) { return value.is_object(); };
  const ptrdiff_t objects = std::ranges::count_if(all, isObject);
  if (objects == std::ssize(all)) return nodes;
  // Without objects it is a list of plain values, and nulls among them keep their place:
  // [null,"a"] gives two nodes.
  if (objects == 0) return std::ranges::all_of(nodes, &JsonNode::isNull) ? std::vector<JsonNode>() : nodes;
  std::erase_if(nodes, [&](const JsonNode& node) { return !isObject(*node.value_); });
  engine::logWarning(std::to_string(std::ssize(all) - objects) + " entries of a list are no objects");
  return nodes;
}

}  // namespace data
