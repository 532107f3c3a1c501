// Push notifications can only be switched on once the device allows them.
#pragma once

#include "engine/task.h"
#include "platform/sdk/android_permission.h"

// What the device answers; `gameState<PushDevice>()`.
struct PushDevice {
  using Status = Tessly::AndroidPermission::TesslyPermissionStatus;
  struct Result {
    int32_t errorCode = 0;  // 0: granted
    std::string errorMessage = {};
    Status status = Status::NONE;
  };
  using Request = std::function<engine::Answer<Result>(std::string_view permission)>;

  PushDevice();  // asks the platform

  bool needsPermission = false;
  std::function<bool(std::string_view permission)> isGranted;
  Request request, showAlarmSetting, showAppSettings;
};

// Asks for the permissions that are lacking, with an explanation. Answers whether push may be switched on.
engine::Task<bool> permitPush();
