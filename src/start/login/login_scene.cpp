#include "start/login/login_scene.h"

#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/patch_version.h"
#include "app/remembered.h"
#include "app/soft_restart.h"
#include "app/tessly_notice.h"
#include "commerce/billing/billing_controller.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "core/player_options.h"
#include "core/sound_manager.h"
#include "core/trouble_log.h"
#include "engine/until.h"
#include "net/game/network_manager.h"
#include "net/messages/login.h"
#include "net/web/web_define_url.h"
#include "net/web/web_network_mgr.h"
#include "platform/front/player_helpers.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/user.h"
#include "session/disconnect.h"
#include "start/home_trouble.h"
#include "start/login/gui_login.h"
#include "start/login/login.h"
#include "start/update/version_check.h"
#include "text/string_manager.h"
#include "ui/gui_manager.h"
#include "ui/main_camera.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace settings = engine::settings;
using engine::Routine;
using engine::Task;
using ERROR = CLIENT_ERROR_CODE;

namespace {

// What the login server may say instead of yes, beside some of ResultType.
constexpr int32_t blocked = -2, withdrawn = -3, askAgain = -4;
constexpr int retries = 3;

const Scene<LoginSceneMessage> scene{SCENE::SCENE_LOGIN,
                                     "GUIlogin",
                                     "Prefab/LOGIN_UI_ROOT",
                                     {.ownMusic = true, .madeAnew = true, .startsOver = true}};
const engine::Scene engineScene{"scene_login", [] {
                                  addMainCamera();
                                  engine::Object::create("MainMessage").add<LoginSceneMessage>();
                                }};

struct ReceiveRollbackWithdraw : BaseLoginReceivePacket {};
struct SendRollbackWithdraw : BaseLoginSendPacket {
  using Reply = ReceiveRollbackWithdraw;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(userKey); }
};

void showError(const char* key) { PopupManager::ShowPopupEx({.message = strings().GetErrorString(key)}); }

const std::optional<Brevant::UrgentNotice>& urgentNotice() {
  return Brevant::TesslyNotice::Instance().urgentNotice;
}
PopupInfo urgentPopup() {
  return {.popupType = PopupType::URGENT_NOTICE, .message = urgentNotice()->content};
}

Routine fetchUrgentNotice() {
  constexpr double longest = 10;  // seconds; without a notice the login goes on
  TesslyController::instance().GetUrgentNotice();
  co_await engine::until([] { return !TesslyController::instance().urgentNotice; }, longest);
}

void tellNoAccount(int32_t error) {
  constexpr int32_t cancelled =
      util::GetClientErrorCode(PrivateTessly::TesslyErrorCode::CLIENT_ERROR_USER_CANCELED);
  logTrouble(text::format("Login Error JL{0}{1}", error, util::GetLastError()));
  if (error == cancelled || GUIManager::openPopups() > 0) return;
  const auto trouble = TesslyController::hasAccessToken() ? std::nullopt : homeTrouble(0);
  if (!trouble) return showError("login_failed");
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::TITLE_OK, .taskName = trouble->title, .message = trouble->message});
}

void tellSignInFailure() {
  const int32_t error = util::GetLastErrorValue();
  if (error == util::GetClientErrorCode(ERROR::CL_GUEST_MODE_LOGIN_FAILED))
    showError("SHUTDOWN_ERROR_12");
  else if (error == util::GetClientErrorCode(ERROR::CL_CHINA_REALNAME_FAIL))
    showError("SHUTDOWN_ERROR_13");
  else
    tellNoAccount(error);
}

LoginRequest requestOfPlatformUser() {
  using Brevant::TesslyInfoSettings;
  return {.userKey = global().account_Seq,
          .accessToken = TesslyController::getAccessToken(),
          .refreshToken = TesslyController::getRefreshToken(),
          .contentUrl = TesslyInfoSettings::Instance().Server.content,
          .clientSecret = TesslyInfoSettings::ClientSecretKey(),
          .isGuest = Tessly::Auth::IsGuestUser()};
}

}  // namespace

LoginSceneMessage* LoginSceneMessage::current() {
  return dynamic_cast<LoginSceneMessage*>(SceneMessageEx::current());
}

GUIlogin& LoginSceneMessage::screen() const { return dynamic_cast<GUIlogin&>(*_CurrentRoot); }

LoginSceneMessage::Login_State LoginSceneMessage::state() const {
  using Stage = LoginState::Stage;
  const Stage stage = loginState().stage;
  if (!isAttempting_) return Login_State::NONE;
  if (stage <= Stage::askingLoginServer) return Login_State::CONNECT_LOGIN_WAIT;
  if (stage == Stage::connecting) return Login_State::CONNECT_LOGIN;
  return stage == Stage::connected ? Login_State::CONNECT_SERVER : Login_State::LOGIN_SUCCESS;
}

void LoginSceneMessage::Initialize() {
  SceneMessageEx::Initialize();
  if (!_CurrentRoot) return;
  BackButtonController::instance();
  GameGlobal::SetFrameRate();
  SoundManager::SetMuteEffectSound(options::effectsMuted);
  remembered::stampAdSeen.set(0);
  start(Start());
}

Routine LoginSceneMessage::Start() {
  co_await engine::nextFrame();  // the scene's first
  co_await engine::nextFrame();
  settings::setInt("FIRST_INSTALL", 1);
  SoundManager::Play({.soundName = "Sound/BGM_Title", .isBGM = true});
  if (std::exchange(connection().useDirectReconnectGame, false))
    SendLoginProcessData();
  else if (StoredSettingKeys::ORDER_ACCOUNT.exists())
    begin(attempt(false));
  else
    offerLogin();
}

// --- an attempt

void LoginSceneMessage::SendLoginProcessData() { begin(attempt(true)); }
void LoginSceneMessage::connectDirectly() { begin(enterDirectly()); }

void LoginSceneMessage::begin(Routine attempt) {
  attempt_.end();
  ++attempts_;
  loginState().stage = LoginState::Stage::none;
  isAttempting_ = true;
  screen().ShowLoginButton(false);
  attempt_ = start(std::move(attempt));
}

Routine LoginSceneMessage::attempt(bool checksVersion) {
  if (checksVersion && !co_await CheckAssetBundleVersion()) co_return offerLogin();
  if (!co_await TesslyLogin()) co_return offerLogin();
  co_await LoginProcessData(retries);
}

Task<bool> LoginSceneMessage::CheckAssetBundleVersion() {
  const DeviceSaved<bool>& isWanted = StoredSettingKeys::CHECK_BUNDLE_VERSION;
  constexpr double goodFor = 300;  // seconds
  const bool isFresh = !isWanted && attempts_ == 1 && engine::realTime() - madeAt_ < goodFor;
  if (isFresh || global()._versionServerType == VERSION_SERVER_TYPE::NoUseVersionServer) {
    isWanted.forget();
    co_return true;
  }
  const engine::Transfer reply =
      co_await web::transfer({.address = WebDefineURL::VersionServerURL(), .budget = engine::webReply});
  if (reply.status() == 0) {  // no server has answered
    util::SetLastError(ERROR::CL_CHECK_BUNDLE_VERSION_TIME_OUT);
    co_await fetchUrgentNotice();
    if (urgentNotice())
      co_await ask(urgentPopup());
    else
      tellNoNetwork();
    co_return false;
  }
  if (!reply.error().empty()) logTrouble("The version server does not answer as it should: " + reply.error());
  if (!needsUpdate(reply.text())) co_return true;
  const bool isShut = global().patch_State == 1;  // of which the update scene tells
  if (!isShut) co_await ask({.message = text::of("Login_VersionUp")});
  restartGame();
  co_return false;
}

Task<bool> LoginSceneMessage::TesslyLogin() {
  if (!util::isNetworkReachable()) {
    util::SetLastError(ERROR::CL_NETWORK_ERROR);
    tellNoNetwork();
    co_return false;
  }
  co_await engine::nextFrame();
  co_await fetchUrgentNotice();
  if (urgentNotice() && urgentNotice()->stopsSignIn()) {
    co_await ask(urgentPopup());
    co_return false;
  }

  TesslyController::instance().Login();
  co_await engine::until([] { return !TesslyController::instance().tesslyLoginConnecting; });
  hasSignInFailed_ = !isAttempting_ || !TesslyController::isLoggedIn();
  if (hasSignInFailed_) {
    tellSignInFailure();
    co_return false;
  }
  co_await engine::nextFrame();
  if (!Tessly::User::LocalUser()) {
    MLog::Log("LocalUser is Null....");
    co_await engine::seconds(0.5);
    tellNoNetwork();
    co_return false;
  }
  global().ownRecords().account_Seq = Tessly::User::LocalUser()->UserKey;
  global().SetShowLog();
  co_return co_await CheckUrgentNotice();
}

Task<bool> LoginSceneMessage::CheckUrgentNotice() {
  using enum Brevant::TESSLY_WEB_API_PLATFORM_MARKET;
  constexpr std::array ours{ALL, GOOGLE_PLAY_STORE, ONESTORE, MYCARD,
                            AMAZON};  // the stores of this build's devices
  co_await fetchUrgentNotice();
  if (!urgentNotice()) co_return true;
  const Brevant::TESSLY_WEB_API_PLATFORM_MARKET platform{urgentNotice()->platform};
  if (std::ranges::count(ours, platform) == 0) co_return true;
  co_return co_await ask(urgentPopup());
}

Routine LoginSceneMessage::LoginProcessData(int retriesLeft) {
  constexpr double pause = 5;     // seconds before a busy server is asked again
  constexpr double longest = 60;  // seconds after which it is given up
  const double& now = engine::World::current().time.real;
  const double start = now;
  for (;;) {
    co_await TesslyBillingController::GetPromoCode();  // the login goes on whatever comes of it
    const LoginResult result = co_await logIn(requestOfPlatformUser());
    if (result) co_return;
    const int32_t code = result.result;
    if (code == askAgain && now - start < longest) {
      PopupManager::ShowToastID("login_busy");
      co_await engine::realSeconds(pause);
      continue;
    }
    const bool isRegionBlocked = code == ResultType::TESSLY_ERROR_CN_BLOCKED_LOGIN_FAILED;
    if (isRegionBlocked) PopupManager::ShowToastID("TESSLY_ERROR_CN_BLOCKED_LOGIN_FAILED");
    const bool startsOver = code == ResultType::TESSLY_ERROR ||
                            code == ResultType::TESSLY_ERROR_NOT_EXIST_ACCESS_TOKEN || isRegionBlocked;
    if (!startsOver || retriesLeft == 0) co_return tellFailure(result);
    --retriesLeft;
    if (!(co_await CheckAssetBundleVersion() && co_await TesslyLogin())) co_return offerLogin();
  }
}

Routine LoginSceneMessage::enterDirectly() {
  if (const LoginResult result = co_await enterGameServer(); !result) tellFailure(result);
}

void LoginSceneMessage::ShowUrgentNotice() {
  if (!Tessly::Common::GetMaintenanceInfo() || !urgentNotice()) return;
  PopupInfo popup = urgentPopup();
  popup.okAction = [this] { begin(LoginProcessData(retries)); };
  screen().open(std::move(popup));
}

void LoginSceneMessage::ShowRestrictFacebook() {
  if (!Tessly::Common::GetMaintenanceInfo()) return;
  const std::string reason = text::of("noti_facebook_desc");
  PopupManager::ShowPopupEx({.popupType = PopupType::TITLE_OK,
                             .taskName = text::of("noti_facebook_title"),
                             .message = reason,
                             .message2 = reason});
}

// --- failures

void LoginSceneMessage::offerLogin() {
  ResetState();
  // A guest who is in would lose the game by taking another account.
  const bool hasAccount = TesslyController::isLoggedIn() && !Tessly::Auth::IsGuestUser();
  screen().ShowLoginButton(true, hasSignInFailed_ || (attempts_ > 0 && hasAccount));
}

void LoginSceneMessage::tellNoNetwork() {
  screen().open({.message = strings().GetErrorString("network_error"),
                 .okAction = [this] { screen().ShowTitleWaitforSecond(); }});
}

void LoginSceneMessage::tellFailure(const LoginResult& result) {
  offerLogin();
  if (result.result == blocked || result.result == withdrawn)
    start(ProcessWithDrawOrBlock(result.result == blocked));
  else if (result.outcome != LoginResult::ended)  // that has a popup of its own
    LoginFailed(result.result == askAgain ? "login_still_busy" : "s1525");
}

void LoginSceneMessage::LoginFailed(const char* why) {
  NetworkManager::Instance().Disconnect_All();
  showError(why);
}

Routine LoginSceneMessage::ProcessWithDrawOrBlock(bool isBlocked) {
  const PopupInfo question{.popupType = PopupType::OKCANCEL,
                           .message = text::of(isBlocked ? "s1967" : "s1968"),
                           .okBtnName = isBlocked ? "s2176" : "s2175",
                           .cancelBtnName = "login_other_account"};
  const PopupInfo otherAccount{.popupType = PopupType::OKCANCEL,
                               .message = text::of("login_leave_account"),
                               .okBtnName = "login_other_account"};
  if (!co_await screen().confirm(question)) {
    if (co_await screen().confirm(otherAccount))
      util::logOutToChooseAgain([] {
        if (LoginSceneMessage* title = current()) title->SendLoginProcessData();
      });
    co_return;
  }
  if (isBlocked)
    util::ShowCustomerCenterPopup();
  else
    co_await ProcessRollBack();
}

Routine LoginSceneMessage::ProcessRollBack() {
  SendRollbackWithdraw request{SendType::RollbackWithdraw, global().account_Seq};
  request.tellsOwnFailure = true;
  const bool isBack(co_await web::send(request, web::locked));
  if (!isBack) MLog::LogError("RollbackWithdraw failed");
  PopupManager::ShowPopupEx({.message = text::of(isBack ? "s2178" : "s2177")});
}
