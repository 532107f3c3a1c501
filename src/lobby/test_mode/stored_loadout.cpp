// The test loadout on the device: JSON, with the names of the record's fields as its keys.
#include <boost/json/serialize.hpp>
#include <boost/json/value_from.hpp>
#include <boost/json/value_to.hpp>

#include "core/saved.h"
#include "data/records/received_json.h"
#include "engine/log.h"
#include "engine/text_parts.h"
#include "lobby/test_mode/test_loadout.h"
#include "text/format.h"

namespace {

namespace json = boost::json;

const Saved<std::string> savedLoadout{"TESTMODE_JSON_DATA"};

// Hands each field of a record to `visit` with its name.
template <class Visit>
struct ByName {
  ByName& names(const char* list) {
    keys = engine::filledParts(list, ", ");
    return *this;
  }
  void operator()(auto&... fields) {
    size_t next = 0;
    (visit(keys.at(next++), fields), ...);
  }

  Visit visit;
  std::vector<std::string_view> keys = {};
};

template <class T>
constexpr bool isRecord = std::is_same_v<T, USER_TEST_EQUIP_INFO> || std::is_same_v<T, USER_ITEM_DICE>;
template <class T>
constexpr bool isName = requires(T name) { name.view(); };

template <class T>
json::value written(T& value) {
  if constexpr (isRecord<T>) {
    json::object object;
    value.fields(ByName{[&](std::string_view key, auto& field) { object[key] = written(field); }});
    return object;
  } else if constexpr (isName<T>) {
    return json::string(value.view());
  } else {
    return json::value_from(value);
  }
}

// Throws when something is missing, or of another kind or length. Texts are skipped, as they stay empty.
template <class T>
void read(const json::value& from, T& value) {
  if constexpr (isRecord<T>)
    value.fields(ByName{[&](std::string_view key, auto& field) { read(from.at(key), field); }});
  else if constexpr (!isName<T>)
    value = json::value_to<T>(from);
}

}  // namespace

TestLoadout TestLoadout::stored() {
  if (savedLoadout.get().empty()) return {};
  USER_TEST_EQUIP_INFO record;
  try {
    read(data::readJson(savedLoadout.get(), data::largeJson), record);
  } catch (const std::exception&) {
    engine::logError("the stored test loadout cannot be read");
    return {};
  }
  return of(record);
}

void TestLoadout::store() const {
  USER_TEST_EQUIP_INFO record = toSend();
  savedLoadout.set(json::serialize(written(record)));
}
