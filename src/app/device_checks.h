// Questions about the build and the device, and the ways out of the game.
#pragma once

#include <functional>
#include <string>

#include "data/tables/ui_define.h"
#include "engine/math.h"

// What util::SetLastError records; the player sees it as GetClientErrorCode makes it.
using CLIENT_ERROR_CODE = UIDefine::CLIENT_ERROR_CODE;

namespace util {

constexpr int32_t GetClientErrorCode(int32_t code) { return code + UIDefine::CLIENT_ERROR_CODE_INDEX; }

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
int32_t GetTesslyLanguage(std::string_view code);  // the LANGUAGE_TYPE of a code of the platform or the game

void OpenURL(const std::string& url);  // in the browser
void ApplicationQuit();

// For tests: replaces the device's answer until the program ends.
inline std::function<bool()> hasNetwork;

}  // namespace util
