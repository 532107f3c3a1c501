// Sign-in and the account on the maker's platform.
#pragma once

#include "platform/sdk/auth_providers.h"
#include "platform/sdk/result.h"

namespace Tessly::Auth {

// clang-format off
TESSLY_ENUM(AuthType, AUTO_LOGIN, GUEST, EMAIL = 3, FACEBOOK, GOOGLE, JOIN = 10, GAMECENTER = 26, APPLE = 31,
            VTC = 38)
TESSLY_ENUM(LoginUIType, AUTO_LOGIN, LOGIN_UI, SWITCH_ACCOUNT_UI)
TESSLY_ENUM(EmailOperationType, EMAIL_FIND_PASSWD = 11, EMAIL_DUPLICATE, EMAIL_CHANGE_PASSWORD,
            EMAIL_CHECK_PASSWORD)
TESSLY_ENUM(SessionState, ACCESS, ACCESS_FAILED, OPEN, TOKEN_REISSUED, CLOSED, WITHDRAW, JOIN)
TESSLY_ENUM(ProfileUIState, WITHDRAW, DUPLICATE_ACCOUNT, CLOSED)
TESSLY_ENUM(PccType, TESSLY_MODE, GAME_MODE)
// clang-format on

// Under which sign-in types an account exists.
struct ExistUser {
  explicit ExistUser(const Json& data);
  bool IsExistUser(AuthType authType) const;
  // Despite its name this does not ask for all types. One listed type is enough: with only EMAIL
  // in the list it is true, although IsExistUser(GOOGLE) is false.
  bool IsExistUserAll() const { return !mExistUserAuthType.empty(); }
  std::string ToString() const;

  // Keeps the order of the answer and any duplicates; it is empty when no service was listed.
  std::vector<AuthType> mExistUserAuthType;
};

// A user that was found through the player's Play Games account.
struct PGSUserInfo {
  explicit PGSUserInfo(const Json& data);
  std::string ToString() const;

  std::string UserKey;
  // The number as it came, not turned into an AuthType.
  int32_t CollectedLoginType;
  std::string PGSDisplayName;
  // A date already converted to a number, unlike PCCInfo::RegData.
  int64_t PGSInfoCollectDate;
};

// Personal certification.
struct PCCInfo {
  explicit PCCInfo(const Json& data);
  std::string ToString() const;

  // RegData is the text of "reg_date" as it came, without being parsed as a date.
  std::string ID, Name, RegData;
};

using Text = const std::string&;

// This getter and the ones below ask the native side on each call. A value that was stored earlier
// can be out of date once a login, logout or withdrawal has finished.
bool HasAccessToken();
bool IsLoggedIn();
bool IsAlreadyLogin();
std::string GetAccessToken();
std::string GetRefreshToken();
bool IsGuestUser();
std::optional<AuthType> GetCurrentAuthType();
// A fixed answer, for which the native side is not asked.
inline bool IsAutoLoginEnabled() { return true; }

void SetIgnoreEULA(bool ignoreEULA);
// Throws std::invalid_argument if a provider has an unknown type; nothing has been sent by then,
// not even the providers before it.
void SetAuthProviders(const std::optional<std::vector<AuthProvider>>& authProviders);
// userFieldsJson is passed on as given, so the caller has to supply well-formed JSON.
void SetCustomerServiceInfo(Text gameNickName, Text gameServerName, Text userFieldsJson);
void SetLoginInstance(Text instanceId);  // only written to the log

// From here on the outcome comes through the callback and the functions return nothing, so
// whatever depends on the result belongs in the callback.
void Login(AuthType authType, Callback<> callback);
void Login(AuthType authType, Text snsAccessToken, Callback<> callback);
void LoginWithEmail(Text email, Text password, Callback<> callback);
void LoginWithJoin(Text email, Text password, Callback<> callback);
void LoginWithKakao(Text kakaoAccessToken, Text kakaoPlayerId, Callback<> callback);
void LoginByUI(LoginUIType loginUIType, Callback<> callback);
void LoginByPGS(Text userKey, Callback<> callback);
void IDPLogin(AuthType authType, Callback<> callback);
void Logout(Callback<> callback);
void Withdraw(Callback<> callback);
void ResetGuest(Callback<> callback);

void LinkServiceWithAuthType(AuthType authType, Callback<> callback);
void LinkServiceWithAuthType(AuthType authType, Text snsAccessToken, Callback<> callback);
void LinkServiceWithEmail(Text email, Text password, Callback<> callback);
void LinkServiceWithGuestByUI(Callback<> callback);
void RequestMergeAccount(Text userkey, Callback<> callback);
// Text is a reference in callbacks too: one that needs the string after it has returned must copy
// it.
void RequestVerifyAccount(AuthType authType, Callback<Text> callback);
// One entry for the four values of EmailOperationType, 11 to 14, with the same two texts sent
// whichever is chosen.
void ManagementEmailAccount(EmailOperationType operationType, Text email, Text password, Callback<> callback);
void CheckExistGuest(Callback<bool> callback);
void CheckExistUserWithTDID(Callback<const std::optional<ExistUser>&> callback);
void RequestUserKeyByPGS(Callback<const std::vector<PGSUserInfo>&> callback);
void RequestLoginStateByPGS(Callback<bool> callback);
void UpdateProfileImage(Callback<> callback);
void GetIDPImageURL(AuthType authType, Callback<Text> callback);

// A failure also arrives as CLOSED, so check the result before taking the state for something the
// player did.
void ShowProfileByUI(Callback<ProfileUIState, Text> callback);
void ShowCustomerServiceByUI(Text gameNickName, Text gameServerName, Text userFieldsJson,
                             Callback<> callback);
void ShowKRAgreeAdPushUI(Callback<> callback);
void ShowFacebookRestrictionUI(Callback<> callback);

void ShowChineseRealNameAuthByUI(Callback<> callback);
// A failed request passes false as well. Only together with a successful result does false mean
// that no such name exists; the same holds for CheckDuplicateExistChineseIDNumber.
void CheckExistChineseRealName(Callback<bool, Text> callback);
void AddChineseRealName(Text realName, Text idNumber, Callback<Text> callback);
void CheckDuplicateExistChineseIDNumber(Text idNumber, Callback<bool, Text> callback);

// Other platforms' members: here they do nothing, or fail at once as not supported.
inline void SetPccEnabled(bool enabled) {}
inline void SetPccType(PccType type) {}
void ShowPccUI(Callback<> callback);
void LoginWithSteam(Callback<> callback);
void LoginByOTPW(Callback<> callback);
void RequestExistRealName(Text countryCode, Callback<bool, Text> callback);
void RequestOPTWInfo(Callback<Text> callback);
void RequestPccUrl(bool isGameLocalMode, Text redirectUrl, Callback<Text> callback);
void RequestPccInfoByGameLocalMode(Callback<const std::optional<PCCInfo>&> callback);

}  // namespace Tessly::Auth
