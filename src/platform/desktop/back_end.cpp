#include "platform/desktop/back_end.h"

#include <boost/json/serialize.hpp>

#include "core/plain_text.h"
#include "core/program_state.h"
#include "engine/device.h"
#include "platform/sdk/plugin.h"

namespace desktop {

namespace {

struct State {
  std::map<std::string, Handler> replaced;
  std::optional<std::vector<Call>> calls;
  std::optional<Call> eventReceiver;
  bool (*browser)(const std::string&) = engine::device::openAddress;
} state;
const ProgramState forgotten{[] { state = {}; }};

std::map<std::string, Handler>& methods() {
  static std::map<std::string, Handler> all;
  return all;
}

std::string nameOf(const Call& call) { return call.plugin + "." + call.method; }

Handler handlerOf(const Call& call) {
  for (const auto* table : {&state.replaced, &methods()})
    if (const auto found = table->find(nameOf(call)); found != table->end()) return found->second;
  return notSupported();
}

bridge::Value serve(const Call& call) {
  if (state.calls) state.calls->push_back(call);
  const Reply reply = handlerOf(call)(call);
  answer(call, reply);
  return reply.returned;
}

[[maybe_unused]] const bridge::NativeSide before = bridge::useNativeSide(serve);

// There is one receiver at a time: otherwise a second start-up would hear each event twice.
const Method events{"CommonPlugin.SetNativeEventReceiver", [](const Call& call) {
                      state.eventReceiver = call;
                      return Reply();
                    }};

}  // namespace

Reply returns(bridge::Value value) { return {std::move(value)}; }

Reply success(boost::json::object data) {
  boost::json::object answer{{"status", 1}};
  answer["result"].emplace_object()["data"] = std::move(data);
  return {.answer = std::move(answer)};
}

Reply failure(int32_t errorCode, std::string_view errorMessage, boost::json::object data) {
  boost::json::object answer{{"status", 0}};
  boost::json::object& result = answer["result"].emplace_object();
  result["error"] = {{"error_code", errorCode}, {"error_message", errorMessage}};
  if (!data.empty()) result["data"] = std::move(data);
  return {.answer = std::move(answer)};
}

Reply notSupported() {
  const Tessly::Result result = PrivateTessly::TesslyPrivateUtils::BuildNotSupportErrorMessage();
  return failure(*result.ErrorCode, result.ErrorMessage);
}

Method::Method(std::string name, Handler handler) {
  if (!methods().emplace(name, std::move(handler)).second) throw std::logic_error(name + " is served twice");
}

void answer(const Call& call, const Reply& reply) {
  if (!reply.answer || !call.callbackId()) return;
  boost::json::object envelope = *reply.answer;
  envelope["callback_id"] = call.callbackId()->text;
  envelope["method_name"] = call.method;
  bridge::sendMessage(PrivateTessly::TesslyCallbackManager::PLUGIN_NAME, boost::json::serialize(envelope));
}

void raiseNativeEvent(boost::json::object event) {
  if (state.eventReceiver) answer(*state.eventReceiver, success(std::move(event)));
}

void useBrowser(bool (*open)(const std::string&)) { state.browser = open; }

bool isWebPage(std::string_view address) {
  const std::string lower = data::lowerCase(address);
  return lower.starts_with("http://") || lower.starts_with("https://");
}

// Addresses come from servers, and the system's opener would also run files and other programs' links.
bool browse(const std::string& address) { return isWebPage(address) && state.browser(address); }

void replace(std::string name, Handler handler) { state.replaced[name] = std::move(handler); }

void restore() { state.replaced.clear(); }

void recordCalls() { state.calls.emplace(); }

std::vector<Call> heard(std::string_view name) {
  std::vector<Call> matching = state.calls.value();
  std::erase_if(matching,
                [&](const Call& call) { return nameOf(call) != name && call.plugin + "." != name; });
  return matching;
}

}  // namespace desktop
