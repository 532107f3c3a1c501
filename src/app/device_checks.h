// Questions about the build and the device, and the ways out of the game.
#pragma once

#include <functional>
#include <string>

#include "engine/math.h"

// What util::SetLastError records; the player sees it raised by 10000.
// clang-format off
struct CLIENT_ERROR_CODE {
  enum Type : int32_t {
    CL_TESSLY_ACCOUNT_NULL, CL_TESSLY_GET_GLOBALSERVERINFO_FAIL, CL_INSTALL_PATCH_RESULT_FILE_DATA_NONE,
    CL_INSTALL_PATCH_RESULT_FILE_DOWN_FAIL, CL_PATCH_RESULT_FILE_DATA_NONE, CL_PATCH_RESULT_FILE_DOWN_FAIL,
    CL_PATCH_FILE_DOWN_FAIL, CL_PATCH_FILE_DOWN_FAIL_TIME_OUT, CL_GET_VERSION_SERVER_INFO_FAIL,
    CL_GUID_MISSION_COUNT_ZERO, CL_NETWORK_ERROR, CL_TESSLY_LOGIN_ERROR, CL_TESSLY_OTHER_LOGIN_ERROR,
    CL_TESSLY_GUEST_LOGIN_ERROR, CL_TESSLY_LOGIN_ACCESS_FAIL_ERROR, CL_WAIT_FOR_TIME_OUT,
    CL_CHECK_BUNDLE_VERSION_TIME_OUT, CL_CONNECT_GAMESERVER_FAIL, CL_CONNECT_LOGINSERVER_TIME_OUT,
    CL_CONNECT_LOGINSERVER_FAIL, CL_CONNECT_LOGINSERVER_RESULT_DATA_FAIL,
    CL_CONNECT_LOGINSERVER_RESULT_DATA_NOT_ENOUGH_ARGS, CL_COWAIT_NEXT_PING_OVER,
    CL_CALLBACK_SOCKET_DISCONNECT, CL_GC_ERROR, CL_COWAIT_MATCH_POPUP, CL_TESSLY_GET_PROFILE_ERROR,
    CL_PATCH_BYTES_FILE_DOWN_FAIL, CL_PATCH_BYTES_FILE_SIZE_CHECK_FAIL, CL_GUEST_MODE_LOGIN_FAILED,
    CL_CHINA_REALNAME_FAIL, CL_CHINA_REALNAME_USER_CANCEL
  };
};
// clang-format on

namespace util {

constexpr int32_t GetClientErrorCode(int32_t code) { return code + 10000; }

// --- the build
bool IsAndroidGlobal();  // not of the Korean store
constexpr bool IsIOS() { return false; }
bool IsObb();
bool IsShowInReview();
bool IsGooglePlayPC();

// --- the device
engine::Vec2 GetUIResolution();
bool isWideScreen();              // wider than 16:9
std::string GetLocalIPAddress();  // IPv4; empty without one
bool isNetworkReachable();        // servers on this very device always are
bool NeedCheckAosNotificationAllow();
bool IsAosNotificationAllowed();
bool NeedAosExternalStoragePermission();

std::string GetMB(int64_t bytes);                  // "1.5"
int32_t GetTesslyLanguage(std::string_view code);  // the LANGUAGE_TYPE of one of the platform's codes

void OpenURL(const std::string& url);  // in the browser
void ApplicationQuit();

// For tests: replaces the device's answer until the program ends.
inline std::function<bool()> hasNetwork;

}  // namespace util
