#include "data/records/received_json.h"

#include <boost/json/parse.hpp>

#include "engine/log.h"

namespace data {

boost::json::value parsedJson(std::string_view text) {
  constexpr std::string_view mark = "\xEF\xBB\xBF";
  if (text.starts_with(mark)) text.remove_prefix(mark.size());
  boost::json::error_code error;
  return boost::json::parse(text, error, {}, {.allow_invalid_utf8 = true});
}

bool isNothing(const boost::json::value& value) {
  if (const auto* flag = value.if_bool()) return !*flag;
  if (const auto* text = value.if_string()) return text->empty();
  if (const auto* list = value.if_array()) return list->empty();
  if (const auto* object = value.if_object()) return object->empty();
  return value.is_null();
}

void Entries::leaveOut(const char* why) {
  if (leftOut_++ == 0) why_ = why;
}

Entries::~Entries() {
  if (leftOut_ > 0)
    engine::logWarning(std::to_string(leftOut_) + " entries of a list could not be read: " + why_);
}

}  // namespace data
