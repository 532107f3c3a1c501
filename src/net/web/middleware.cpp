/*
 * Turns the middleware's JSON into typed fields and back into text. A reply goes through parsed,
 * then JsonReader looks up each listed key and calls the read that fits the field. Values of the
 * wrong kind end in isNo, whose JsonError either costs one list or map entry or reaches the
 * caller.
 */
#include "net/web/middleware.h"

#include <boost/json/serialize.hpp>

#include "core/dates.h"
#include "core/time_manager.h"
#include "data/records/names.h"
#include "engine/numbers.h"
#include "net/web/reply_json.h"

namespace middleware {

namespace {

using Value = boost::json::value;

// Builds texts such as "a string that is no date". It never returns, so callers may use the value
// right after their check.
[[noreturn]] void isNo(const char* wanted, const Value& from) {
  throw data::JsonError(std::string("a ") + boost::json::to_string(from.kind()).data() + " that is no " +
                        wanted);
}

// Long numbers are often sent as texts.
template <class T>
T number(const Value& from) {
  if (from.is_bool()) return from.get_bool();
  boost::system::error_code error;
  // Fails when the value does not fit T exactly: 3.0 gives the int32_t 3, but 3.5 is refused.
  const T plain = from.to_number<T>(error);
  if (!error) return plain;
  if (const auto written = from.is_string() ? engine::toNumber<T>(from.get_string()) : std::nullopt)
    return *written;
  isNo("number that fits", from);
}

template <class T>
void readNumber(const Value& from, T& field) {
  if (!from.is_null()) field = number<T>(from);
}

// "02:30" or "02:30:00", perhaps with a fraction.
std::optional<int32_t> secondsOfDay(std::string_view text) {
  // With the first day of 1970 in front, the seconds since 1970 are those of the day: "02:30"
  // gives 9000. A text without a colon is refused.
  const auto time = data::utcSeconds("1970-01-01 " + std::string(text));
  return time && text.find(':') != text.npos ? std::optional(static_cast<int32_t>(*time)) : std::nullopt;
}

}  // namespace

void JsonReader::read(const Value& from, bool& field) {
  if (from.is_null()) return;
  // Compares as lower-case text, so true, "True", 1 and "1" all pass.
  const std::string word = data::lowerCase(data::JsonNode(from).toText());
  if (word != "true" && word != "false" && word != "1" && word != "0") isNo("flag", from);
  field = word == "true" || word == "1";
}

void JsonReader::read(const Value& from, int32_t& field) { readNumber(from, field); }
void JsonReader::read(const Value& from, int64_t& field) { readNumber(from, field); }
void JsonReader::read(const Value& from, float& field) { readNumber(from, field); }
void JsonReader::read(const Value& from, double& field) { readNumber(from, field); }

void JsonReader::read(const Value& from, std::string& field) {
  if (from.is_structured()) isNo("text", from);
  field = from.is_null() ? "" : data::JsonNode(from).toText();
}

void JsonReader::read(const Value& from, DateTime& field) {
  if (from.is_null()) return;
  if (!from.is_string()) isNo("date", from);
  const std::string_view text = from.get_string();
  // The search starts at the first colon, or the hyphens of the date would pass for the sign of a
  // zone.
  const size_t zone = text.find_first_of("Z+-", text.find(':'));
  const auto local = data::utcSeconds(text.substr(0, zone));
  const bool isUtc = zone == text.npos || text.substr(zone) == "Z";
  const auto offset = isUtc ? 0 : secondsOfDay(text.substr(zone + 1));
  if (!local || !offset) isNo("date", from);
  field.offset = !isUtc && text[zone] == '-' ? -*offset : *offset;
  // Local time minus offset is UTC: 12:00 at "+09:00" has the offset 32400 and becomes 03:00.
  field.seconds = *local - field.offset;
}

void JsonReader::read(const Value& from, Duration& field) {
  if (from.is_null()) return;
  if (!from.is_string()) isNo("duration", from);
  std::string_view text = from.get_string();
  const bool isNegative = text.starts_with('-');
  text.remove_prefix(isNegative);
  const size_t dot = text.find('.');
  // A dot before the first colon ends the days, as in "1.02:30:00"; a later one starts a fraction.
  const bool hasDays = dot < text.find(':');
  const auto days = hasDays ? engine::toNumber<uint32_t>(text.substr(0, dot)) : 0;
  const auto rest = secondsOfDay(text.substr(hasDays ? dot + 1 : 0));
  if (!days || !rest) isNo("duration", from);
  // The sign covers days and time together: "-1.02:30:00" is minus the sum of one day and 9000
  // seconds.
  field.seconds = (*days * TimeManager::DAY_SEC + *rest) * (isNegative ? -1 : 1);
}

const boost::json::object& JsonReader::objectOf(const Value& from) {
  // Static because a reference to it is returned and JsonReader keeps it. Being empty, it leaves
  // every field as it was.
  static const boost::json::object none;
  if (from.is_object()) return from.get_object();
  if (!data::isNothing(from)) isNo("object", from);
  return none;
}

const boost::json::array& JsonReader::arrayOf(const Value& from) {
  if (!from.is_array()) isNo("list", from);
  return from.get_array();
}

int32_t JsonReader::constant(const Value& from, const NamedConstants& constants) {
  // Names come first; a text that is no known name may still be a number, such as "3".
  const auto named = from.is_string() ? constants.value(from.get_string()) : std::nullopt;
  return named ? *named : number<int32_t>(from);
}

Value parsed(std::string_view text) {
  Value reply = data::readJson(text, replyJson);
  data::makeNamesPlain(reply);
  return reply;
}
std::string compact(const Value& value) { return boost::json::serialize(value); }

}  // namespace middleware
