// Writes whole records to the log, for debugging: util::LogObj(&reply);
#pragma once

#include "data/records/named_fields.h"

namespace util {

namespace detail {
std::string jsonOf(const std::function<void(data::NamedFields&)>& walk);
void logJson(const std::string& json);
}  // namespace detail

// Appends it as a JSON object, each number and text under its whole name ("levelInfo[3].exp"), or "null".
template <class Record>
void LogObjValueRecursively(const Record* obj, std::string& sb) {
  // The walk may write, so it gets a copy.
  sb += obj == nullptr ? "null" : detail::jsonOf([&](data::NamedFields& f) { Record(*obj).fields(f); });
  sb += '\n';
}

template <class Record>
void LogObj(const Record* obj) {
  std::string line = "\n";
  LogObjValueRecursively(obj, line);
  detail::logJson(line);
}

}  // namespace util
