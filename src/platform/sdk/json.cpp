/*
 * Reads JSON into light handles on a shared tree and writes it back as text. Lookups on something
 * missing or of another shape give a missing handle, so they can be chained without checks. Both
 * writers use one recursive function and differ only in whether numbers and other bare scalars are
 * quoted.
 */
#include "platform/sdk/json.h"

#include <boost/json/serialize.hpp>

#include "data/records/converted.h"
#include "data/records/received_json.h"

namespace Tessly {

namespace {

// With quoting, {"a":1,"b":[2]} becomes {"a":"1","b":["2"]}; without it, the text stays as it was.
// Strings come out the same both ways.
void append(std::string& out, const boost::json::value& value, bool quotesScalars) {
  if (const auto* object = value.if_object()) {
    out += '{';
    for (const auto& member : *object) {
      if (&member != object->begin()) out += ',';
      // Keys go through serialize so that quotes and control characters in them are escaped.
      out += boost::json::serialize(boost::json::string(member.key())) + ':';
      append(out, member.value(), quotesScalars);
    }
    out += '}';
  } else if (const auto* array = value.if_array()) {
    out += '[';
    for (const auto& element : *array) {
      if (&element != array->begin()) out += ',';
      append(out, element, quotesScalars);
    }
    out += ']';
  } else if (value.is_string()) {
    out += boost::json::serialize(value);
  } else if (quotesScalars) {
    out += '"' + data::JsonNode(value).toText() + '"';
  } else {
    // JSON has no infinity or NaN, so such a double is written as null.
    out += value.is_double() && !std::isfinite(value.get_double()) ? "null" : data::JsonNode(value).toText();
  }
}

}  // namespace

Json::Json(boost::json::value value) : value_(std::make_shared<boost::json::value>(std::move(value))) {}

Json Json::parse(std::string_view text) {
  boost::json::value value = data::readJson(text, data::largeJson);
  return value.is_structured() ? Json(std::move(value)) : Json();
}

Json Json::at(const boost::json::value& inner) const {
  Json part;
  // The pointer shares ownership of the whole tree but points at the inner value, so a part stays
  // valid after the root handle is gone, and no subtree is copied.
  part.value_ = {value_, &inner};
  return part;
}

size_t Json::size() const {
  if (isObject()) return value_->get_object().size();
  return exists() && value_->is_array() ? value_->get_array().size() : 0;
}

Json Json::operator[](std::string_view key) const {
  const boost::json::value* found = isObject() ? value_->get_object().if_contains(key) : nullptr;
  return found ? at(*found) : Json();
}

std::vector<Json> Json::elements() const {
  std::vector<Json> all;
  if (exists() && value_->is_array())
    for (const auto& element : value_->get_array()) all.push_back(at(element));
  return all;
}

// Goes through the text, so 0.5 and "0.5" read alike; what is no number gives 0.
float Json::toFloat() const { return static_cast<float>(data::real(text()).value_or(0)); }

// Throws where the other readers fall back, so that a bad date is not taken for a real one.
int64_t Json::date() const {
  if (const auto number = data::integer(text())) return *number;
  throw data::JsonError("\"" + text() + "\" is no date");
}

std::vector<std::string> Json::commaList() const {
  const std::string all = text();
  std::vector<std::string> parts;
  if (all.empty() || all == "null") return parts;
  // The <= keeps an empty last part: "a," gives "a" and "", as the second round starts at 2, the
  // text's size. Past the last comma, min turns npos into the size, and the loop ends.
  for (size_t from = 0; from <= all.size();) {
    const size_t comma = std::min(all.find(',', from), all.size());
    parts.push_back(all.substr(from, comma - from));
    from = comma + 1;
  }
  return parts;
}

// Names go first, then whole numbers that fit int32_t. A number is not compared with the declared
// constants, so callers may get a value that has no name.
std::optional<int32_t> Json::constantIn(const NamedConstants& constants) const {
  if (const auto named = constants.value(text())) return named;
  const auto number = data::integer(text());
  return number && std::in_range<int32_t>(*number) ? std::optional<int32_t>(*number) : std::nullopt;
}

std::string Json::write() const { return exists() ? writeJson(*value_) : ""; }

std::string writeJson(const boost::json::value& value) {
  std::string out;
  append(out, value, true);
  return out;
}

std::string writePlainJson(const boost::json::value& value) {
  std::string out;
  append(out, value, false);
  return out;
}

std::string joined(const std::vector<std::string>& items, std::string_view between) {
  std::string all;
  // The first item is known by its address, not its content, so empty items keep their separators:
  // {"", "b"} gives ",b".
  for (const std::string& item : items) all.append(&item == items.data() ? "" : between).append(item);
  return all;
}

std::string decimal(double number) { return Json(number).text(); }

FieldLines& FieldLines::operator()(std::string_view name, std::string_view value) {
  // The line break comes before the field, so the text begins with one and ends without.
  text_.append("\n ").append(name).append("=").append(value);
  return *this;
}

FieldLines& FieldLines::operator()(std::string_view name, const std::vector<std::string>& values) {
  // A list that is not empty ends in a comma: {"a", "b"} is logged as "a,b,", while an empty one
  // leaves nothing after the equals sign.
  return (*this)(name, joined(values) + (values.empty() ? "" : ","));
}

}  // namespace Tessly
