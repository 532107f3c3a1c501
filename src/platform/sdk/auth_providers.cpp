/*
 * Describes the outside sign-in services in one table and builds the JSON objects that
 * SetAuthProviders sends to the native side. The factory functions store a service's two values in
 * the common fields AuthProviderClientID and AuthProviderID, and Json() writes them out under that
 * service's own key names. All lookups go through kindOf, so a new type needs a row in the table,
 * and a branch in Json() if it has values to send.
 */
#include "platform/sdk/auth_providers.h"

#include "platform/sdk/auth.h"

namespace Tessly::Auth {

namespace {

using Type = Settings::AuthProviderType;

struct Kind {
  Type type;
  int32_t authTypeId;
  // An empty idDesc also means that the type has no values of its own: GetAuthProvider then drops
  // both.
  const char *clientIdDesc = "", *idDesc = "";
};
constexpr Kind kinds[] = {
    {Type::GOOGLE, int32_t(AuthType::GOOGLE), "Google Client ID", "Google Server ID"},
    {Type::FACEBOOK, int32_t(AuthType::FACEBOOK), "FaceBook Client Token", "FaceBook App ID"},
    {Type::GAMECENTER, -1},  // Android has none
    {Type::APPLE, int32_t(AuthType::APPLE)},
    {Type::VTC, int32_t(AuthType::VTC), "Client ID", "Client Secret"}};

// A default AuthProvider has type 0, which no row holds, so its lookup throws. The reference stays
// valid, since the table lives as long as the program.
const Kind& kindOf(Type type) {
  const auto found = std::ranges::find(kinds, type, &Kind::type);
  if (found == std::end(kinds)) throw std::invalid_argument("Unexpected auth type: " + nameOf(type));
  return *found;
}

}  // namespace

int32_t AuthProvider::AuthTypeId() const { return kindOf(AuthProviderType).authTypeId; }
std::string AuthProvider::AuthTypeName() const { return nameOf(kindOf(AuthProviderType).type); }
std::string AuthProvider::AuthProviderClientIdDesc() const { return kindOf(AuthProviderType).clientIdDesc; }
std::string AuthProvider::AuthProviderIdDesc() const { return kindOf(AuthProviderType).idDesc; }

boost::json::object AuthProvider::Json() const {
  // The native side reads the first key in this spelling.
  boost::json::object json{{"auth_thpe_name", AuthTypeName()}, {"auth_type", AuthTypeId()}};
  if (AuthProviderType == Type::GOOGLE) {
    json["google_client_id"] = AuthProviderClientID;
    json["google_server_id"] = AuthProviderID;
  } else if (AuthProviderType == Type::FACEBOOK) {
    json["facebook_app_id"] = AuthProviderID;
    json["facebook_app_client_token"] = AuthProviderClientID;
  } else if (AuthProviderType == Type::VTC) {
    json["vtc_client_id"] = AuthProviderClientID;
    json["vtc_client_secret"] = AuthProviderID;
  }
  return json;
}

AuthProvider AuthProvider::GetAuthProvider() const {
  return AuthProviderIdDesc().empty() ? AuthProvider{Platform, AuthProviderType} : *this;
}

AuthProvider AuthProviderGoogle(std::string googleClientID, std::string googleServerID,
                                Settings::Platform platform) {
  return {platform, Type::GOOGLE, std::move(googleClientID), std::move(googleServerID)};
}

AuthProvider AuthProviderFacebook(std::string facebookAppID, std::string facebookAppClientToken,
                                  Settings::Platform platform) {
  // The parameters come ID first but the fields take the token first, hence the swap. Json()
  // relies on it.
  return {platform, Type::FACEBOOK, std::move(facebookAppClientToken), std::move(facebookAppID)};
}

AuthProvider AuthProviderGamecenter(Settings::Platform platform) { return {platform, Type::GAMECENTER}; }

AuthProvider AuthProviderApple(Settings::Platform platform) { return {platform, Type::APPLE}; }

AuthProvider AuthProviderVTC(std::string clientId, std::string clientSecret, Settings::Platform platform) {
  // The secret goes into AuthProviderID, from which Json() writes "vtc_client_secret".
  return {platform, Type::VTC, std::move(clientId), std::move(clientSecret)};
}

}  // namespace Tessly::Auth
