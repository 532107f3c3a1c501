// The platform's start-up and permissions, and what it knows of language and device.
#include "platform/front/tessly_controller.h"

#include "app/device_checks.h"
#include "app/soft_restart.h"
#include "core/build_setting.h"
#include "core/deployment.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "core/resource_manager.h"
#include "data/tables/config_tables.h"
#include "data/tables/store_front.h"
#include "engine/flag_text.h"
#include "engine/settings.h"
#include "net/web/web_define_url.h"
#include "net/web/web_network_mgr.h"
#include "platform/front/external_purchase.h"
#include "platform/front/platform_object.h"
#include "platform/sdk/facebook.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/json.h"
#include "platform/sdk/settings.h"
#include "platform/sdk/user.h"
#include "text/format.h"

using Brevant::TesslyInfoSettings;
using Tessly::Result;
using Tessly::Common::LogLevel;
using Tessly::Common::Server;

namespace {

// Looked for as a part of the permission's name in an answer, so a longer form such as
// "android.permission.READ_EXTERNAL_STORAGE" is recognised too.
constexpr auto storage = "READ_EXTERNAL_STORAGE";
// Key of a stored setting; the value 1 makes ProcessPermission go on without asking. Its text says
// WRITE while the permission above says READ, but a changed text would lose sight of the refusals
// already stored under this one.
constexpr auto storageDeniedForGood = "USER_DENIED_DONT_ASK_WRITE_EXTERNAL_STORAGE";

// instance() asks for the component under this same text, so the two have to change together.
const engine::ComponentClass<TesslyController> registered{"TesslyController"};

// Both SetTesslyGlobalInfoSdkConfig and SetTesslyAuthType call this, so whatever is added here has
// to bear being run twice.
void activateSocialLogin() {
  Tessly::Facebook::ActivateApp(deployment().text("facebook_app_id"));
  MLog::Log("--- TesslyAnalyticsManager.ActivateApp pass ---");
  Tessly::Facebook::SetIsDebugEnabled(BuildSetting::_isQA);
  MLog::Log("--- TesslyAnalyticsManager.SetIsDebugEnabled pass ---");
}

// Where the device needs no such permission, the && stops early: the platform isn't asked, and
// nothing counts as lacking.
bool lacksStorage() {
  return util::NeedAosExternalStoragePermission() && !TesslyController::IsPermissionGranted(storage);
}

}  // namespace

TesslyController& TesslyController::instance() {
  return platformController<TesslyController>("TesslyController");
}

// --- start-up

void TesslyController::InitTessly() {
  // This check picks the server and the log level. The Facebook debug switch and the One Store
  // mode follow BuildSetting::_isQA instead, so changing one source leaves the other as it was.
  const bool isQA = WebDefineURL::IsVersionServerQA();
  MLog::Log(std::string("WebDefineURL.IsVersionServerQA : ") + engine::flagText(isQA));
  SetTesslyGlobalInfoSdkConfig(isQA ? Server::QA : Server::LIVE, isQA ? LogLevel::DEBUG : LogLevel::RELEASE);
  MLog::Log("[Tessly] Global Connect Start...");
}

// Sets up the SDK and then asks for the service addresses. The outcome comes with the answer to
// that request: success stores the addresses, failure leaves CL_TESSLY_GET_GLOBALSERVERINFO_FAIL
// as the last error.
void TesslyController::SetTesslyGlobalInfoSdkConfig(Server serverType, LogLevel logLevel) {
  MLog::Log(text::format("SetTesslyGlobalInfoSdkConfig{0} {1}", Tessly::nameOf(serverType),
                         Tessly::nameOf(logLevel)));
  // Raised before the request because the answer lowers it. Raised afterwards, it could overwrite
  // an early answer and keep the scenes waiting.
  globalServerConnecting = true;
  const auto market = static_cast<Tessly::Common::Market>(TesslyInfoSettings::TESSLY_CLIENT_SDK_MARKET);
  Tessly::Settings::SetActiveMarket(market);
  Tessly::Common::Init(TesslyInfoSettings::ClientSecretKey(), TesslyInfoSettings::gameCode, market, logLevel);
  Tessly::Message::SetNotificationIconStyle("dice_push_icon", "");
  PushToken = Tessly::Message::GetPushToken();
  Tessly::Auth::SetIgnoreEULA(true);
  Tessly::Common::SetChinaBuild(false);
  Tessly::Common::SetIsOneStoreIapReleaseMode(!BuildSetting::_isQA);
  activateSocialLogin();
  Tessly::Common::SetNativeEventReceiver(onHandleNativeEvent);

  // A copy that the answer takes along, so a failure is logged with the account data as they were
  // when the request was made.
  const auto account = TesslyInfoSettings::Instance().Account;
  Tessly::Common::RequestTesslyServiceURL(
      serverType, [account](const Result& result, const std::string& json) {
        if (result.Success) {
          TesslyInfoSettings::Instance().Server.SettingURL(Tessly::Json::parse(json));
        } else {
          util::SetLastError(CLIENT_ERROR_CODE::CL_TESSLY_GET_GLOBALSERVERINFO_FAIL);
          MLog::LogCritical(text::format("SetTesslyGlobalInfoSdkConfig Fail:{0}:{1}:{2}{3} : {4}",
                                         account.udid, account.mcc, account.lan, result.ErrorCode.value_or(0),
                                         result.ErrorMessage));
        }
        // Lowered after a failure as well, so that waiting scenes go on; the flag alone doesn't
        // tell them whether the addresses arrived.
        instance().globalServerConnecting = false;
      });
}

void TesslyController::SetTesslyAuthType() {
  // The first call reads false, leaves true behind and goes on; later calls return here. As the
  // controller outlasts a soft restart, the providers are not set again after one.
  if (std::exchange(isTesslyAuthType_, true)) return;
  const Deployment& product = deployment();
  const auto google = Tessly::Auth::AuthProviderGoogle(product.text("google_project_number"),
                                                       product.text("google_client_id"));
  const auto facebook = Tessly::Auth::AuthProviderFacebook(product.text("facebook_app_id"),
                                                           product.text("facebook_client_token"));
  Tessly::Auth::SetAuthProviders(std::vector{google, facebook});
  activateSocialLogin();
}

// Static because the platform is given the bare function, without an object. An event other than
// "OnExternalPurchase" ends with the log lines.
void TesslyController::onHandleNativeEvent(const std::string& jsonData) {
  MLog::Log("onHandleNativeEvent. jsonData:" + web::masked(jsonData));
  const std::string eventName = Tessly::Json::parse(jsonData)["eventName"].text();
  MLog::Log("onHandleNativeEvent. jsonData -extract-> eventKey:" + eventName);
  if (eventName == "OnExternalPurchase") onExternalPurchase();
}

// --- permissions

bool TesslyController::IsPermissionGranted(const std::string& permission) {
  return Tessly::AndroidPermission::IsPermissionGranted(permission);
}

// Either raises _isAllowedPermission at once or opens the view and leaves that to
// permissionCallback, so a caller has to wait for the flag and not for the return.
void TesslyController::ProcessPermission() {
  Tessly::AndroidPermission::SetAutoOpenPermissionView(false);
  if (lacksStorage() && engine::settings::getInt(storageDeniedForGood) != 1)
    showPermissionView(storage, true);
  else
    _isAllowedPermission = true;
}

// Makes the request itself, which permissionCallback does once the detail view is closed. The
// answer comes back to permissionCallback.
void TesslyController::GetRuntimePermission(const std::string& permission, bool enableChoiceStr) {
  Tessly::AndroidPermission::RequestPermission(
      permission, enableChoiceStr,
      [](const Result& result, const auto& answer) { instance().permissionCallback(result, answer); });
}

void TesslyController::showPermissionView(const std::string& permission, bool enableChoiceStr) {
  Tessly::AndroidPermission::ShowDetailPermissionViewByUI(
      permission, enableChoiceStr,
      [](const Result& result, const auto& answer) { instance().permissionCallback(result, answer); });
}

// Takes the answers of both the detail view and the request, and decides on the next step:
// request, ask for the storage, let the start-up go on, or restart.
void TesslyController::permissionCallback(const Result& result,
                                          const Tessly::AndroidPermission::TesslyPermissionResult& answer) {
  using Status = decltype(answer.PermissionStatus);
  const Status status = answer.PermissionStatus;
  MLog::Log(text::format("[permissionCallback] result:{0}, {1}, {2}, {3}, {4}",
                         engine::flagText(result.Success), Tessly::nameOf(status), answer.PermissionName,
                         result.ErrorCode.value_or(0), result.ErrorMessage));
  const bool isPhone = answer.PermissionName.find(phoneState) != std::string::npos;
  const bool isStorage = answer.PermissionName.find(storage) != std::string::npos;
  // Closing the view is no answer yet, so the flags stay untouched and the request follows. For
  // example, READ_EXTERNAL_STORAGE with DETAIL_VIEW_CLOSE requests the storage with
  // enableChoiceStr true; the phone permission would pass false.
  if ((isPhone || isStorage) && (status == Status::DETAIL_VIEW_CLOSE || status == Status::SNACKBAR_DISMISSED))
    return GetRuntimePermission(isPhone ? phoneState : storage, !isPhone);

  // However it was answered, the player may press the login button again.
  if (std::exchange(waitsForPhonePermission_, false)) fail();

  // A snackbar that did not open counts as allowed even when the result itself reports no success.
  const bool isAllowed =
      result.Success || status == Status::USER_ALLOWED || status == Status::SNACKBAR_NOT_OPEN;
  const bool isDeniedForGood = !isAllowed && status == Status::USER_DENIED_DONT_ASK;
  if (!isPhone) {  // the game starts without the storage, and also after an answer that names no permission
    // Only a refusal for good is stored. After a plain one the setting stays as it was, and the
    // next ProcessPermission can ask again.
    if (isStorage && isDeniedForGood) engine::settings::setInt(storageDeniedForGood, 1);
    _isAllowedPermission = true;
  } else if (isAllowed && lacksStorage()) {
    // The phone permission is settled but the storage is still lacking. The flag waits for that
    // second answer, which comes back here with isPhone false and raises it.
    showPermissionView(storage, true);
  } else if (isAllowed) {
    _isAllowedPermission = true;
  } else if (!isDeniedForGood) {
    // Reached only when the phone permission was refused, but not for good.
    restartGame();
  }
}

// --- language and device

void TesslyController::SetGameLanguage(int32_t lang) {
  MLog::Log("TesslyController - SetGameLanguage : " + std::string(ResourceManager::GetLanguage(lang)));
  Tessly::Common::SetTesslyLanguage(std::string(ResourceManager::GetURLLangType(lang)));
}

std::string TesslyController::GetCurrentLanguage() { return Tessly::Common::GetTesslyLanguage(); }

void TesslyController::RequestCountryCodeByMcc() {
  Tessly::Common::RequestCountryCodeByMcc([](const Result& result, const std::string& countryCode) {
    MLog::Log(text::format("RequestCountryCodeByMcc countryCode: {0} errorMsg: {1} ({2})", countryCode,
                           result.ErrorMessage, result.ErrorCode.value_or(0)));
    // A reference, so the assignment below changes the controller's own field. A failure writes
    // "0" over an earlier code, and StoreFront gets the same value either way.
    std::string& mcc = instance()._DeviceMCC;
    mcc = result.Success ? ConfigTables::ConvertCountryToMcc(countryCode) : "0";
    StoreFront::Instance().deviceMCC = mcc;
    if (result.Success)
      MLog::Log("ConvertCountryToMcc countryCode: " + countryCode + " _DeviceMCC: " + mcc + ")");
  });
}

std::string TesslyController::GetCountryCode() {
  const auto& user = Tessly::User::LocalUser();
  return user ? user->CountryCode : "0";
}

std::string TesslyController::GetDeviceId() { return Tessly::Common::GetDeviceId(); }
std::string TesslyController::GetDeviceModel() { return Tessly::Common::GetDeviceModel(); }
void TesslyController::ShowToast(const std::string& message) { Tessly::Common::ShowToast(message); }
