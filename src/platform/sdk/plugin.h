// What all facades of the platform's SDK stand on: its log, the registry of their callbacks, and the way a
// class of the native side is called.
#pragma once

#include <map>

#include "platform/bridge.h"
#include "platform/sdk/result.h"

namespace PrivateTessly {

using Tessly::Json;
using Tessly::Result;

// Silent unless the log mode is DEBUG.
namespace TLog {
bool isOn();
void Verbose(std::string_view message);
void Warning(std::string_view message);
void Error(std::string_view message);
}  // namespace TLog

// One answer of the native side.
struct BaseResult {
  explicit BaseResult(std::string_view result);
  // Also for an answer without a result, which `TesslyResult` counts as a failure.
  bool IsSuccess() const { return Status == 1; }
  const std::string& ToString() const { return RawResult; }

  int32_t Status = 0;
  std::string CallbackId;
  bool IsKeepCallback = false;
  std::string Name, RawResult;
  Json Data;
  Result TesslyResult;
};

using TesslyDelegate = std::function<void(const BaseResult&)>;

// It outlives a soft restart, because calls that are under way then are still answered.
class TesslyCallbackManager {
 public:
  static constexpr const char* PLUGIN_NAME = "TesslyPluginObject";
  static TesslyCallbackManager& Instance();
  static void Destroy();  // the counter and the registrations stay

  std::string addTesslyDelegate(TesslyDelegate callback);  // empty for an empty one
  void onComplete(std::string_view message);
  size_t waiting() const { return tesslyDelegates_.size(); }

 private:
  std::map<std::string, TesslyDelegate> tesslyDelegates_;
  int32_t lastAsyncId_ = 0;
};

namespace TesslyPrivateUtils {
Result BuildNotSupportErrorMessage();
// These two answer the callback at once.
void BuildNotSupportErrorMessage(const std::string& callbackID);
void SuccessData(const std::string& callbackID, std::optional<boost::json::value> data);
}  // namespace TesslyPrivateUtils

void notSupported(TesslyDelegate handler);
TesslyDelegate plain(Tessly::Callback<> callback);  // passes the result alone
Result unreadable(const BaseResult& answer, const data::JsonError& error);

// Passes what `read` makes of the data where the answer says `IsSuccess`. A failure, and data that cannot be
// read, pass `otherwise`.
template <class Value, class Read>
TesslyDelegate reading(Tessly::Callback<Value> callback, Read read, std::decay_t<Value> otherwise = {}) {
  return [=](const BaseResult& answer) {
    Result result = answer.TesslyResult;
    std::decay_t<Value> value = otherwise;
    try {
      if (answer.IsSuccess()) value = read(answer.Data);
    } catch (const data::JsonError& error) {
      result = unreadable(answer, error);
    }
    if (callback) callback(result, value);
  };
}
template <class Record>
TesslyDelegate readingRecord(Tessly::Callback<const std::optional<Record>&> callback) {
  return reading(std::move(callback), [](const Json& data) { return Record(data); });
}
template <class Record>
TesslyDelegate readingList(Tessly::Callback<const std::vector<Record>&> callback, const char* key) {
  return reading(std::move(callback), [key](const Json& data) { return data[key].list<Record>(); });
}
TesslyDelegate readingText(Tessly::Callback<const std::string&> callback, const char* key,
                           std::string otherwise = {});

// {"key": [the records]}
template <class Record>
std::string listUnder(const char* key, const std::vector<Record>& records,
                      boost::json::object (Record::*json)() const = &Record::getJsonInfo) {
  boost::json::object root;
  boost::json::array& list = root[key].emplace_array();
  for (const auto& record : records) list.push_back((record.*json)());
  return Tessly::writeJson(root);
}

// A class of the native side.
struct Plugin {
  const char* name;

  template <class... Arguments>
  bridge::Value call(const char* method, const Arguments&... arguments) const {
    return bridge::call(name, method, arguments...);
  }
  bool flag(const char* method, const auto&... arguments) const {
    return bridge::flag(call(method, arguments...));
  }
  std::string text(const char* method, const auto&... arguments) const {
    return bridge::text(call(method, arguments...));
  }

  // The callback id goes first.
  void ask(const char* method, TesslyDelegate handler, const auto&... arguments) const {
    if (!bridge::hasNativeSide()) return notSupported(std::move(handler));
    call(method, idOf(std::move(handler)), arguments...);
  }
  void askWithIdLast(const char* method, TesslyDelegate handler, const auto&... arguments) const {
    if (!bridge::hasNativeSide()) return notSupported(std::move(handler));
    call(method, arguments..., idOf(std::move(handler)));
  }

 private:
  static bridge::CallbackId idOf(TesslyDelegate handler);
};

// Collects the arguments of a call that takes them as one JSON text. What is empty or absent is left out.
class TesslyMethodArguments {
 public:
  TesslyMethodArguments() : arguments_(std::make_shared<boost::json::object>()) {}
  explicit TesslyMethodArguments(std::shared_ptr<boost::json::object> arguments)
      : arguments_(std::move(arguments)) {}

  void AddString(std::string_view name, std::string_view value);
  void AddUri(std::string_view name, std::string_view uri) { AddString(name, uri); }
  template <class T>
  void AddPrimitive(std::string_view name, T value) {
    if constexpr (std::is_enum_v<T>)
      (*arguments_)[name] = Tessly::nameOf(value);
    else if constexpr (std::is_same_v<T, char>)
      (*arguments_)[name] = std::string(1, value);
    else
      (*arguments_)[name] = value;
  }
  template <class T>
  void AddNullablePrimitive(std::string_view name, std::optional<T> value) {
    if (value) AddPrimitive(name, *value);
  }
  template <class T>
  void AddList(std::string_view name, const std::optional<std::vector<T>>& list) {
    if (list) (*arguments_)[name] = boost::json::array(list->begin(), list->end());
  }
  void AddDictionary(std::string_view name, const std::optional<boost::json::object>& map);
  void AddCommaSeparatedList(std::string_view name, const std::optional<std::vector<std::string>>& items);

  std::string ToJsonString() const { return Tessly::writePlainJson(*arguments_); }
  static std::map<std::string, std::string> ToStringDict(const boost::json::object& map);

 private:
  std::shared_ptr<boost::json::object> arguments_;  // copies write into the same
};

namespace Test {
void SetMcc(const std::string& mcc);
void SetUserKey(const std::string& userKey);
void SetCharacterID(const std::string& characterID);
}  // namespace Test

}  // namespace PrivateTessly
