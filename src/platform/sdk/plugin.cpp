#include "platform/sdk/plugin.h"

#include "core/program_state.h"
#include "engine/log.h"
#include "net/web/web_network_mgr.h"
#include "platform/sdk/settings.h"

namespace PrivateTessly {

namespace {

TesslyCallbackManager manager;
const ProgramState forgotten{[] { manager = {}; }};
const bridge::Receiver receiver{TesslyCallbackManager::PLUGIN_NAME,
                                [](std::string_view message) { manager.onComplete(message); }};

constexpr Plugin testPlugin{"TestPlugin"};

void writeLine(void (*log)(std::string_view), std::string_view message) {
  if (TLog::isOn()) log("[TLog] " + std::string(message));
}

}  // namespace

bool TLog::isOn() { return Tessly::Settings::LogMode() == Tessly::Common::LogLevel::DEBUG; }
void TLog::Verbose(std::string_view message) { writeLine(engine::log, message); }
void TLog::Warning(std::string_view message) { writeLine(engine::logWarning, message); }
void TLog::Error(std::string_view message) { writeLine(engine::logError, message); }

BaseResult::BaseResult(std::string_view result) : RawResult(result) {
  if (TLog::isOn()) TLog::Verbose("BaseResult(Callback) : " + web::masked(result));
  const Json root = Json::parse(result);
  Status = root["status"].toInt();
  IsKeepCallback = root["is_keep_callback"].toBool();
  CallbackId = root["callback_id"].text();
  Name = root["method_name"].text();
  Data = root["result"]["data"];
  TesslyResult = root["result"].exists() ? Result(IsSuccess(), root["result"]["error"])
                                         : Result(false, TesslyErrorCode::CLIENT_ERROR_BASE, "Default Error");
}

TesslyCallbackManager& TesslyCallbackManager::Instance() { return manager; }

void TesslyCallbackManager::Destroy() { TLog::Verbose("TesslyCallbackManager Destroy ---"); }

std::string TesslyCallbackManager::addTesslyDelegate(TesslyDelegate callback) {
  if (!callback) return {};
  const std::string id = std::to_string(++lastAsyncId_);
  tesslyDelegates_[id] = std::move(callback);
  return id;
}

void TesslyCallbackManager::onComplete(std::string_view message) {
  const Json root = Json::parse(message);
  if (!root.exists()) {
    if (message.starts_with('{')) engine::logError("an answer of the platform is no JSON");
    return;
  }
  const std::string id = root["callback_id"].text();
  if (id.empty()) return TLog::Error("callbackId is null or empty");
  const auto found = tesslyDelegates_.find(id);
  if (found == tesslyDelegates_.end()) return TLog::Error("Not Finded callbackId!");

  const BaseResult answer(message);
  const TesslyDelegate callback = found->second;
  callback(answer);
  if (!answer.IsKeepCallback && answer.Name != "SetNativeEventReceiver") tesslyDelegates_.erase(id);
}

Result TesslyPrivateUtils::BuildNotSupportErrorMessage() {
  return {false, TesslyErrorCode::NOT_SUPPORTED, "Not Supported API"};
}

void TesslyPrivateUtils::BuildNotSupportErrorMessage(const std::string& callbackID) {
  const Result failure = BuildNotSupportErrorMessage();
  boost::json::object result;
  result["error"] = {{"error_code", *failure.ErrorCode}, {"error_message", failure.ErrorMessage}};
  manager.onComplete(Tessly::writeJson({{"callback_id", callbackID}, {"status", 0}, {"result", result}}));
}

void TesslyPrivateUtils::SuccessData(const std::string& callbackID, std::optional<boost::json::value> data) {
  boost::json::object result;
  if (data) result["data"] = std::move(*data);
  manager.onComplete(Tessly::writeJson({{"callback_id", callbackID}, {"status", 1}, {"result", result}}));
}

void notSupported(TesslyDelegate handler) {
  TesslyPrivateUtils::BuildNotSupportErrorMessage(manager.addTesslyDelegate(std::move(handler)));
}

TesslyDelegate plain(Tessly::Callback<> callback) {
  return [callback = std::move(callback)](const BaseResult& answer) {
    if (callback)
      callback(answer.TesslyResult);
    else
      TLog::Verbose("callback object null!!!");
  };
}

Result unreadable(const BaseResult& answer, const data::JsonError& error) {
  engine::logError("the platform's answer to " + answer.Name + " cannot be read: " + error.what());
  return {false, TesslyErrorCode::CLIENT_ERROR_BASE, error.what()};
}

TesslyDelegate readingText(Tessly::Callback<const std::string&> callback, const char* key,
                           std::string otherwise) {
  return reading(std::move(callback), [key](const Json& data) { return data[key].text(); }, otherwise);
}

bridge::CallbackId Plugin::idOf(TesslyDelegate handler) {
  return {manager.addTesslyDelegate(std::move(handler))};
}

void TesslyMethodArguments::AddString(std::string_view name, std::string_view value) {
  if (!value.empty()) (*arguments_)[name] = value;
}

void TesslyMethodArguments::AddDictionary(std::string_view name,
                                          const std::optional<boost::json::object>& map) {
  if (map) (*arguments_)[name] = *map;
}

void TesslyMethodArguments::AddCommaSeparatedList(std::string_view name,
                                                  const std::optional<std::vector<std::string>>& items) {
  if (items) (*arguments_)[name] = Tessly::joined(*items);
}

std::map<std::string, std::string> TesslyMethodArguments::ToStringDict(const boost::json::object& map) {
  std::map<std::string, std::string> texts;
  for (const auto& [name, value] : map)
    texts[name] = value.is_structured() ? Tessly::writePlainJson(value) : Json(value).text();
  return texts;
}

void Test::SetMcc(const std::string& mcc) { testPlugin.call("SetMcc", mcc); }
void Test::SetUserKey(const std::string& userKey) { testPlugin.call("SetUserKey", userKey); }
void Test::SetCharacterID(const std::string& characterID) { testPlugin.call("SetCharacterID", characterID); }

}  // namespace PrivateTessly
