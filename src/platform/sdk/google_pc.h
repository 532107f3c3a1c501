// Google Play Games on PC: which key stands for what.
#pragma once

#include "platform/sdk/json.h"

// The game's own map, as the input service takes it.
struct InputSDKMappingProvider {
  enum InputGroupsIds { BACKBUTTON_CONTROL };
  enum InputEventIds { BACKBUTTON };

  struct InputAction {
    std::string label;
    InputEventIds id;
    std::vector<int32_t> keyCodes, mouseActions;
    bool remappable;
  };
  struct InputGroup {
    std::string label;
    InputGroupsIds id;
    std::vector<InputAction> actions;
    bool remappable;
  };
  struct InputMap {
    std::vector<InputGroup> groups;
    bool adjustsMouseSensitivity = false, invertsMouse = false;
  };

  static constexpr const char* systemFeature = "com.google.android.play.feature.HPE_EXPERIENCE";
  const InputMap& OnProvideInputMap() const;
};

namespace Tessly {

struct GoogleInputAction {
  boost::json::object getJsonDataStr() const;

  std::string mActionLabel;
  int32_t mUniqueId = 0;
  std::vector<int32_t> mKeyEvents = {}, mMouseEvents = {};
};

struct GoogleInputGroup {
  boost::json::object getJsonDataStr() const;

  std::string mGroupLabel;
  std::vector<GoogleInputAction> mGoogleInputActions;
};

namespace GooglePC {
bool IsGooglePC();
void SetInputKeyMapping(const std::vector<GoogleInputGroup>& groups);
}  // namespace GooglePC

}  // namespace Tessly
