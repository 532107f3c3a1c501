// The ways to sign in at the platform, and what is done with the account afterwards.
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/remembered.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "core/saved.h"
#include "core/trouble_log.h"
#include "engine/numbers.h"
#include "net/web/web_network_mgr.h"
#include "platform/front/analytics.h"
#include "platform/front/tessly_controller.h"
#include "platform/log/brevant_common_log.h"
#include "platform/sdk/json.h"
#include "platform/sdk/user.h"
#include "rules/match_settings.h"
#include "session/disconnect.h"
#include "session/keep_alive.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

namespace Auth = Tessly::Auth;
namespace ErrorCode = PrivateTessly::TesslyErrorCode;
using Auth::AuthType;
using StoredSettingKeys::ORDER_ACCOUNT;
using Tessly::Result;
using ERROR = CLIENT_ERROR_CODE;

// What differs between the ways to sign in.
struct TesslyController::SignInPath {
  // The kind steers what follows the platform's answer: quickStart may fall back to a guest,
  // screen has an error of its own for guests who are shut out, and amazon and ios do not ask for
  // the phone permission.
  enum Kind { guest, quickStart, screen, amazon, ios } kind;
  const char* logPrefix;
  // Becomes the last error when a failed result brings no code.
  int32_t errorWithoutCode;
  std::optional<AuthType> registers = {};  // the type that analytics get when it succeeds
};

namespace {

// The platform's error codes, beside those of TesslyErrorCode.
constexpr int32_t tokenExpired = -104, facebookRestricted = -151, guestsShutOut = -220,
                  permissionLacking = -502;

const DeviceSaved<bool> GUEST_AND{"GUEST_AND"};      // the store's account has failed, so a guest signs in
const DeviceSaved<bool> GUEST_LOGIN{"GUEST_LOGIN"};  // the platform's own screen signs in; nothing reads it

// Null whenever another scene is current, so callers have to test it before they use it.
SignInScene* signInScene() { return dynamic_cast<SignInScene*>(global().currentSceneMsg.get()); }

std::string authTypeName(std::optional<AuthType> type) {
  return type ? std::string(Tessly::nameOf(*type)) : "";
}

struct ReceiveGetUserInfoForFacebook : BaseLoginReceivePacket {
  int64_t exp = 0, vey_value = 0, gold_value = 0, cash_value = 0, sns = 0;
  std::string nickname;
  void JsonToPacket(data::JsonNode root) override {
    BaseLoginReceivePacket::JsonToPacket(root);
    // After an error the fields keep their zeros and the nickname stays empty, as userInfo is not
    // read.
    if (result != 0) return;
    const data::JsonNode user = root["userInfo"];
    READ(user, exp, vey_value, gold_value, cash_value, nickname);
    // Read apart from the others because its key, "snstype", differs from the member's name.
    user.read("snstype", sns);
  }
};

struct SendGetUserInfoForFacebookPacket : BaseLoginSendPacket {
  using Reply = ReceiveGetUserInfoForFacebook;
  int64_t userKey = 0;
  void fields(auto&& f) { FIELDS(userKey); }
};

}  // namespace

bool TesslyController::isLoggedIn() { return Auth::IsLoggedIn(); }
bool TesslyController::hasAccessToken() { return Auth::HasAccessToken(); }
std::string TesslyController::getAccessToken() { return Auth::GetAccessToken(); }
std::string TesslyController::getRefreshToken() { return Auth::GetRefreshToken(); }

// --- signing in

void TesslyController::Login() {
  tesslyLoginConnecting = true;
  try {
    // What counts is that the mark exists, not its value. It is set when a token has expired or an
    // account was withdrawn, and it leads to the platform's own screen instead of the quick start.
    if (ORDER_ACCOUNT.exists())
      LoginByUI();
    else
      LoginAndroidDefault();
  } catch (const std::exception& problem) {
    // An exception means that no answer may follow, so fail() has to end the connecting state
    // here.
    MLog::LogCritical(std::string("TesslySessionManager.Login Exception:") + problem.what());
    fail();
  }
}

void TesslyController::LoginByUI() {
  // Both marks are used up before the screen opens. The next Login() therefore takes the default
  // way again, unless something sets them anew.
  GUEST_AND.forget();
  ORDER_ACCOUNT.forget();
  GUEST_LOGIN.set(true);
  RUVPluginHelper::SendEvent(InAppLog::Login_UI_Show);
  Auth::LoginByUI(Auth::LoginUIType::LOGIN_UI,
                  answerOf({SignInPath::screen, "★★★★★ START Login result : ",
                            ERROR::CL_TESSLY_OTHER_LOGIN_ERROR, AuthType::GUEST}));
}

void TesslyController::LoginAndroidDefault() {
  // A token goes before the guest mark. With a token this signs in by AUTO_LOGIN, without one but
  // with GUEST_AND as a guest, and with neither by GOOGLE.
  if (GUEST_AND && !hasAccessToken())
    return Auth::Login(AuthType::GUEST, answerOf({SignInPath::guest, "GUEST Login result : ",
                                                  ERROR::CL_TESSLY_GUEST_LOGIN_ERROR, AuthType::GUEST}));
  Auth::Login(hasAccessToken() ? AuthType::AUTO_LOGIN : AuthType::GOOGLE,
              answerOf({SignInPath::quickStart, "★★★★★ QUICK START Login SessionState : ",
                        ERROR::CL_TESSLY_LOGIN_ACCESS_FAIL_ERROR}));
}

void TesslyController::LoginAndroidAmazon() {
  loginWithTokenOrAsGuest({SignInPath::amazon, "GUEST Login result : ", ERROR::CL_TESSLY_LOGIN_ERROR});
}

void TesslyController::LoginIOS() {
  loginWithTokenOrAsGuest(
      {SignInPath::ios, "★★★★★ QUICK START Login result : ", ERROR::CL_TESSLY_LOGIN_ERROR});
}

void TesslyController::loginWithTokenOrAsGuest(SignInPath path) {
  tesslyLoginConnecting = true;
  // This value also selects the sign-in type below. Without a token it is GUEST and is reported as
  // a registration; with one it stays empty, which gives AUTO_LOGIN and no such event.
  if (!hasAccessToken()) path.registers = AuthType::GUEST;
  Auth::Login(path.registers.value_or(AuthType::AUTO_LOGIN), answerOf(path));
}

void TesslyController::LoginFacebook() {
  tesslyLoginConnecting = true;
  GUEST_LOGIN.forget();
  Auth::Login(AuthType::FACEBOOK, [](const Result& result) {
    MLog::Log("★★★★★ LoginFacebook Login result : " + result.ToString());
    if (result.Success) {
      RUVPluginHelper::SendEvent(InAppLog::Registration, authTypeName(AuthType::FACEBOOK));
      // The connecting state lasts until the push alarm step has finished, not just until the
      // platform has answered.
      return ProcessPushPushAlarm([] { instance().tesslyLoginConnecting = false; });
    }
    // Resets the scene first, so that a notice shown below appears on the scene after its reset.
    instance().fail();
    SignInScene* const scene = signInScene();
    if (result.ErrorCode == ErrorCode::MAINTENANCE_ERROR_CODE) {
      if (scene) scene->ShowUrgentNotice();
    } else if (result.ErrorCode == facebookRestricted) {
      if (scene) scene->ShowRestrictFacebook();
    } else if (result.ErrorCode) {
      // Any other code leads back to the usual Login(), which sets tesslyLoginConnecting again
      // after fail() has cleared it. Without a code the attempt ends here.
      MLog::Log("session Error = " + result.ToString());
      instance().Login();
    }
  });
}

TesslyController::Answered TesslyController::answerOf(SignInPath path) {
  // The path is copied into the callback, because the answer can come after the caller's temporary
  // is gone.
  return [path](const Result& result) {
    MLog::Log(path.logPrefix + result.ToString());
    if (!result.Success) return instance().signInFailed(path, result);
    // The quick start does not know beforehand which account will be used, so the type is asked
    // from the platform after success. The other ways report the type in their path, or nothing if
    // it is empty.
    if (path.kind == SignInPath::quickStart)
      RUVPluginHelper::SendEvent(InAppLog::Registration, authTypeName(Auth::GetCurrentAuthType()));
    else if (path.registers)
      RUVPluginHelper::SendEvent(InAppLog::Registration, authTypeName(path.registers));
    ProcessPushPushAlarm([] { instance().tesslyLoginConnecting = false; });
    if (path.kind == SignInPath::screen || path.kind == SignInPath::ios) GUEST_LOGIN.forget();
  };
}

// Tries the ways to go on before giving up: asking for the phone permission, then the platform's
// screen for an expired token, then a guest in place of the store's account. These return without
// fail(), so the connecting state lasts through the next attempt. Only when none applies is the
// scene reset.
void TesslyController::signInFailed(const SignInPath& path, const Result& result) {
  if (!result.ErrorCode) {
    util::SetLastError(path.errorWithoutCode);
    return fail();
  }
  const int32_t code = *result.ErrorCode;
  util::SetLastError(code, path.kind == SignInPath::ios ? result.ErrorMessage : "");
  if (path.kind != SignInPath::quickStart) logTrouble("session Error = " + result.ErrorMessage);

  const bool isForOtherDevices = path.kind == SignInPath::amazon || path.kind == SignInPath::ios;
  // The code alone does not say which permission is lacking, so the message must name phoneState
  // as well.
  const bool asksForPhone = code == permissionLacking && !isForOtherDevices &&
                            result.ErrorMessage.find(phoneState) != std::string::npos;
  if (asksForPhone) {
    waitsForPhonePermission_ = true;
    return showPermissionView(phoneState, false);
  }
  if (code == tokenExpired) {
    // With this mark Login() goes to LoginByUI(), where the player signs in anew, and the mark is
    // removed there.
    ORDER_ACCOUNT.set(true);
    return Login();
  }
  // Who has a token has an account, which a guest would take the place of.
  if (path.kind == SignInPath::quickStart && !hasAccessToken() &&
      (code == ErrorCode::CLIENT_ERROR_USER_CANCELED || code == ErrorCode::CLIENT_ERROR_BASE)) {
    // Login() now finds the mark and signs in as a guest. That attempt has the kind guest, so its
    // failure cannot enter this branch again. The mark is saved on the device and lasts until
    // LoginByUI() forgets it.
    GUEST_AND.set(true);
    return Login();
  }
  if (path.kind == SignInPath::screen && code == guestsShutOut)
    util::SetLastError(ERROR::CL_GUEST_MODE_LOGIN_FAILED);
  // Comes before the notice, as ResetState() should not run on a scene that already shows it.
  fail();
  if (SignInScene* const scene = signInScene(); scene && code == ErrorCode::MAINTENANCE_ERROR_CODE)
    scene->ShowUrgentNotice();
}

// The common end of a failed sign-in. The flag is cleared even if the sign-in scene is no longer
// current.
void TesslyController::fail() {
  if (SignInScene* const scene = signInScene()) scene->ResetState();
  tesslyLoginConnecting = false;
}

// --- leaving

void TesslyController::Logout(Action success, Action error) {
  MLog::Log("TesslyController - Logout");
  // This and the tracker events happen before the platform answers, so they are not undone when
  // the logout fails.
  util::ClearMapSetting();
  BrevantCommonLog::TrackerEventLogout();
  RUVPluginHelper::isTesslyTrackerSession = false;
  BrevantCommonLog::TrackerEventGamePlayEnd();
  // The shared pointer lets the callback be copied while all copies share one hold on the input.
  // The hold is released first thing in the answer, whether the logout succeeded or not.
  Auth::Logout([hold = std::make_shared<InputHold>(), success, error](const Result& result) {
    hold->release();
    if (!result.Success) {
      MLog::Log(result.ErrorCode ? "session Logout Error = " + result.ErrorMessage : "session Logout Error.");
      if (error) instance().start(DelayCall(error));
      return;
    }
    // The consent is forgotten only after a successful logout; a failed one leaves it in place.
    instance().isAllowedEULA = false;
    StoredSettingKeys::SET_EULA.forget();
    remembered::recipesSeen.forget();
    // Without a callback the player goes to the title. With one, the connection is closed and the
    // caller decides what comes next.
    if (!success) return NetworkProcess::returnToTitle();
    NetworkProcess::DoDisconnect();
    instance().start(DelayCall(success));
  });
}

// Runs the action two frames later, outside the platform's callback. The action must not be empty,
// which both callers check beforehand.
engine::Routine TesslyController::DelayCall(Action action) {
  co_await engine::nextFrame();
  co_await engine::nextFrame();
  action();
}

void TesslyController::RefreshLogout() { MLog::Log("TesslyController - RefreshLogout"); }

void TesslyController::Withdraw() {
  MLog::Log("TesslyController - Withdraw");
  Auth::Withdraw([](const Result& result) {
    // A failure is only logged, and the player stays where he is.
    if (!result.Success) return MLog::Log("session Withdraw Error = " + result.ErrorMessage);
    MLog::Log("Tessly.Auth.Withdraw");
    NetworkProcess::returnToTitle();
  });
}

// --- the profile

void TesslyController::OpenTesslyMain() {
  MLog::Log("TesslyController - OpenTesslyMain");
  NetworkProcess::Send_CG_DELAYED_PINGPONG();
  MLog::Log("Before" + authTypeName(Auth::GetCurrentAuthType()));
  Auth::ShowProfileByUI([](const Result& result, Auth::ProfileUIState state, const std::string& stateText) {
    if (!result.Success) {
      // The player sees the bare error code; a failure without a code shows nothing.
      if (result.ErrorCode) PopupManager::ShowToast(std::to_string(*result.ErrorCode));
    } else if (state == Auth::ProfileUIState::WITHDRAW) {
      MLog::Log("Tessly.Auth.ProfileUIState.WITHDRAW");
      // The account is gone, so the next Login() has to open the platform's screen instead of
      // trying the quick start.
      ORDER_ACCOUNT.set(true);
      NetworkProcess::returnToTitle();
    } else if (state == Auth::ProfileUIState::DUPLICATE_ACCOUNT) {
      // In this state the text is JSON that holds the key of the other account, whose nickname is
      // then fetched and shown.
      SendGetUserInfoForFacebook(Tessly::Json::parse(stateText)["userkey"].text());
    } else {
      MLog::Log(authTypeName(Auth::GetCurrentAuthType()));
    }
  });
}

void TesslyController::SendGetUserInfoForFacebook(const std::string& userkey) {
  SendGetUserInfoForFacebookPacket request{SendType::GetUserInfoForFacebook};
  // Text that is not a number becomes the key 0, and the request is sent all the same.
  request.userKey = engine::toNumber<int64_t>(userkey).value_or(0);
  web::send(request, web::locked, [](const web::Outcome<ReceiveGetUserInfoForFacebook>& reply) {
    if (!reply) return PopupManager::ShowToast("-9999");
    PopupManager::ShowPopupEx({.message = text::of("account_has_a_game", reply->nickname)});
  });
}

void TesslyController::RequestMergeAccount(const std::string& userkey, Answered result) {
  // With an empty key `result` is not called, so a caller must not depend on an answer.
  if (userkey.empty()) return MLog::Log("[RequestMergeAccount] Error Empty userkey!!!");
  Auth::RequestMergeAccount(userkey, std::move(result));
}

void TesslyController::GetProfile() {
  // Stays set until the platform answers and is cleared after success and failure alike.
  profileWaiting = true;
  MLog::Log("TesslyController - GetProfile");
  Tessly::User::RequestProfile([](const Result& result, const auto&...) {
    if (result.Success) {
      MLog::Log("User Key = " + std::to_string(RUVPluginHelper::LocalUserKey()));
    } else {
      MLog::Log("GetProfile() Failed");
      util::SetLastError(ERROR::CL_TESSLY_GET_PROFILE_ERROR);
    }
    instance().profileWaiting = false;
  });
}

void TesslyController::paused(bool isPause) {
  // The exchange clears the mark, so one click on the profile button fetches the profile once, on
  // the next return from a pause. Going into the pause leaves the mark alone.
  if (!isPause && std::exchange(_IsTesslyProfileBtnClicked, false)) GetProfile();
}

void TesslyController::ChangeProfile(Answered updateProfileImage) {
  Auth::UpdateProfileImage(std::move(updateProfileImage));
}

void TesslyController::GetSearchUsers(const std::string& nickName) {
  MLog::Log("TesslyController - GetSearchUsers");
  Tessly::User::RequestSearchUsers(nickName, [](const Result& result, const auto&) {
    if (!result.Success)
      MLog::Log("GetSearchUsers Exception = " + std::to_string(result.ErrorCode.value_or(0)));
  });
}

std::string TesslyController::GetProfileImage() {
  const auto& user = Tessly::User::LocalUser();
  // Gives an empty string when there is no local user or the stored text does not contain "http",
  // so callers need to handle just one case of having no picture.
  return user && user->ProfileImage.find("http") != std::string::npos ? user->ProfileImage : "";
}

void TesslyController::ShowClickWrap(Answered callbackResult) {
  Tessly::Common::ShowPolicyUI([callbackResult](const Result& result, const auto&) {
    // Sent when the platform's policy screen has answered. The caller's callback runs next, before
    // Policy_Accept_End, which is sent only on success.
    RUVPluginHelper::SendEvent(InAppLog::Policy_Accept_UI_Show);
    if (callbackResult) callbackResult(result);
    if (result.Success) RUVPluginHelper::SendEvent(InAppLog::Policy_Accept_End);
  });
}
