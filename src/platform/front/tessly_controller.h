// The game's one front to the maker's platform: start-up, sign-in, account, notices, push, web views and what
// the device is. Scenes wait for it by looking at its flags once a frame.
#pragma once

#include "core/saved.h"
#include "engine/component.h"
#include "platform/sdk/android_permission.h"
#include "platform/sdk/auth.h"
#include "platform/sdk/common.h"
#include "platform/sdk/message.h"

namespace Brevant {
struct Banner;
}

// Events that the platform sends by itself, and of which the game needs none. The one on which it acts is
// "OnExternalPurchase".
namespace TESSLY_NATIVE_EVENT_KEY {
inline constexpr std::string_view OnClosedMain = "OnClosedMain", OnPromotionEvent = "OnPromotionEvent",
                                  OnChangedProfileImage = "OnChangedProfileImage", OnWithdraw = "OnWithdraw",
                                  onMarketAccountStateChange = "onMarketAccountStateChange",
                                  OnDuplicateAccount = "OnDuplicateAccount",
                                  OnChangedEmailPassword = "OnChangedEmailPassword";
}

namespace StoredSettingKeys {
inline const DeviceSaved<bool> ORDER_ACCOUNT{"ORDER_ACCOUNT"};  // the next sign-in lets the player choose
inline const DeviceSaved<bool> SET_EULA{"SET_EULA"};            // the terms were accepted
}  // namespace StoredSettingKeys

// An interface for controllers of scenes that want to hear how a sign-in went.
class SignInScene {
 public:
  virtual void ResetState() = 0;
  virtual void ShowUrgentNotice() = 0;
  virtual void ShowRestrictFacebook() = 0;

 protected:
  ~SignInScene() = default;
};

class TesslyController : public engine::Component {
 public:
  using Action = std::function<void()>;
  using Answered = std::function<void(const Tessly::Result&)>;

  static TesslyController& instance();  // made on first use; outlasts scenes and the soft restart

  // --- true while the operation is under way; the first four also until it has begun
  bool globalServerConnecting = true, tesslyLoginConnecting = true, urgentNotice = true, alarmWaiting = true;
  bool profileWaiting = false;
  bool _IsTesslyProfileBtnClicked = false;  // the profile is asked for again at the next return to the game

  bool _isAllowedPermission = false;  // the start-up has no more permission to ask for
  bool isAllowedEULA = false;
  std::string _DeviceMCC = "0", DeviceCountryCode;
  std::string WebViewURL;  // as the version server tells it
  std::optional<Tessly::Message::PushToken> PushToken;

  // --- start-up; it has worked when the service addresses are set
  void InitTessly();
  void SetTesslyGlobalInfoSdkConfig(Tessly::Common::Server serverType, Tessly::Common::LogLevel logLevel);
  void SetTesslyAuthType();
  void ProcessPermission();
  static bool IsPermissionGranted(const std::string& permission);
  void GetRuntimePermission(const std::string& permission, bool enableChoiceStr);

  // --- signing in. Afterwards somebody is logged in, or util::GetLastError tells why not.
  void Login();
  void LoginAndroidAmazon();  // this and the next two are for other stores and devices
  void LoginIOS();
  void LoginFacebook();  // util::GetLastError doesn't tell of its failures
  static bool isLoggedIn();
  static bool hasAccessToken();
  static std::string getAccessToken();
  static std::string getRefreshToken();

  // --- the account
  // Leads back to the title, unless `success` takes the player on. Either action comes two frames late.
  void Logout(Action success = {}, Action error = {});
  static void RefreshLogout();
  void Withdraw();
  void OpenTesslyMain();  // the platform's profile screen
  static void RequestMergeAccount(const std::string& userkey, Answered result);
  static void SendGetUserInfoForFacebook(const std::string& userkey);
  void GetProfile();
  static void ChangeProfile(Answered updateProfileImage);
  void paused(bool isPause) override;
  static void GetSearchUsers(const std::string& nickName);
  static std::string GetProfileImage();  // an address, or empty
  static void ShowClickWrap(Answered callbackResult);

  // --- notices; Brevant::TesslyNotice keeps them. An index out of range stands for the first.
  void GetUrgentNotice();
  static void refreshUrgentNotice(const Action& done = {});  // holds nobody up
  engine::Pending GetNormalNotice(Action finishCb = {});
  engine::Pending GetImageNotice(Action finishCb = {});
  static int GetImageNoticeCount();
  static std::string GetImageNoticeURL(int index);
  static std::string GetImageNoticeSmallURL(int index);
  static std::string GetImageNoticeTargetURL(int index);
  static bool IsTopImageNotice(int index);
  static int32_t GetImageNoticeIdx(int index);  // -1 without any
  static void GetBanner(Action finishCb = {});
  static int GetBannerCount();
  static const Brevant::Banner* GetBannerItem(int index);
  static void GetEndingPopup();

  // --- push
  void PushAlarmOn();
  void PushAlarmOff();
  static void CheckPushAlarmUI(Action onCompleted);
  engine::Routine SetTesslyPushToken();

  // --- the platform's page for this player, or the one that an image notice leads to
  void ShowWebView() const;
  void ShowWebView(int noticeIndex) const;

  // --- language and device
  static void SetGameLanguage(int32_t lang);
  static std::string GetCurrentLanguage();
  void RequestCountryCodeByMcc();  // before the start-up, which copies the answer
  const std::string& GetMCC() const { return _DeviceMCC; }
  static std::string GetCountryCode();  // of the user; "0" without one
  static std::string GetDeviceId();
  static std::string GetDeviceModel();
  static void ShowToast(const std::string& message);

 private:
  struct SignInPath;
  Answered answerOf(SignInPath path);
  void signInFailed(const SignInPath& path, const Tessly::Result& result);
  void fail();
  void LoginByUI();
  void LoginAndroidDefault();
  void loginWithTokenOrAsGuest(SignInPath path);

  static constexpr const char* phoneState = "READ_PHONE_STATE";  // a permission
  void showPermissionView(const std::string& permission, bool enableChoiceStr);
  void permissionCallback(const Tessly::Result& result,
                          const Tessly::AndroidPermission::TesslyPermissionResult& answer);
  static void onHandleNativeEvent(const std::string& jsonData);
  static engine::Routine DelayCall(Action action);

  static void ProcessPushPushAlarm(Action onCompleted);
  static void RequestPushStatus(std::function<void(bool isFirst, int32_t state)> onCompleted);
  static void UpdateAdPushStatus(bool isToast, Tessly::Message::PUSH_STATUS state, Action onCompleted);
  std::string webViewAddress() const;

  bool isTesslyAuthType_ = false;
  bool waitsForPhonePermission_ = false;  // a sign-in cannot go on before it is answered
};
