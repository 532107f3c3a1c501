// The logos, and meanwhile the services that every start needs.
#include "app/device_checks.h"
#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/mlog.h"
#include "core/resource_manager.h"
#include "core/stored_setting_keys.h"
#include "engine/asset_mount.h"
#include "engine/assets.h"
#include "engine/settings.h"
#include "engine/video_player.h"
#include "platform/front/analytics.h"
#include "platform/front/tessly_controller.h"
#include "platform/log/brevant_common_log.h"
#include "platform/sdk/info_settings.h"
#include "text/format.h"
#include "ui/bound.h"
#include "ui/template_class.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/texture.h"

namespace Permission = Tessly::AndroidPermission;
using Status = Permission::TesslyPermissionStatus;

namespace {

const std::string storage = "READ_EXTERNAL_STORAGE";

void InitTesslyTracker(AttributionController& attribution) {
  using namespace BrevantCommonLog;
  using Settings = Brevant::TesslyInfoSettings;
  if (RUVPluginHelper::IsInitTracker) return TrackerEventFunnelInitializeStart();
  Initialize(Settings::TesslyTrackerGameID, MARKET(Settings::TesslyTrackerMarket), AUTH_TYPE::TESSLY,
             Settings::GameCode, std::vector{SUPPORTS::FIREBASE}, LOG_SERVER::LIVE, BuildSetting::_isShowLog);
  SetTracker(1, attribution.installId());
  SetGameBulidVersion(text::format("{0}.{1}", BuildSetting::MajorVersion, BuildSetting::MinorVersion));
  attribution.setCustomerId(TesslyController::GetDeviceId());
  TrackerEventFunnelInitializeStart();
  TrackerEventFunnelInstallGame();
  RUVPluginHelper::IsInitTracker = true;
}

void logAnswer(const Tessly::Result& result, Status status) {
  if (!result.Success)
    MLog::Log(
        text::format("errorCode : {0} errorMsg : {1}", result.ErrorCode.value_or(0), result.ErrorMessage));
  MLog::Log(
      text::format("{0} PermissionStatus : {1}", result.Success ? "True" : "False", Tessly::nameOf(status)));
}

class Splash : public engine::Component {
 public:
  // The string tables are not loaded yet.
  struct InfoPopup {
    int languageType = ResourceManager::LANGUAGE_TYPE::LT_ENGLISH;
    std::string title, storageDesc, quitButton, settingButton;
    void fields(engine::FieldVisitor& f) {
      f("languageType", languageType), f("title", title), f("storageDesc", storageDesc);
      f("quitButton", quitButton), f("settingButton", settingButton);
    }
  };
  std::vector<InfoPopup> infoPopups;
  void fields(engine::FieldVisitor& f) override { f("infoPopups", infoPopups); }

  void begin() {
    if (!engine::settings::getText(StoredSettingKeys::SHOWLOG_ACCOUNTSEQ).empty()) {
      BuildSetting::_isShowLog = true;
      MLog::SetLogEnable(true);
      MLog::Log("--LogEnabled--");
    }
    start(CoPlayGoogleCI());
    if (AttributionController::instance() == nullptr) AttributionController::make().Init();
    InitTesslyTracker(*AttributionController::instance());
    engine::notBuilt("ConsentInformation.Update");  // the ad service's; nothing waits for it
    TesslyController::instance().RequestCountryCodeByMcc();
    engine::notBuilt("GameGlobal.ClearInstantNewIcons");
  }

 private:
  engine::Routine CoPlayGoogleCI() {
    auto& video = object().add<engine::VideoPlayer>();
    video.url = engine::assets::streamingFolder() + "/logo.mp4";
    video.frameReady = [this, &video](int64_t index) {
      if (index == 0) _movie->setTexture(video.target), _movie->object().setActive(true);
    };
    video.prepare();
    co_await engine::seconds(1.5);
    _logo->setActive(false);
    MLog::Log("CoPlayGoogleCI start");
    video.play();
    co_await engine::until([&video] { return !video.isPlaying(); });
    MLog::Log("CoPlayGoogleCI end");
    TesslyController::instance().InitTessly();
    util::IsAndroidGlobal() && BuildSetting::_useStreamingBundle ? RequestPermission_AndroidGlobal()
                                                                 : NextScene();
  }

  static void NextScene() { engine::World::current().loadScene("scene_update"); }

  // --- the storage, on the one version of the system that wants a permission for it

  Permission::Answered whileHere(std::function<void(bool success, int32_t code, Status)> next) {
    return [self = engine::Ref<Splash>(this), next](const Tessly::Result& result, const auto& answer) {
      logAnswer(result, answer.PermissionStatus);
      if (self) next(result.Success, result.ErrorCode.value_or(0), answer.PermissionStatus);
    };
  }

  void RequestPermission_AndroidGlobal() {
    Permission::SetAutoOpenPermissionView(false);
    const bool isGranted = Permission::IsPermissionGranted(storage);
    MLog::Log(text::format("IsPermissionGranted({0}) : {1}", storage, isGranted ? "True" : "False"));
    if (!util::NeedAosExternalStoragePermission() || isGranted) return NextScene();
    const std::string explained = "PERMISSION_" + storage;
    const bool isFirst = engine::settings::getText(explained).empty();
    MLog::Log(text::format("IsPermissionViewByUI : {0}", isFirst ? "True" : "False"));
    if (!isFirst) return RequestPermission();
    Permission::ShowDetailPermissionViewByUI(storage, false,
                                             whileHere([this, explained](bool success, int32_t, Status) {
                                               engine::settings::setText(explained, "ok");
                                               success ? RequestPermission() : ShowAlertDialog();
                                             }));
  }

  void RequestPermission() {
    ++callFuncCount;
    Permission::RequestPermission(storage, whileHere([this](bool success, int32_t code, Status status) {
                                    if (success && status == Status::USER_ALLOWED) return NextScene();
                                    const bool mayAskAgain = !success &&
                                                             code == Permission::deniedErrorCode &&
                                                             status != Status::USER_DENIED_DONT_ASK;
                                    mayAskAgain&& callFuncCount < 2 ? RequestPermission() : ShowAlertDialog();
                                  }));
  }

  const InfoPopup* GetInfoPopup() const {
    for (const int language :
         {util::GetTesslyLanguage(TesslyController::GetCurrentLanguage()), InfoPopup().languageType})
      if (const auto found = std::ranges::find(infoPopups, language, &InfoPopup::languageType);
          found != infoPopups.end())
        return &*found;
    return nullptr;
  }

  void ShowAlertDialog() {
    const InfoPopup* texts = GetInfoPopup();
    MLog::Log(text::format("ShowAlertDialog {0}", texts != nullptr ? "True" : "False"));
    if (texts == nullptr) return util::ApplicationQuit();
    _title->setText(texts->title);
    _message->setText(texts->storageDesc);
    _btnSettings->inChildren<widget::Label>(true)->setText(texts->settingButton);
    _btnQuit->inChildren<widget::Label>(true)->setText(texts->quitButton);
    widget::Listener::of(*_btnQuit).click.set([](engine::Object&) { util::ApplicationQuit(); });
    widget::Listener::of(*_btnSettings).click.set([this](engine::Object&) {
      _alert->setActive(false);
      Permission::ShowApplicationDetailSetting(storage, whileHere([this](bool success, int32_t, Status) {
                                                 success ? NextScene() : ShowAlertDialog();
                                               }));
    });
    _alert->setActive(true);
  }

  Bound<engine::Object> _logo{this, "logo"}, _alert{this, "Alert"}, _btnSettings{this, "Alert/btn_ok"},
      _btnQuit{this, "Alert/btn_cancel"};
  Bound<widget::Texture> _movie{this, "movie"};
  Bound<widget::Label> _title{this, "Alert/title"}, _message{this, "Alert/message"};
  int callFuncCount = 0;
};
const TemplateClass<Splash> registered{"Splash", "Splash"};

const engine::Scene scene{
    "scene_splash", [] { engine::assets::instantiate("ExcludeAssetBundle/Splash")->get<Splash>()->begin(); }};

}  // namespace
