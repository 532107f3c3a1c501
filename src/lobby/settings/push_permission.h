// Push notifications can only be switched on once the device allows them.
#pragma once

#include "engine/task.h"

// What the device answers; `gameState<PushDevice>()`.
struct PushDevice {
  static constexpr int32_t denied = -604;  // the error of a request that the player turned down
  enum Status { USER_ALLOWED = 2, USER_DENIED_DONT_ASK = 4 };
  struct Result {
    int32_t errorCode = 0;  // 0: granted
    std::string errorMessage = {};
    int32_t status = 0;
  };
  using Request = std::function<engine::Answer<Result>(std::string_view permission)>;

  PushDevice();  // asks the platform

  bool needsPermission = false;
  std::function<bool(std::string_view permission)> isGranted;
  Request request, showAlarmSetting, showAppSettings;
};

// Asks for the permissions that are lacking, with an explanation. Answers whether push may be switched on.
engine::Task<bool> permitPush();
