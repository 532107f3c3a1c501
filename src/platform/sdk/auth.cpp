/*
 * Turns the game's account requests into calls by name on the native AuthPlugin and its answers
 * into typed callback arguments. Plain getters return the plugin's value directly, while longer
 * operations go through plugin.ask with a delegate built around the caller's callback, by plain
 * when only the result matters and by one of the reading helpers when data comes with it. Requests
 * that belong to other platforms skip the plugin and give the callback a not-supported result. No
 * login state is kept here, so what the getters say is what the plugin says at that moment.
 */
#include "platform/sdk/auth.h"

#include "net/web/web_network_mgr.h"
#include "platform/sdk/plugin.h"

namespace Tessly::Auth {

using namespace PrivateTessly;

namespace {

constexpr Plugin plugin{"AuthPlugin"};

// Builds the delegate for answers that carry a yes or no and one text. Success passes whether
// "exists" equals 1, together with the text under key; failure passes false and otherwise. An
// empty callback is allowed and drops the answer. The captured otherwise is a copy, so the answer
// may come after the caller's string is gone, but key is captured as a bare pointer and must
// outlive the request, which the string literals passed below do.
TesslyDelegate readingExistence(Callback<bool, Text> callback, const char* key, std::string otherwise = {}) {
  return [=](const BaseResult& answer) {
    if (!callback) return;
    if (!answer.IsSuccess()) return callback(answer.TesslyResult, false, otherwise);
    callback(answer.TesslyResult, answer.Data["exists"].toInt() == 1, answer.Data[key].text());
  };
}

}  // namespace

ExistUser::ExistUser(const Json& data) {
  TLog::Verbose("arrayData : " + data["services"].write());
  // The numbers are cast without a check against the named types: [5, 3] gives GOOGLE and EMAIL,
  // and a number that AuthType does not name is kept too and counts in IsExistUserAll.
  for (const Json& type : data["services"].elements()) mExistUserAuthType.push_back(AuthType{type.toInt()});
}

bool ExistUser::IsExistUser(AuthType authType) const {
  return std::ranges::count(mExistUserAuthType, authType) > 0;
}

// Lists the types found in the order of the answer, then a yes-or-no line for four fixed types. A
// type outside those four, such as GUEST or VTC, shows only in the first part and through the last
// line.
std::string ExistUser::ToString() const {
  std::string text = "\nExistUserAuthType Info \n";
  for (AuthType type : mExistUserAuthType) text += nameOf(type) + "\n";
  FieldLines answers;
  for (AuthType type : {AuthType::GOOGLE, AuthType::FACEBOOK, AuthType::EMAIL, AuthType::APPLE})
    answers(nameOf(type), IsExistUser(type));
  return text + std::string(answers("IsExistUserAll", IsExistUserAll()));
}

PGSUserInfo::PGSUserInfo(const Json& data)
    : UserKey(data["userkey"].text()),
      CollectedLoginType(data["collected_login_type"].toInt()),
      PGSDisplayName(data["pgs_display_name"].text()),
      PGSInfoCollectDate(data["pgs_info_collect_date"].date()) {}

std::string PGSUserInfo::ToString() const {
  return "[ UserKey = " + UserKey + ", CollectedLoginType = " + std::to_string(CollectedLoginType) +
         ", PGSDisplayName = " + PGSDisplayName +
         ", PGSInfoCollectDate = " + std::to_string(PGSInfoCollectDate) + " ]";
}

PCCInfo::PCCInfo(const Json& data)
    : ID(data["pcc_id"].text()), Name(data["user_name"].text()), RegData(data["reg_date"].text()) {}

std::string PCCInfo::ToString() const {
  return "[ ID = " + ID + ", Name = " + Name + ", RegData = " + RegData + " ]";
}

bool HasAccessToken() { return plugin.flag("HasAccessToken"); }
bool IsLoggedIn() { return plugin.flag("IsLoggedIn"); }
bool IsAlreadyLogin() { return plugin.flag("IsAlreadyLogin"); }
std::string GetAccessToken() { return plugin.text("GetAccessToken"); }
std::string GetRefreshToken() { return plugin.text("GetRefreshToken"); }
bool IsGuestUser() { return plugin.flag("IsGuestUser"); }

// Only an int32_t other than -1 counts as a type: 5 gives GOOGLE, while -1 or a value of another
// kind gives std::nullopt. AUTO_LOGIN is 0 and so is a real answer, not a missing one.
std::optional<AuthType> GetCurrentAuthType() {
  // The value needs a name of its own, because std::get_if returns a pointer into it that is read
  // on the following lines.
  const bridge::Value value = plugin.call("GetCurrentAuthType");
  const auto* type = std::get_if<int32_t>(&value);
  return type && *type != -1 ? std::optional(AuthType{*type}) : std::nullopt;
}

void SetIgnoreEULA(bool ignoreEULA) { plugin.call("SetIgnoreEULA", ignoreEULA); }

void SetAuthProviders(const std::optional<std::vector<AuthProvider>>& authProviders) {
  boost::json::array all;
  if (authProviders)
    for (const AuthProvider& provider : *authProviders) all.push_back(provider.Json());
  // No list at all is sent as an empty text, but an empty list as an empty JSON array, so the
  // native side can tell the two apart.
  plugin.call("SetAuthProviders", authProviders ? writeJson(all) : "");
}

void SetCustomerServiceInfo(Text gameNickName, Text gameServerName, Text userFieldsJson) {
  plugin.call("SetCustomerServiceInfo", gameNickName, gameServerName, userFieldsJson);
}

void SetLoginInstance(Text instanceId) { TLog::Verbose("Instance : " + instanceId); }

// Both overloads ask for the same native method; the second differs only in the token that follows
// the type. LinkServiceWithAuthType is built in the same way.
void Login(AuthType authType, Callback<> callback) { plugin.ask("LoginWithType", plain(callback), authType); }

void Login(AuthType authType, Text snsAccessToken, Callback<> callback) {
  plugin.ask("LoginWithType", plain(callback), authType, snsAccessToken);
}

void LoginWithEmail(Text email, Text password, Callback<> callback) {
  plugin.ask("LoginWithEmail", plain(callback), email, password);
}

void LoginWithJoin(Text email, Text password, Callback<> callback) {
  plugin.ask("LoginWithJoin", plain(callback), email, password);
}

void LoginWithKakao(Text kakaoAccessToken, Text kakaoPlayerId, Callback<> callback) {
  plugin.ask("LoginWithKakao", plain(callback), kakaoAccessToken, kakaoPlayerId);
}

void LoginByUI(LoginUIType loginUIType, Callback<> callback) {
  plugin.ask("LoginByUI", plain(callback), loginUIType);
}

void LoginByPGS(Text userKey, Callback<> callback) { plugin.ask("LoginByPGS", plain(callback), userKey); }
void IDPLogin(AuthType authType, Callback<> callback) { plugin.ask("IDPLogin", plain(callback), authType); }
void Logout(Callback<> callback) { plugin.ask("Logout", plain(callback)); }
void Withdraw(Callback<> callback) { plugin.ask("Withdraw", plain(callback)); }
void ResetGuest(Callback<> callback) { plugin.ask("ResetGuest", plain(callback)); }

void LinkServiceWithAuthType(AuthType authType, Callback<> callback) {
  plugin.ask("LinkServiceWithAuthType", plain(callback), authType);
}

void LinkServiceWithAuthType(AuthType authType, Text snsAccessToken, Callback<> callback) {
  plugin.ask("LinkServiceWithAuthType", plain(callback), authType, snsAccessToken);
}

void LinkServiceWithEmail(Text email, Text password, Callback<> callback) {
  plugin.ask("LinkServiceWithEmail", plain(callback), email, password);
}

void LinkServiceWithGuestByUI(Callback<> callback) {
  plugin.ask("LinkServiceWithGuestByUI", plain(callback));
}

void RequestMergeAccount(Text userkey, Callback<> callback) {
  plugin.ask("RequestMergeAccount", plain(callback), userkey);
}

void RequestVerifyAccount(AuthType authType, Callback<Text> callback) {
  // The reader is Json::write itself, so the caller gets the whole answer as JSON text and has to
  // pick out the fields on its own.
  plugin.ask("RequestVerifyAccount", reading(callback, std::mem_fn(&Json::write)), authType);
}

void ManagementEmailAccount(EmailOperationType operationType, Text email, Text password,
                            Callback<> callback) {
  // Here the arguments travel as one JSON text with named fields, not one by one as in the other
  // calls. The names are therefore part of the agreement with the native side, and renaming one
  // here alone would break it.
  TesslyMethodArguments arguments;
  arguments.AddPrimitive("operationType", operationType);
  arguments.AddString("email", email);
  arguments.AddString("password", password);
  plugin.ask("ManagementEmailAccount", plain(callback), arguments.ToJsonString());
}

// Any nonzero "game_exists" means yes, whereas readingExistence accepts only 1.
void CheckExistGuest(Callback<bool> callback) {
  plugin.ask("CheckExistGuest",
             reading(callback, [](const Json& data) { return data["game_exists"].toInt() != 0; }));
}

void CheckExistUserWithTDID(Callback<const std::optional<ExistUser>&> callback) {
  plugin.ask("CheckExistUserWithTDID", readingRecord(callback));
}

void RequestUserKeyByPGS(Callback<const std::vector<PGSUserInfo>&> callback) {
  plugin.ask("RequestUserKeyByPGS", readingList(callback, "pgs_user_infos"));
}

void RequestLoginStateByPGS(Callback<bool> callback) {
  plugin.ask("RequestLoginStateByPGS",
             reading(callback, [](const Json& data) { return data["login_state"].toBool(); }));
}

void UpdateProfileImage(Callback<> callback) { plugin.ask("UpdateProfileImage", plain(callback)); }

void GetIDPImageURL(AuthType authType, Callback<Text> callback) {
  plugin.ask("GetIDPImageURL", readingText(callback, "image_url"), authType);
}

// The callback is tested last, so the answer is logged even when nobody waits for it. After a
// failure an empty Json takes the place of the data, so nothing in a failed answer can be taken
// for a profile state.
void ShowProfileByUI(Callback<ProfileUIState, Text> callback) {
  plugin.ask("ShowProfileByUI", [callback](const BaseResult& answer) {
    // The raw answer reaches the log only through web::masked, and asking isOn first spares that
    // work while the log is off.
    if (TLog::isOn()) TLog::Verbose("Sho Profile Callback - " + web::masked(answer.RawResult));
    const Json data = answer.IsSuccess() ? answer.Data : Json();
    // A state that cannot be read must not pass for 0, the withdrawal.
    const auto state = data["profile_ui_state"].constant<ProfileUIState>().value_or(ProfileUIState::CLOSED);
    if (callback) callback(answer.TesslyResult, state, data["profile_ui_data"].text());
  });
}

void ShowCustomerServiceByUI(Text gameNickName, Text gameServerName, Text userFieldsJson,
                             Callback<> callback) {
  plugin.ask("ShowCustomerServiceByUI", plain(callback), gameNickName, gameServerName, userFieldsJson);
}

void ShowKRAgreeAdPushUI(Callback<> callback) { plugin.ask("ShowKRAgreeAdPushUI", plain(callback)); }

void ShowFacebookRestrictionUI(Callback<> callback) {
  plugin.ask("ShowFacebookRestrictionUI", plain(callback));
}

void ShowChineseRealNameAuthByUI(Callback<> callback) {
  plugin.ask("ShowChineseRealNameAuthByUI", plain(callback));
}

void CheckExistChineseRealName(Callback<bool, Text> callback) {
  plugin.ask("CheckExistChineseRealName", readingExistence(callback, "value"));
}

void AddChineseRealName(Text realName, Text idNumber, Callback<Text> callback) {
  plugin.ask("AddChineseRealName", readingText(callback, "value", idNumber), realName, idNumber);
}

void CheckDuplicateExistChineseIDNumber(Text idNumber, Callback<bool, Text> callback) {
  // The number is passed twice: once as the question, and once as the text that the callback gets
  // back, with false, if the request fails.
  plugin.ask("CheckDuplicateExistChineseIDNumber", readingExistence(callback, "value", idNumber), idNumber);
}

// Runs the callback before returning, so the caller must already be in a state that can take the
// answer.
void ShowPccUI(Callback<> callback) {
  if (callback) callback(TesslyPrivateUtils::BuildNotSupportErrorMessage());
}

void LoginWithSteam(Callback<> callback) { notSupported(plain(callback)); }
void LoginByOTPW(Callback<> callback) { notSupported(plain(callback)); }

void RequestExistRealName(Text countryCode, Callback<bool, Text> callback) {
  // Going through readingExistence gives the failure the shape that this callback expects: false
  // and an empty text.
  notSupported(readingExistence(callback, "birthday"));
}

void RequestOPTWInfo(Callback<Text> callback) { notSupported(readingText(callback, "login_url")); }

void RequestPccUrl(bool isGameLocalMode, Text redirectUrl, Callback<Text> callback) {
  notSupported(readingText(callback, "pcc_url"));
}

void RequestPccInfoByGameLocalMode(Callback<const std::optional<PCCInfo>&> callback) {
  notSupported(readingRecord(callback));
}

}  // namespace Tessly::Auth
