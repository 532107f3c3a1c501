// Android's runtime permissions, by their names without the package: "READ_EXTERNAL_STORAGE".
#pragma once

#include "platform/sdk/result.h"

namespace Tessly::AndroidPermission {

// clang-format off
TESSLY_ENUM(TesslyPermissionStatus, NONE, NOT_OPEND, USER_ALLOWED, USER_DENIED, USER_DENIED_DONT_ASK,
            DETAIL_NOT_OPEN, DETAIL_VIEW_CLOSE, PERMISSION_VIEW_CLOSE, PERMISSION_NOT_EXIST, SNACKBAR_DETAIL,
            SNACKBAR_NOT_OPEN, SNACKBAR_DISMISSED)
// clang-format on

struct TesslyPermissionResult {
  TesslyPermissionStatus PermissionStatus = TesslyPermissionStatus::NONE;
  std::string PermissionName;
};

inline constexpr int32_t deniedErrorCode = -604;
using Answered = Callback<const TesslyPermissionResult&>;  // a denial is a failure, and has its status too
using Text = const std::string&;

void SetAutoOpenPermissionView(bool enabled);
bool IsAutoOpenPermissionView();
bool IsPermissionGranted(Text permission);
bool ShouldShowRequestPermissionRationale(Text permission);

// `enableChoiceStr`: the game can do without it.
void RequestPermission(Text permission, Answered callback);
void RequestPermission(Text permission, bool enableChoiceStr, Answered callback);
void ShowDetailPermissionViewByUI(Text permission, bool enableChoiceStr, Answered callback);
void ShowPermissionSnack(Text permission, bool enableChoiceStr, Answered callback);
void ShowPermissionSnack(Text permission, bool enableChoiceStr, int64_t lDuration, Answered callback);
void ShowApplicationDetailSetting(Text permission, Answered callback);
void ShowAlarmReminderSetting(Answered callback);

}  // namespace Tessly::AndroidPermission
