/*
 * Turns the fields of a record into one JSON object and hands finished text to the log. The walk
 * calls the callback for each field, which stores the value under the field's name.
 */
#include "data/records/log_obj.h"

#include <boost/json/serialize.hpp>

#include "core/mlog.h"

namespace util::detail {

std::string jsonOf(const std::function<void(data::NamedFields&)>& walk) {
  boost::json::object json;
  const data::NamedFields::Each add = [&](const data::Field& field) {
    using enum data::Field::Kind;
    const std::string written = field.text();
    boost::json::value& value = json[field.name];
    // A boolean is taken from the field itself, while numbers are parsed back from their text and
    // become 0 if that fails. Texts are repaired first, since JSON has to be valid UTF-8.
    if (field.kind == boolean)
      value = *static_cast<const bool*>(field.at);
    else if (field.kind == integer)
      value = data::integer(written).value_or(0);
    else if (field.kind == real)
      value = data::real(written).value_or(0);
    else
      value = data::repairedUtf8(written);
  };
  data::NamedFields fields(add);
  walk(fields);
  return boost::json::serialize(json);
}

void logJson(const std::string& json) { MLog::Log(json); }

}  // namespace util::detail
