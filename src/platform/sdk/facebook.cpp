/*
 * Forwards Facebook calls to the native plugin, either as bare arguments or as one JSON string of
 * named arguments. Calls without an answer go through plugin.call. Those with one go through
 * plugin.ask, with the caller's callback wrapped first: withData for callbacks that want the
 * answer's data, plain for those that want only the result. Nothing is kept here between calls.
 */
#include "platform/sdk/facebook.h"

#include "platform/sdk/android_system.h"
#include "platform/sdk/plugin.h"

namespace Tessly::Facebook {

using namespace PrivateTessly;

namespace {

constexpr Plugin plugin{"FacebookPlugin"};

// Copies the callback into the returned delegate, since the answer may come after the caller has
// returned. An empty callback is allowed and drops the answer. The text is a temporary that lives
// only for the call, so a callback that needs it later must copy it.
TesslyDelegate withData(Callback<Text> callback) {
  return [callback](const BaseResult& answer) {
    if (callback) callback(answer.TesslyResult, answer.Data.write());
  };
}

}  // namespace

void ActivateApp(Text facebookAppID) {
  // Capturing the reference by copy copies the string itself, so the task does not depend on the
  // caller's string when it runs.
  TesslyAndroidHelper::runOnUiThread([facebookAppID] { plugin.call("ActivateApp", facebookAppID); });
}

void SetIsDebugEnabled(bool enable) { plugin.call("SetIsDebugEnabled", enable); }

void AddPermissions(const std::vector<std::string>& permissions) {
  // {"email", "user_friends"} goes over as "email,user_friends", and an empty list as an empty
  // string.
  plugin.call("AddPermissions", joined(permissions));
}

void ExecuteGraphRequest(Text graphPath, Callback<Text> callback) {
  plugin.ask("ExecuteGraphRequest", withData(callback), graphPath);
}

void ExecuteGraphRequest(Text graphQuery, const Parameters& parameters, HTTPMethod httpMethod,
                         Callback<Text> callback) {
  TesslyMethodArguments arguments;
  arguments.AddString("graphQuery", graphQuery);
  arguments.AddPrimitive("httpMethod", httpMethod);
  arguments.AddDictionary("parameters", parameters);
  // Same native method as the overload above, but the argument is a JSON object instead of a bare
  // path.
  plugin.ask("ExecuteGraphRequest", withData(callback), arguments.ToJsonString());
}

void OpenFriendFinderDialog(Callback<> callback) { plugin.ask("OpenFriendFinderDialog", plain(callback)); }

void UploadImageToMediaLibrary(Callback<> callback) {
  plugin.ask("UploadImageToMediaLibrary", plain(callback));
}

void UploadVideoToMediaLibrary(Callback<> callback) {
  plugin.ask("UploadVideoToMediaLibrary", plain(callback));
}

void LogEvent(Text eventName, std::optional<double> valueToSum, const Parameters& parameters) {
  TesslyMethodArguments arguments;
  arguments.AddString("logEvent", eventName);
  arguments.AddNullablePrimitive("valueToSum", valueToSum);
  arguments.AddDictionary("parameters", parameters);
  plugin.call("LogAppEvent", arguments.ToJsonString());
}

void LogEvent(Text eventName, const boost::json::object& parameters) {
  // The nullopt makes this a three-argument call, which selects the overload above.
  LogEvent(eventName, std::nullopt, parameters);
}

void LogPurchase(double purchaseAmount, Text currency, const Parameters& parameters) {
  TesslyMethodArguments arguments;
  arguments.AddPrimitive("logPurchase", purchaseAmount);
  arguments.AddString("currency", currency);
  arguments.AddDictionary("parameters", parameters);
  // Shares LogAppEvent with LogEvent; the key "logPurchase" in place of "logEvent" sets the two
  // kinds of arguments apart.
  plugin.call("LogAppEvent", arguments.ToJsonString());
}

void AppRequest(Text message, OGActionType actionType, Text objectId,
                const std::optional<std::vector<std::string>>& recipients, Text data, Text title,
                Callback<Text> callback) {
  notSupported(withData(callback));
}

void Share(Text link, Callback<> callback) { notSupported(plain(callback)); }

}  // namespace Tessly::Facebook
