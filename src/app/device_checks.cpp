#include "app/device_checks.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <unistd.h>

#include <charconv>

#include "app/player_status.h"
#include "core/build_setting.h"
#include "core/deployment.h"
#include "core/mlog.h"
#include "core/program_state.h"
#include "core/resource_manager.h"
#include "core/screen_ratio.h"
#include "engine/device.h"
#include "engine/flag_text.h"
#include "engine/world.h"
#include "platform/sdk/android_permission.h"
#include "platform/sdk/android_system.h"
#include "platform/sdk/google_pc.h"
#include "platform/sdk/tessly_helper.h"
#include "widgets/root.h"

namespace {

constexpr int lastLevelWithoutPushPermission = 32, levelWithStoragePermission = 23;

const ProgramState forgotten{[] { util::hasNetwork = {}; }};

}  // namespace

bool util::IsAndroidGlobal() {
  const std::string& id = engine::device::application().id;
  const bool isOneStore = id.find("onestore") != std::string::npos;
  engine::log(id);
  MLog::Log(std::string("IsAndroidGLobal : ") + (isOneStore ? "false" : "true") + ", china : " +
            engine::flagText(BuildSetting::_isChina) + ", onestore : " + engine::flagText(isOneStore));
  return !isOneStore;
}

bool util::IsObb() { return BuildSetting::_useStreamingBundle; }

bool util::IsShowInReview() { return !IsAppleReview(); }

bool util::IsGooglePlayPC() { return hasSystemFeature(InputSDKMappingProvider::systemFeature); }

engine::Vec2 util::GetUIResolution() {
  const auto root = engine::World::current().findComponent<widget::Root>();
  return root ? root->size() : engine::Vec2{float(engine::Screen::width()), float(engine::Screen::height())};
}

bool util::isWideScreen() { return screenRatio() > layoutRatio; }

std::string util::GetLocalIPAddress() {
  char name[256] = {};
  addrinfo wanted = {}, *found = nullptr;
  wanted.ai_family = AF_INET;
  if (gethostname(name, sizeof name - 1) != 0 || getaddrinfo(name, nullptr, &wanted, &found) != 0) return {};
  char dotted[INET_ADDRSTRLEN] = {};
  getnameinfo(found->ai_addr, found->ai_addrlen, dotted, sizeof dotted, nullptr, 0, NI_NUMERICHOST);
  freeaddrinfo(found);
  return dotted;
}

bool util::isNetworkReachable() {
  if (hasNetwork) return hasNetwork();
  return deployment().isOnThisMachine() || engine::device::isOnline();
}

bool util::NeedCheckAosNotificationAllow() { return androidApiLevel() > lastLevelWithoutPushPermission; }

bool util::IsAosNotificationAllowed() {
  if (!NeedCheckAosNotificationAllow()) return true;
  // Else the platform would answer the questions below with a screen of its own.
  Tessly::AndroidPermission::SetAutoOpenPermissionView(false);
  return Tessly::AndroidPermission::IsPermissionGranted("POST_NOTIFICATIONS") &&
         Tessly::AndroidPermission::IsPermissionGranted("SCHEDULE_EXACT_ALARM");
}

bool util::NeedAosExternalStoragePermission() {
  return !IsGooglePlayPC() && androidApiLevel() == levelWithStoragePermission;
}

std::string util::GetMB(int64_t bytes) {
  const double megabytes = double(float(bytes) / 1024) / 1024;
  char digits[32];
  const double rounded = std::nearbyint(megabytes * 100) / 100;
  return {digits, std::to_chars(digits, std::end(digits), rounded, std::chars_format::fixed).ptr};
}

int32_t util::GetTesslyLanguage(std::string_view code) {
  using LANGUAGE = ResourceManager::LANGUAGE_TYPE;
  for (int32_t language = 0; language < LANGUAGE::LT_MAX; ++language)
    if (code == TesslyHelper::languageCode(language) || code == ResourceManager::GetLanguage(language))
      return language;
  if (code.find("zh") == code.npos) return LANGUAGE::LT_ENGLISH;
  return code.find("Hans") != code.npos ? LANGUAGE::LT_CHINESE : LANGUAGE::LT_TAIWAN;
}

void util::OpenURL(const std::string& url) {
  if (!openInBrowser(url)) MLog::LogWarning("This page can't be opened: " + url.substr(0, url.find('?')));
}

void util::ApplicationQuit() {
  MLog::Log("Application.Quit");
  engine::World::current().requestQuit();
}
