/*
 * Matches answers from the native log SDK with the callbacks that wait for them. `addDelegate`
 * stores a callback under a new id; a message to the plugin object's name goes through the
 * receiver to `onComplete`, which looks up the id and runs the callback with the parsed result.
 */
#include "platform/log/callback_manager.h"

#include "core/game_state.h"
#include "engine/log.h"
#include "platform/bridge.h"
#include "platform/sdk/json.h"

namespace Brevant::CommonLog {

namespace {

using Tessly::Json;

const bridge::Receiver receiver{CallbackManager::PLUGIN_NAME, [](std::string_view message) {
                                  CallbackManager::Instance().onComplete(message);
                                }};

// A key that is missing and one that holds null count the same.
bool isThere(const Json& value) { return value.exists() && !value.node().isNull(); }

}  // namespace

BaseResult::BaseResult(std::string_view result) : RawResult(result) {
  const Json root = Json::parse(result);
  Status = root["status"].toInt();
  if (isThere(root["callback_id"])) CallbackId = root["callback_id"].text();
  if (isThere(root["method_name"])) Name = root["method_name"].text();
}

CallbackManager& CallbackManager::Instance() { return gameState<CallbackManager>(); }

std::string CallbackManager::addDelegate(BrevantCommonLogDelegate callback) {
  if (!callback) return {};
  // Counted up first, so the first id is "1".
  const std::string id = std::to_string(++lastAsyncId_);
  brevantCommonLogDelegates_[id] = std::move(callback);
  return id;
}

void CallbackManager::onComplete(std::string_view message) {
  const Json root = Json::parse(message);
  if (!root.exists()) return;
  if (!isThere(root["callback_id"])) return engine::log("callbackId is null or empty");
  // Taken out of the map before it runs, so a repeated id finds nothing.
  const auto registered = brevantCommonLogDelegates_.extract(root["callback_id"].text());
  if (!registered) return engine::log("Not Finded callbackId!");
  registered.mapped()(BaseResult(message));
}

}  // namespace Brevant::CommonLog
