#include "start/splash.h"

#include "app/device_checks.h"
#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/deployment.h"
#include "core/mlog.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "engine/asset_mount.h"
#include "engine/assets.h"
#include "engine/flag_text.h"
#include "engine/settings.h"
#include "engine/video_player.h"
#include "platform/front/analytics.h"
#include "platform/front/tessly_controller.h"
#include "platform/log/brevant_common_log.h"
#include "platform/sdk/consent.h"
#include "platform/sdk/info_settings.h"
#include "text/format.h"
#include "ui/template_class.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/texture.h"

namespace Permission = Tessly::AndroidPermission;
using Tessly::Result;

namespace {

const std::string storage = "READ_EXTERNAL_STORAGE";

void InitTesslyTracker(AttributionController& attribution) {
  using namespace BrevantCommonLog;
  using Settings = Brevant::TesslyInfoSettings;
  if (RUVPluginHelper::IsInitTracker) return TrackerEventFunnelInitializeStart();
  Initialize(Settings::TesslyTrackerGameID, MARKET(Settings::TesslyTrackerMarket), AUTH_TYPE::TESSLY,
             Settings::GameCode, std::vector{SUPPORTS::FIREBASE}, LOG_SERVER::LIVE, BuildSetting::_isShowLog);
  SetTracker(1, attribution.installId());
  SetGameBuildVersion(BuildSetting::versionText());
  attribution.setCustomerId(TesslyController::GetDeviceId());
  TrackerEventFunnelInitializeStart();
  TrackerEventFunnelInstallGame();
  RUVPluginHelper::IsInitTracker = true;
}

void logFlag(std::string_view name, bool flag) { MLog::Log(std::string(name) + engine::flagText(flag)); }

// No form is shown here, and nothing waits for the answer.
void InitConsent() {
  using namespace ConsentInformation;
  MLog::Log(text::format("[GDPR] ConsentInformation pre ConsentStatus: {0}", int(ConsentStatus())));
  logFlag("[GDPR] ConsentInformation pre IsConsentFormAvailable: ", IsConsentFormAvailable());
  Request request;
  if (BuildSetting::_isQA)
    request = {.pretendsEEA = true, .testDevices = deployment().text("consent_test_devices")};
  Update(request, [](const Result& result) {
    MLog::Log("[GDPR] OnConsentInfoUpdated " + result.ErrorMessage);
    MLog::Log(text::format("[GDPR] ConsentInformation ConsentStatus: {0}", int(ConsentStatus())));
    logFlag("[GDPR] ConsentInformation CanRequestAds: ", CanRequestAds());
    logFlag("[GDPR] ConsentInformation IsConsentFormAvailable: ", IsConsentFormAvailable());
  });
}

void NextScene() { engine::World::current().loadScene("scene_update"); }

const TemplateClass<Splash> registered{"Splash", "Splash"};
const engine::Scene scene{
    "scene_splash", [] { engine::assets::instantiate("ExcludeAssetBundle/Splash")->get<Splash>()->begin(); }};

}  // namespace

void Splash::begin() {
  if (!loggedAccount.get().empty()) {
    BuildSetting::_isShowLog = true;
    MLog::SetLogEnable(true);
    MLog::Log("--LogEnabled--");
  }
  // The logos have to be shown for their whole time, so a tap skips nothing.
  widget::Listener::of(*btnSkip_).click.set([](engine::Object&) { MLog::Log("BtnTouch_Skip"); });
  start(CoPlayGoogleCI());
  if (AttributionController::instance() == nullptr) AttributionController::make().Init();
  InitTesslyTracker(*AttributionController::instance());
  InitConsent();
  TesslyController::instance().RequestCountryCodeByMcc();
}

engine::Routine Splash::CoPlayGoogleCI() {
  auto& video = object().add<engine::VideoPlayer>();
  video.url = engine::assets::streamingFolder() + "/logo.mp4";
  video.frameReady = [this, &video](int64_t index) {
    if (index == 0) {
      movie_->setTexture(video.target);
      movie_->object().setActive(true);
    }
  };
  SoundManager::CheckPlayerPrefs();
  video.mute = SoundManager::MuteEffectSound();
  video.prepare();
  co_await engine::seconds(1.5);
  logo_->setActive(false);
  MLog::Log("CoPlayGoogleCI start");
  video.play();
  co_await engine::until([&video] { return !video.isPlaying(); });
  MLog::Log("CoPlayGoogleCI end");
  EndLogo();
}

void Splash::EndLogo() {
  TesslyController::instance().InitTessly();
  if (util::IsAndroidGlobal() && BuildSetting::_useStreamingBundle)
    RequestPermission_AndroidGlobal(false);
  else
    NextScene();
}

// --- permissions

Permission::Answered Splash::whileHere(std::function<void(const Result&, Status)> next) {
  return [self = engine::Ref<Splash>(this), next](const Result& result, const auto& answer) {
    if (!result.Success)
      MLog::Log(
          text::format("errorCode : {0} errorMsg : {1}", result.ErrorCode.value_or(0), result.ErrorMessage));
    MLog::Log(text::format("{0} PermissionStatus : {1}", engine::flagText(result.Success),
                           Tessly::nameOf(answer.PermissionStatus)));
    if (self) next(result, answer.PermissionStatus);
  };
}

void Splash::RequestPermission_AndroidGlobal(bool isOptionalPermission) {
  Permission::SetAutoOpenPermissionView(false);
  const bool isGranted = Permission::IsPermissionGranted(storage);
  logFlag("IsPermissionGranted(" + storage + ") : ", isGranted);
  if (!util::NeedAosExternalStoragePermission() || isGranted) return NextScene();
  const std::string explained = "PERMISSION_" + storage;
  const bool isFirst = engine::settings::getText(explained).empty();
  logFlag("IsPermissionViewByUI : ", isFirst);
  if (!isFirst) return RequestPermission(storage, isOptionalPermission);

  const auto afterExplanation = [=, this](const Result& result, Status) {
    engine::settings::setText(explained, "ok");
    if (!result.Success && isOptionalPermission) return NextScene();
    if (!result.Success) return ShowAlertDialog(storage);
    MLog::Log("RequestPermission 1");
    RequestPermission(storage, isOptionalPermission);
  };
  Permission::ShowDetailPermissionViewByUI(storage, isOptionalPermission, whileHere(afterExplanation));
}

void Splash::RequestPermission(const std::string& permission, bool isOptionalPermission) {
  constexpr int mostRequests = 2;
  ++callFuncCount_;
  const auto answered = [=, this](const Result& result, Status status) {
    if (isOptionalPermission || (result.Success && status == Status::USER_ALLOWED)) return NextScene();
    if (result.Success) MLog::Log(" 사용자가 권한 요청을 거부 했습니다");
    const bool mayAskAgain = !result.Success && result.ErrorCode == Permission::deniedErrorCode &&
                             status != Status::USER_DENIED_DONT_ASK;
    if (mayAskAgain && callFuncCount_ < mostRequests) return RequestPermission(permission, false);
    ShowAlertDialog(permission);
  };
  Permission::RequestPermission(permission, isOptionalPermission, whileHere(answered));
}

const Splash::InfoPopup* Splash::GetInfoPopup() const {
  for (const int language : {util::GetTesslyLanguage(TesslyController::GetCurrentLanguage()),
                             int(ResourceManager::LANGUAGE_TYPE::LT_ENGLISH)})
    if (const auto found = std::ranges::find(infoPopups, language, &InfoPopup::languageType);
        found != infoPopups.end())
      return &*found;
  return nullptr;
}

void Splash::ShowAlertDialog(const std::string& permission) {
  const InfoPopup* texts = GetInfoPopup();
  logFlag("ShowAlertDialog ", texts != nullptr);
  if (texts == nullptr) return util::ApplicationQuit();
  title_->setText(texts->title);
  message_->setText(permission == storage ? texts->storageDesc : texts->desc);
  btnSettings_->inChildren<widget::Label>(true)->setText(texts->settingButton);
  btnQuit_->inChildren<widget::Label>(true)->setText(texts->quitButton);
  const auto afterSettings = whileHere([=, this](const Result& result, Status) {
    if (result.Success)
      NextScene();
    else
      ShowAlertDialog(permission);
  });
  widget::Listener::of(*btnQuit_).click.set([](engine::Object&) { util::ApplicationQuit(); });
  widget::Listener::of(*btnSettings_).click.set([=, this](engine::Object&) {
    alert_->setActive(false);
    Permission::ShowApplicationDetailSetting(permission, afterSettings);
  });
  alert_->setActive(true);
}
