// The services' addresses, the device's facts, the web view, sharing and permissions on a desktop.
#include <filesystem>

#include "core/deployment.h"
#include "core/program_state.h"
#include "engine/device.h"
#include "engine/files.h"
#include "engine/log.h"
#include "platform/desktop/back_end.h"
#include "platform/desktop/country.h"
#include "platform/desktop/sheets.h"
#include "platform/sdk/android_system.h"
#include "platform/sdk/consent.h"
#include "platform/sdk/result.h"
#include "text/string_manager.h"
#include "text/text_of.h"

namespace desktop {

namespace {

namespace fs = std::filesystem;
namespace ErrorCode = PrivateTessly::TesslyErrorCode;

// From 33 on the game would ask for the permission to notify, and a desktop has no dialog for that.
constexpr int32_t apiLevel = 32;

std::string languageOfDevice() {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})  // the first that is set counts
    if (const std::string_view locale = std::getenv(name) ? std::getenv(name) : ""; !locale.empty())
      return locale.find('_') == 2 ? std::string(locale.substr(0, 2)) : "en";
  return "en";
}

struct Switches {
  std::string language = languageOfDevice();  // until the player chooses one
  bool vtc = false, autoOpensPermissionView = false;
} switches;
const ProgramState forgotten{[] { switches = {}; }};

template <class T>
Handler setter(T Switches::* member) {
  return [member](const Call& call) {
    switches.*member = std::get<T>(call.argument(0));
    return Reply();
  };
}

template <class T>
Handler getter(T Switches::* member) {
  return [member](const Call&) { return returns(switches.*member); };
}

Reply serviceAddresses(const Call&) {
  const Deployment& own = deployment();
  if (own.game_cdn.empty()) return failure(ErrorCode::CLIENT_ERROR_BASE, "No server address was given");
  boost::json::object addresses{{"game_cdn", own.game_cdn}};
  for (const char* key : {"bill", "sys", "content", "push"}) addresses[key] = own.text(key, own.game_cdn);
  return success(addresses);
}

Reply country(const Call&) { return success({{"code", countryCode()}}); }

Reply deviceLanguage(const Call&) { return returns(languageOfDevice()); }

// The whole address is copied, while what follows its question mark names the player and isn't shown.
engine::Routine offerAddress(std::string address) {
  Sheet sheet{text::of("platform_page"),
              text::of("PLATFORM_PAGE_NOT_OPENED", address.substr(0, address.find('?'))),
              text::of("platform_copy_address"), text::of("b1018")};
  if (!co_await isAccepted(std::move(sheet))) co_return;
  engine::device::copyText(address);
  toast(text::of("platform_address_copied"));
}

engine::Routine askForTerms(Call call) {
  Sheet sheet{text::of("terms_title"), text::of("platform_terms"), text::of("platform_terms_agree"),
              text::of("b1018")};
  const bool isAgreed = co_await isAccepted(std::move(sheet));
  answer(call, isAgreed ? success() : failure(ErrorCode::CLIENT_ERROR_USER_CANCELED, "The terms stay open"));
}

bool openPage(const std::string& address) {
  if (browse(address)) return true;
  // Before the first download there are neither texts nor popups to say it with.
  if (!strings().IsStringKeyValid("platform_no_page"))
    engine::log("No browser opened a page");
  else if (isWebPage(address))
    engine::startFree(offerAddress(address), "page without a browser");
  else
    toast(text::of("platform_no_page"));
  return false;
}

// Nobody can tell when the browser is closed, so the page counts as closed at once.
Reply openWebView(const Call& call) {
  if (openPage(call.text(1))) return success();
  return failure(ErrorCode::WEBVIEW_NOT_CONNECT_VIEW_KIT, "The page cannot be opened");
}

Reply copy(const Call& call) {
  engine::device::copyText(call.text(0));
  return success();
}

// A toast would be gone before its path is read.
engine::Routine tellPlace(std::string picture) {
  co_await isAccepted({text::of("platform_picture"), text::of("PLATFORM_PICTURE_SAVED", picture)});
}

Reply savePicture(const Call& call) {
  const fs::path picture = call.text(0), folder = engine::files::persistentData() + "/Pictures";
  fs::path saved = folder / picture.filename();
  std::error_code unknown;
  for (int number = 2; fs::exists(saved, unknown); ++number)
    saved = folder / (picture.stem().string() + "_" + std::to_string(number) + picture.extension().string());
  const auto bytes = engine::files::read(picture);
  const bool isSaved = bytes && engine::files::write(saved, *bytes);
  if (isSaved)
    engine::startFree(tellPlace(engine::files::shownPath(saved)), "saved picture");
  else
    toast(text::of("PLATFORM_PICTURE_NOT_SAVED"));
  return returns(isSaved);
}

// A desktop has no permissions to ask for.
Reply granted(const Call& call) {
  return success({{"permission_status", "USER_ALLOWED"}, {"permission_name", call.text(0)}});
}

const Method methods[] = {
    {"CommonPlugin.RequestTesslyServiceURL", serviceAddresses},
    {"CommonPlugin.RequestCountryCode", country},
    {"CommonPlugin.RequestCountryCodeByMcc", country},
    {"CommonPlugin.SetTesslyLanguage", setter(&Switches::language)},
    {"CommonPlugin.GetTesslyLanguage", getter(&Switches::language)},
    {"CommonPlugin.SetVTCEnabled", setter(&Switches::vtc)},
    {"CommonPlugin.GetVTCEnabled", getter(&Switches::vtc)},
    {"CommonPlugin.GetDeviceMCC", returns("0")},
    {"CommonPlugin.GetDeviceLanguage", deviceLanguage},
    {"CommonPlugin.GetDeviceId", [](const Call&) { return returns(engine::device::id()); }},
    {"CommonPlugin.GetDeviceModel", [](const Call&) { return returns(engine::device::model()); }},
    {"CommonPlugin.ShowPolicyUI",
     [](const Call& call) {
       engine::startFree(askForTerms(call), "terms");
       return nothing;
     }},
    {"CommonPlugin.ShowWebviewByUI", openWebView},
    {"CommonPlugin.CopyText", copy},
    {"CommonPlugin.ShowToast",
     [](const Call& call) {
       toast(call.text(0));
       return Reply();
     }},

    {"PermissionPlugin.SetAutoOpenPermissionView", setter(&Switches::autoOpensPermissionView)},
    {"PermissionPlugin.IsAutoOpenPermissionView", getter(&Switches::autoOpensPermissionView)},
    {"PermissionPlugin.IsPermissionGranted", returns(true)},
    {"PermissionPlugin.RequestPermission", granted},
    {"PermissionPlugin.ShowDetailPermissionView", granted},
    {"PermissionPlugin.ShowPermissionSnack", granted},
    {"PermissionPlugin.ShowApplicationDetailSetting", granted},
    {"PermissionPlugin.ShowAlarmReminderSetting", granted},

    {"ConsentPlugin.ConsentStatus", returns(int32_t(ConsentInformation::Status::NotRequired))},
    {"ConsentPlugin.Update", success()},

    {"PlayGamePlugin.SignIn",
     [](const Call&) {
       toast(text::of("do_not_support"));
       return notSupported();
     }},

    {"System.hasPermission", returns(true)},
    {"System.hasSystemFeature",
     [](const Call& call) { return returns(call.text(0) == withoutAccountLinks); }},
    {"System.SDK_INT", returns(apiLevel)},
    {"System.openURL", [](const Call& call) { return returns(openPage(call.text(0))); }},
    {"System.shareFile", savePicture},
};

}  // namespace

}  // namespace desktop
