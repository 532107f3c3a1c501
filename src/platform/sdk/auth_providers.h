// The outside services through which a player may sign in, as the native side is told of them.
#pragma once

#include "platform/sdk/json.h"

namespace Tessly::Settings {
TESSLY_ENUM(Platform, AOS = 1, IOS, WINDOW, WEB_GL)
TESSLY_ENUM(AuthProviderType, GOOGLE = 1, FACEBOOK, GAMECENTER, APPLE, VTC)
}  // namespace Tessly::Settings

namespace Tessly::Auth {

// Also the form in which the settings keep one. Its two values may be secrets: never log them.
struct AuthProvider {
  // These throw std::invalid_argument for a type that is none of the five.
  int32_t AuthTypeId() const;
  std::string AuthTypeName() const;
  std::string AuthProviderClientIdDesc() const;
  std::string AuthProviderIdDesc() const;
  boost::json::object Json() const;
  AuthProvider GetAuthProvider() const;  // without the values that its type has no use for

  Settings::Platform Platform{};
  Settings::AuthProviderType AuthProviderType{};
  std::string AuthProviderClientID = {}, AuthProviderID = {};
};

AuthProvider AuthProviderGoogle(std::string googleClientID, std::string googleServerID,
                                Settings::Platform platform = Settings::Platform::AOS);
AuthProvider AuthProviderFacebook(std::string facebookAppID, std::string facebookAppClientToken,
                                  Settings::Platform platform = Settings::Platform::AOS);
AuthProvider AuthProviderGamecenter(Settings::Platform platform = {});
AuthProvider AuthProviderApple(Settings::Platform platform = Settings::Platform::AOS);
AuthProvider AuthProviderVTC(std::string clientId, std::string clientSecret,
                             Settings::Platform platform = Settings::Platform::AOS);

}  // namespace Tessly::Auth
