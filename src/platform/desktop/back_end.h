// The native side of the bridge on a desktop. A method that nobody serves here answers -699 where an answer
// is awaited, and else does nothing.
//
//   const desktop::Method copy{"CommonPlugin.CopyText", [](const desktop::Call& call) { ... return success(); }};
//   const desktop::Method guest{"AuthPlugin.IsGuestUser", desktop::returns(true)};
#pragma once

#include <boost/json/value.hpp>

#include "engine/hook.h"
#include "platform/bridge.h"

namespace desktop {

using bridge::Call;

struct Reply {
  bridge::Value returned = {};
  std::optional<boost::json::object> answer = {};  // "status" and "result", for the call's callback
};
inline const Reply nothing;  // the answer comes later, by `answer`
Reply returns(bridge::Value value);
Reply success(boost::json::object data = {});
Reply failure(int32_t errorCode, std::string_view errorMessage = {}, boost::json::object data = {});
Reply notSupported();

struct Handler : std::function<Reply(const Call&)> {
  using function::function;
  Handler(Reply always) : function([always](const Call&) { return always; }) {}
};

struct Method {
  Method(std::string name, Handler handler);
};

void answer(const Call& call, const Reply& reply);  // for a handler that has returned `nothing`

// What a phone's system shows by itself, and a desktop's does not.
inline engine::Hook<void(std::string_view text)> toast;
void useBrowser(bool (*open)(const std::string& address));
bool isWebPage(std::string_view address);  // http or https
bool browse(const std::string& address);   // only web pages

// For tests. All of it is forgotten with the program.
void replace(std::string name, Handler handler);
void restore();
void raiseNativeEvent(boost::json::object event);  // {"eventName": ...}, as a phone would; no desktop has any
void recordCalls();                                // calls hold secrets, so the game itself keeps none
std::vector<Call> heard(std::string_view name);    // "Plugin.Method", or its beginning up to the dot

}  // namespace desktop
