/*
 * Describes the game's keys in two forms: a fixed map that ties the escape key to the back button,
 * and lists of groups that are turned into JSON for the native plugin. Groups nest actions, and
 * each level builds its own object before the whole is written as text.
 */
#include "platform/sdk/google_pc.h"

#include "platform/sdk/plugin.h"

namespace {

constexpr PrivateTessly::Plugin plugin{"GooglePCPlugin"};
constexpr int32_t escapeKey = 111;  // Android's code

// {111, 4} becomes "111,4"; no codes give an empty string.
std::string commaSeparated(const std::vector<int32_t>& codes) {
  std::vector<std::string> texts;
  for (int32_t code : codes) texts.push_back(std::to_string(code));
  return Tessly::joined(texts);
}

boost::json::array objectsOf(const auto& records) {
  boost::json::array all;
  for (const auto& record : records) all.push_back(record.getJsonDataStr());
  return all;
}

}  // namespace

const InputSDKMappingProvider::InputMap& InputSDKMappingProvider::OnProvideInputMap() const {
  // Function statics are built once, at the first call, and in this order because each is copied
  // into the next. The returned reference therefore stays valid between calls.
  static const InputAction backButtonInputAction{"BackButton", BACKBUTTON, {escapeKey}, {}, false};
  static const InputGroup backButtonInputGroup{
      "BackButton Control", BACKBUTTON_CONTROL, {backButtonInputAction}, false};
  static const InputMap inputMap{{backButtonInputGroup}};
  return inputMap;
}

namespace Tessly {

boost::json::object GoogleInputAction::getJsonDataStr() const {
  return {{"action_label", mActionLabel},
          {"unique_id", mUniqueId},
          {"key_events", commaSeparated(mKeyEvents)},
          {"mouse_events", commaSeparated(mMouseEvents)}};
}

boost::json::object GoogleInputGroup::getJsonDataStr() const {
  return {{"group_label", mGroupLabel}, {"input_actions", objectsOf(mGoogleInputActions)}};
}

bool GooglePC::IsGooglePC() { return plugin.flag("IsGooglePC"); }

void GooglePC::SetInputKeyMapping(const std::vector<GoogleInputGroup>& groups) {
  // writeJson quotes scalars, so an mUniqueId of 7 arrives as "7".
  plugin.call("SetInputKeyMapping", writeJson(objectsOf(groups)));
}

}  // namespace Tessly
