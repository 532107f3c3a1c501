// Between the logos and the title: is this build still good, and what has to be downloaded?
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/patch_version.h"
#include "app/player_status.h"
#include "app/tessly_notice.h"
#include "app/version_text.h"
#include "core/deployment.h"
#include "core/graphics.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "core/player_options.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "core/trouble_log.h"
#include "data/records/converted.h"
#include "engine/assets.h"
#include "engine/device.h"
#include "engine/flag_text.h"
#include "engine/settings.h"
#include "net/web/web_define_url.h"
#include "platform/front/analytics.h"
#include "platform/front/tessly_controller.h"
#include "platform/log/brevant_common_log.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/tessly_helper.h"
#include "start/launch.h"
#include "start/update/patcher.h"
#include "start/update/version_check.h"
#include "text/text_of.h"
#include "ui/movies/movie_player.h"
#include "ui/template_class.h"
#include "ui/texture_manager.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/progress_bar.h"

namespace settings = engine::settings;
using engine::Object;
using engine::Routine;
using engine::Task;
using widget::Label;

namespace {

TesslyController& platform() { return TesslyController::instance(); }
auto platformConnected() {
  return engine::until([] { return !platform().globalServerConnecting; });
}

void chooseGraphics() {
  const std::string system = engine::device::operatingSystem(),
                    digits = system.substr(system.find('-') + 1, 2);
  MLog::Log("[Android Version] " + digits);
  const int64_t level = data::integer(digits).value_or(0);
  if (!options::graphics.exists() && (level <= 19 || level >= 26))
    options::graphics.set(level <= 19 ? options::Graphics::low : options::Graphics::high);
  GameGlobal::SetFrameRate();
}

class UpdateLogic : public engine::Component {
 public:
  void created() override {
    SeasonalTitle::LoadSeasonalTexture();
    SeasonalTitle::SetSeasonalTexture(*uiTextureBG_);
    StoredSettingKeys::CHECK_BUNDLE_VERSION.forget();
    settings::remove("FAST_CONTINUE_GAME");
    chooseGraphics();
    Refresh_VersionLabel({});
    tellState(text::of("update0"));
    platform().SetTesslyAuthType();
    widget::Listener::of(*btnReInstall_).click.set([this](Object&) {
      goReInstall_->setActive(false);
      NewClient();
    });
    MovieStart();
    start(CheckUpdateAsync());
  }

  // A server that stays silent is waited for, but not without a word.
  void lateUpdate() override {
    const double patience = goPatch_->active() ? 20 : 5;  // what comes may be held up by the disk as well
    updateStateLabel_->setText(secondsOfSilence() > patience ? text::of("update_silence") : state_);
  }

 private:
  // --- the flow

  Routine CheckUpdateAsync() {
    co_await engine::endOfFrame();
    // The testers' server may be closed to players, and only the title leads back from it. So it is chosen for good
    // once the title is reached, and given up after a failure.
    const bool wantsTestServer = WebDefineURL::IsVersionServerQA();
    WebDefineURL::SetIsVersionServerQA(false);
    BuildSetting::_isQA = wantsTestServer;
    while (!co_await check() || !co_await download()) {
      const Trouble trouble = std::exchange(patcher().trouble, {}).value_or(lineTrouble());
      if (std::exchange(patcher().isWorthAnotherTry, false)) continue;
      lblTroubleTitle_->setText(trouble.title);
      lblTrouble_->setText(trouble.message);
      uiLabelErrorNo_->setText(util::GetLastError());
      co_await ask(*goNetwork_);
      BuildSetting::_isQA = false;
    }
    if (const auto lack = std::exchange(patcher().lack, {})) {
      lblStateTitle_->setText(lack->title);
      lblPatchInfoComment_->setText(lack->message);
      co_await ask(*goState_);
    }
    endMovie();
    WebDefineURL::SetIsVersionServerQA(BuildSetting::_isQA);
    global().ChangeScene(GameGlobal::SCENE::SCENE_LOGIN);
    BrevantCommonLog::TrackerEventFunnelInitializeEnd();
  }

  Task<bool> check() {
    RUVPluginHelper::SendEvent(InAppLog::First_Download_Start);
    platform().InitTessly();
    co_await platformConnected();
    const auto& server = Brevant::TesslyInfoSettings::Instance().Server;
    if (!server.isSetting) {
      logTrouble("[Tessly] Global Connect Failed...");
      if (deployment().game_cdn.empty())
        patcher().trouble = {text::of("update_title_network"), text::of("update_no_address")};
      co_return false;
    }
    Patcher::forgetOtherServersVersions(server.game_cdn);
    TesslyController::SetGameLanguage(ResourceManager::LangType());
    platform().ProcessPermission();
    co_await engine::until([] { return platform()._isAllowedPermission; });
    tellState(text::of("update1"));
    if (BuildSetting::_isVersion && !co_await checkVersion()) co_return false;
    if (BuildSetting::_useStreamingBundle && !co_await installShipped()) co_return false;

    tellState(text::of("update2"));
    constexpr int listAttempts = 5;
    constexpr float pause = 0.8f;  // a server that begins anew refuses all that comes within a moment
    for (int attempt = 1; !co_await patcher().CheckPatchList(); ++attempt) {
      if (attempt == listAttempts) co_return false;
      co_await engine::seconds(pause);
    }
    RUVPluginHelper::SendEvent(InAppLog::First_Download_Complete);
    if (patcher()._showWifi_UpdatePatch && patcher()._updateSize >= 1) {
      lblUpdateSize_->setText(text::of("update_ask_download", megabytes(patcher()._updateSize)));
      co_await ask(*goWifi_);
    }
    co_return true;
  }

  Task<bool> checkVersion() {
    const VersionVerdict verdict = co_await ApplicationVersionCheck();
    const auto& notice = Brevant::TesslyNotice::Instance().urgentNotice;
    if (verdict == VersionVerdict::none) {
      MLog::Log("check tessly urgentNotice");
      platform().GetUrgentNotice();
      co_await engine::until([] { return !platform().urgentNotice; });
      MLog::Log(text::format("get urgentNotice success({0})", engine::flagText(notice.has_value())));
      if (!notice) co_return false;
      co_await tellMaintenance(TesslyHelper::noticeText(notice->content));
      co_await leaveGame();
    }
    Refresh_VersionLabel(util::GetPatchVersion());
    co_await platformConnected();
    if (global().patch_State == 1) {
      co_await tellMaintenance(gameState<VersionTexts>().patch_string);
      if ((notice && notice->stopsSignIn()) || !co_await CheckByPassIP()) co_await leaveGame();
    }
    if (verdict == VersionVerdict::newClientNeeded) {
      MLog::Log("New Client");
      co_await sendToStore(*goUpdateClient_);
    }
    co_return true;
  }

  Task<bool> installShipped() {
    MLog::Log("Check StreamingBundle - Start");
    patcher().CheckInstallFileList();  // without it all comes from the server
    const int32_t saved = util::GetSavedPatchVersion(), shipped = patcher().GetInstallVersion();
    MLog::Log(
        text::format("Check StreamingBundle - Check SavedVersion: {0} InstallVersion: {1} ", saved, shipped));
    if (saved == 0 || saved < shipped) {
      if (const int64_t size = patcher().GetInstallSize(); util::IsAppleReview() && size != 0) {
        tellState("");
        lblInstallSize_->setText(text::of("update_ask_install", megabytes(size)));
        if (!co_await ask(*goInstallSize_)) {
          MLog::Log("BtnOK_DataInstall_Cancel");
          co_await leaveGame();
        }
      }
      tellState(text::of("Install"));
      Refresh_VersionLabel(shipped);
      if (!co_await withProgress(patcher().InstallToCacheAsync())) co_return false;
      goPatch_->setActive(false);
      Refresh_VersionLabel(util::GetPatchVersion());
    }
    MLog::Log("Check StreamingBundle - End");
    co_return true;
  }

  Task<bool> download() {
    Refresh_VersionLabel(util::GetPatchVersion());
    return withProgress(patcher().DownloadAndCacheAsync(this));
  }

  // --- questions

  // Shows the panel until one of its buttons is tapped; whether that was "btn_ok".
  Task<bool> ask(Object& panel) {
    endMovie();  // the movie would show around the question
    const engine::Answer<bool> answer;
    for (const bool isOk : {true, false})
      if (const auto button = panel.find(isOk ? "btn_ok" : "btn_cancel"))
        widget::Listener::of(*button).click.set([answer, isOk](Object&) { answer.complete(isOk); });
    panel.setActive(true);
    const bool isOk = co_await answer;
    panel.setActive(false);
    MovieStart();
    co_return isOk;
  }

  Routine tellMaintenance(std::string comment) {
    lblPatchInfoComment_->setText(comment.empty() ? text::of("update_maintenance") : comment);
    co_await ask(*goState_);
  }

  static void NewClient() {
    util::OpenURL(global().patch_download_android_url);
    MLog::Log("New Client Downlaod Click");
  }

  // The player has to leave the game here, so these two never end.
  Routine sendToStore(Object& panel) {
    for (;;) {
      co_await ask(panel);
      NewClient();
    }
  }
  static Routine leaveGame() {
    util::ApplicationQuit();
    co_await engine::Completion();
  }

  // At least 10 KB, so that a small download is not shown as 0.
  static std::string megabytes(int64_t bytes) { return util::GetMB(std::max<int64_t>(bytes, 10 << 10)); }

  // --- what is shown meanwhile

  Task<bool> withProgress(Task<bool> work) {
    goPatch_->setActive(true);
    const engine::RoutineHandle display = start(ShowPrograssAsync());
    const bool isDone = co_await std::move(work);
    display.end();
    UpdateProgressbar();
    setBars(isDone ? 1 : 0, 0);
    patcher().DownloadState = DOWNLOAD_STATE::NONE;
    co_return isDone;
  }

  Routine ShowPrograssAsync() {
    setBars(0, 0);
    for (;;) {
      co_await engine::at(engine::Phase::lateUpdate);
      if (const float shown = shownRate(); shown > 0) setBars(shown, shown);
      UpdateProgressbar();
    }
  }

  // What the bars and the text both tell. Installing counts as whole at half of its steps.
  static float shownRate() {
    const bool isInstalling = patcher().DownloadState == DOWNLOAD_STATE::INSTALL_FILE;
    return std::min(patcher().GetPatchAchieveRate() * (isInstalling ? 2 : 1), 1.f);
  }

  void tellState(std::string state) {
    state_ = std::move(state);
    lateUpdate();
  }

  void setBars(float main, float current) {
    updateProgressBar_->setValue(main);
    updateProgressBarCur_->setValue(current);
  }

  void UpdateProgressbar() {
    using enum DOWNLOAD_STATE;
    constexpr const char* keys[] = {"",        "update2",  "update3", "update4",          "update5",
                                    "update6", "update10", "update7", "update_load_wait", "update9",
                                    "update8"};  // by state
    static_assert(std::size(keys) == static_cast<size_t>(FAILED) + 1);
    constexpr float patience = 5;  // how many seconds it may stay at 100 %
    const DOWNLOAD_STATE state = patcher().DownloadState;
    if (state == NONE) return;
    const char* key = keys[static_cast<int>(state)];
    const int percent = static_cast<int>(shownRate() * 100);
    if (state == INSTALL_FILE) {
      downloadStateTimeElapsed_ =
          percent < 100 ? 0 : downloadStateTimeElapsed_ + engine::World::current().time.frame;
      if (util::IsAppleReview()) key = "update7";
      if (downloadStateTimeElapsed_ > patience) key = "loading_gauge_zip";
    }
    tellState(text::of(key, percent));
  }

  void Refresh_VersionLabel(std::optional<int32_t> patchVersion) {
    using namespace BuildSetting;
    const bool isReview = global()._versionServerType == VERSION_SERVER_TYPE::REVIEW;
    std::string version = patchVersion && !isReview
                              ? util::versionText(*patchVersion)
                              : text::format("Ver {0}.{1}.{2}", MajorVersion, MinorVersion, RevisionNum);
    if (!isReview && WebDefineURL::IsVersionServerQA()) version += "_QA";
    uiLabelVersion_->setText(util::withVersionServer(version));
  }

  void endMovie() {
    showsMovie_ = false;
    movieStart_.end();
    IntroMovie::StopMovie(true);
    goCenter_->object().setActive(false);  // its frame would stand empty
  }

  void MovieStart() {
    showsMovie_ = true;
    goCenter_->object().setActive(true);
    const float scale = util::isWideScreen() ? 0.9f : 1;  // wide screens are lower than the layout
    const auto size = [this, scale] { return engine::Vec2(goCenter_->width(), goCenter_->height()) * scale; };
    const bool isMute = options::lobbyMusic == 0;
    const auto finished = [self = engine::Ref<UpdateLogic>(this)] {
      MLog::Log("OnFinishMovie");
      if (self && self->showsMovie_) self->MovieStart();
    };
    movieStart_ = start(IntroMovie::MovieStart(size, finished, isMute));
    goCenter_->object().setScale({scale, scale, 1});
  }

  Bound<widget::Texture> uiTextureBG_{this, "Background"};
  Bound<widget::Widget> goCenter_{this, "Center"};
  Bound<Label> uiLabelVersion_{this, "AnchorTopRight/version"}, updateStateLabel_{this, "AnchorBottom/state"};
  Bound<Object> goPatch_{this, "AnchorBottom/Patch"};
  Bound<widget::ProgressBar> updateProgressBar_{this, "AnchorBottom/Patch/bar"},
      updateProgressBarCur_{this, "AnchorBottom/Patch/bar_current"};
  Bound<Object> goUpdateClient_{this, "Questions/UpdateClient"}, goState_{this, "Questions/State"},
      goWifi_{this, "Questions/Wifi"}, goNetwork_{this, "Questions/Network"},
      goInstallSize_{this, "Questions/InstallSize"}, goReInstall_{this, "Questions/ReInstall"},
      btnReInstall_{this, "Questions/ReInstall/btn_ok"};
  Bound<Label> uiLabelErrorNo_{this, "Questions/Network/set_nick/Label"},
      lblTroubleTitle_{this, "Questions/Network/title"}, lblTrouble_{this, "Questions/Network/message"},
      lblUpdateSize_{this, "Questions/Wifi/message"}, lblInstallSize_{this, "Questions/InstallSize/message"},
      lblStateTitle_{this, "Questions/State/title"}, lblPatchInfoComment_{this, "Questions/State/message"};
  engine::RoutineHandle movieStart_;
  std::string state_;
  float downloadStateTimeElapsed_ = 0;
  bool showsMovie_ = false;
};
const TemplateClass<UpdateLogic> registered{"UpdateLogic", "COMMON_UPDATE"};

const engine::Scene scene{
    "scene_update", [] {
      CheckLanguage();  // first, because labels take their texts when they are made
      engine::assets::instantiate("ExcludeAssetBundle/Update_Patch/Prefab/COMMON_UPDATE")->add<UpdateLogic>();
    }};

}  // namespace
