// Sign-in on a desktop. There are only guests: one for each first address, so that no server ever sees the
// token that is meant for another.
#include <boost/json/serialize.hpp>
#include <filesystem>

#include "core/deployment.h"
#include "core/program_state.h"
#include "engine/files.h"
#include "engine/log.h"
#include "platform/desktop/back_end.h"
#include "platform/sdk/aes.h"
#include "platform/sdk/auth.h"

namespace desktop {

namespace {

namespace fs = std::filesystem;
using PrivateTessly::TesslyErrorCode::CLIENT_ERROR_BASE;
using Tessly::Json;
using Tessly::Auth::AuthType;

struct Guest {
  int32_t userKey;
  std::string accessToken, refreshToken;
  int64_t joinDate;  // milliseconds since 1970
};

std::optional<Guest> signedIn;
const ProgramState forgotten{[] { signedIn.reset(); }};

std::string folder() { return engine::files::persistentData() + "/accounts"; }

std::string guestFile() {
  uint64_t hash = 0xcbf29ce484222325;  // FNV-1a: the name must stay the same from build to build
  for (const unsigned char letter : deployment().game_cdn) hash = (hash ^ letter) * 0x100000001b3;
  return folder() + "/" + std::to_string(hash) + ".json";
}

std::optional<Guest> keptGuest() {
  const auto file = engine::files::read(guestFile());
  if (!file) return std::nullopt;
  const Json kept = Json::parse(std::string(file->begin(), file->end()));
  if (kept["address"].text() != deployment().game_cdn || kept["access_token"].text().empty())
    return std::nullopt;
  return Guest{kept["userkey"].toInt(), kept["access_token"].text(), kept["refresh_token"].text(),
               kept["join_date"].toLong()};
}

// The tokens are all that a guest has to show, so their folder is closed to the machine's other users.
bool keep(const Guest& guest) {
  std::error_code error;
  fs::create_directories(folder(), error);
  fs::permissions(folder(), fs::perms::owner_all, error);
  const std::string text = Tessly::writePlainJson({{"address", deployment().game_cdn},
                                                   {"userkey", guest.userKey},
                                                   {"access_token", guest.accessToken},
                                                   {"refresh_token", guest.refreshToken},
                                                   {"join_date", guest.joinDate}});
  return !error && engine::files::write(guestFile(), std::vector<uint8_t>(text.begin(), text.end()));
}

Guest newGuest() {
  using namespace std::chrono;
  constexpr size_t tokenBytes = 24;
  const auto userKey = static_cast<int32_t>(std::stoul(aes::randomHex(4), nullptr, 16) % INT32_MAX + 1);
  return {userKey, aes::randomHex(tokenBytes), aes::randomHex(tokenBytes),
          duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count()};
}

Reply signInAsGuest(const Call&) {
  std::optional<Guest> guest = keptGuest();
  if (!guest) {
    std::error_code missing;
    fs::rename(guestFile(), guestFile() + ".damaged", missing);  // its owner may still want the token
    if (!missing) engine::logError("the guest's account cannot be read and was set aside: " + guestFile());
    guest = newGuest();
    // An account that is gone with the next start would lose all that is played on it.
    if (!keep(*guest)) return failure(CLIENT_ERROR_BASE, "The account cannot be saved");
  }
  signedIn = guest;
  return success();
}

Reply signIn(const Call& call) {
  const auto type = static_cast<AuthType>(call.integer(0));
  if (type == AuthType::GUEST || (type == AuthType::AUTO_LOGIN && keptGuest())) return signInAsGuest(call);
  // As a phone without an account answers; the quick start then asks for a guest.
  if (type == AuthType::AUTO_LOGIN || type == AuthType::GOOGLE)
    return failure(CLIENT_ERROR_BASE, "No account on this device");
  return notSupported();
}

Reply dropGuest(const Call&) {
  std::error_code error;
  fs::remove(guestFile(), error);
  if (error) return failure(CLIENT_ERROR_BASE, error.message());
  signedIn.reset();
  return success();
}

// A deployment whose login service checks tokens brings its own sign-in. That is meant for the file's first
// address, not for one that --server puts in its place.
std::string deployed(const char* key, std::string_view otherwise = {}) {
  const Deployment& own = deployment();
  return own.text("game_cdn") == own.game_cdn ? own.text(key, otherwise) : std::string(otherwise);
}

// Only the platform itself could close an account that was made there.
Reply withdraw(const Call& call) {
  return deployed("access_token").empty() ? dropGuest(call) : notSupported();
}

Handler token(const char* key, std::string Guest::*own) {
  return [=](const Call&) {
    const auto guest = signedIn ? signedIn : keptGuest();
    return returns(guest ? deployed(key, (*guest).*own) : "");
  };
}

Reply localUser(const Call&) {
  if (!signedIn) return {};
  boost::json::object user;
  const auto deployedKey = data::toInt(deployed("userkey"));
  user["user_info"] = {{"userkey", deployedKey != 0 ? deployedKey : signedIn->userKey},
                       {"country_code", deployment().text("country", "US")},
                       {"join_type", static_cast<int32_t>(AuthType::GUEST)},
                       {"join_date", signedIn->joinDate},
                       {"quit_date", 0},
                       {"blocked_date", 0}};
  return returns(boost::json::serialize(user));
}

Reply isSignedIn(const Call&) { return returns(signedIn.has_value()); }
Reply hasGuest(const Call&) { return returns(keptGuest().has_value()); }

const Method methods[] = {
    {"AuthPlugin.LoginWithType", signIn},
    {"AuthPlugin.LoginByUI", signInAsGuest},
    {"AuthPlugin.Logout", dropGuest},
    {"AuthPlugin.Withdraw", withdraw},
    {"AuthPlugin.ResetGuest", dropGuest},
    {"AuthPlugin.IsLoggedIn", isSignedIn},
    {"AuthPlugin.IsGuestUser", isSignedIn},
    {"AuthPlugin.IsAlreadyLogin", hasGuest},
    {"AuthPlugin.HasAccessToken", hasGuest},
    {"AuthPlugin.GetAccessToken", token("access_token", &Guest::accessToken)},
    {"AuthPlugin.GetRefreshToken", token("refresh_token", &Guest::refreshToken)},
    {"AuthPlugin.GetCurrentAuthType",
     [](const Call&) { return returns(signedIn ? static_cast<int32_t>(AuthType::GUEST) : -1); }},
    {"AuthPlugin.CheckExistGuest",
     [](const Call&) {
       return success({{"game_exists", keptGuest() ? 1 : 0}});
     }},
    {"UserPlugin.GetTesslyLocalUser", localUser},
    {"UserPlugin.RequestProfile",
     [](const Call&) { return signedIn ? success() : failure(CLIENT_ERROR_BASE, "Not signed in"); }},
};

}  // namespace

}  // namespace desktop
