// Sign-in on a desktop. There are only guests: one for each first address, so that no server ever sees the
// token that is meant for another.
#include <boost/json/serialize.hpp>
#include <filesystem>

#include "core/deployment.h"
#include "core/mlog.h"
#include "core/program_state.h"
#include "core/trouble_log.h"
#include "engine/files.h"
#include "engine/zip.h"
#include "platform/desktop/back_end.h"
#include "platform/desktop/country.h"
#include "platform/desktop/sheets.h"
#include "platform/sdk/aes.h"
#include "platform/sdk/auth.h"
#include "text/text_of.h"

namespace desktop {

namespace {

namespace fs = std::filesystem;
using PrivateTessly::TesslyErrorCode::CLIENT_ERROR_BASE;
using PrivateTessly::TesslyErrorCode::CLIENT_ERROR_USER_CANCELED;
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

std::string fileFor(std::string_view address) {
  uint64_t hash = 0xcbf29ce484222325;  // FNV-1a: the name must stay the same from build to build
  for (const unsigned char letter : address) hash = (hash ^ letter) * 0x100000001b3;
  return folder() + "/" + std::to_string(hash) + ".json";
}

std::string copyOf(const std::string& file) { return file + ".copy"; }

// A check sum: nothing else would show that a letter of a token has changed.
std::string checkOf(const Guest& guest, std::string_view address) {
  const std::string userKey = std::to_string(guest.userKey), joined = std::to_string(guest.joinDate);
  return std::to_string(engine::crc32Of(std::string(address) + ' ' + userKey + ' ' + guest.accessToken + ' ' +
                                        guest.refreshToken + ' ' + joined));
}

std::optional<Guest> readGuest(const std::string& path, std::string_view address) {
  const auto file = engine::files::read(path);
  if (!file) return std::nullopt;
  const Json kept = Json::parse(std::string(file->begin(), file->end()));
  if (kept["address"].text() != address || kept["access_token"].text().empty()) return std::nullopt;
  const Guest guest{kept["userkey"].toInt(), kept["access_token"].text(), kept["refresh_token"].text(),
                    kept["join_date"].toLong()};
  const bool isWhole = !kept["check"].exists() || kept["check"].text() == checkOf(guest, address);
  return isWhole ? std::optional(guest) : std::nullopt;
}

// Older versions reached an address without a scheme by http, and kept its guest under that. The guest is
// still found now that it means https.
std::vector<std::string> ownAddresses() {
  const std::string& address = deployment().game_cdn;
  constexpr std::string_view ciphered = "https://";
  if (!address.starts_with(ciphered)) return {address};
  return {address, "http://" + address.substr(ciphered.size())};
}

std::optional<Guest> keptGuest() {
  for (const std::string& address : ownAddresses())
    for (const std::string& file : {fileFor(address), copyOf(fileFor(address))})
      if (const auto guest = readGuest(file, address)) return guest;
  return std::nullopt;
}

bool isThere(const std::string& file) {
  std::error_code none;
  return fs::exists(file, none);
}

// The tokens are all that a guest has to show, so their folder is closed to the machine's other users.
bool keep(const Guest& guest) {
  const std::string& address = deployment().game_cdn;
  const std::string file = fileFor(address);
  const std::string text = Tessly::writePlainJson({{"address", address},
                                                   {"userkey", guest.userKey},
                                                   {"access_token", guest.accessToken},
                                                   {"refresh_token", guest.refreshToken},
                                                   {"join_date", guest.joinDate},
                                                   {"check", checkOf(guest, address)}});
  const std::vector<uint8_t> bytes(text.begin(), text.end());
  if (engine::files::read(file) == bytes && engine::files::read(copyOf(file)) == bytes) return true;
  std::error_code error;
  fs::create_directories(folder(), error);
  fs::permissions(folder(), fs::perms::owner_all, error);
  std::string problem = folder() + ": " + error.message();
  const bool isKept = !error && engine::files::write(file, bytes, &problem) &&
                      engine::files::write(copyOf(file), bytes, &problem);
  if (!isKept) logTrouble("The account cannot be saved: " + problem);
  return isKept;
}

Guest newGuest() {
  using namespace std::chrono;
  constexpr size_t tokenBytes = 24;
  const auto userKey = static_cast<int32_t>(std::stoul(aes::randomHex(4), nullptr, 16) % INT32_MAX + 1);
  return {userKey, aes::randomHex(tokenBytes), aes::randomHex(tokenBytes),
          duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count()};
}

Reply beginAnew() {
  const Guest guest = newGuest();
  // An account that is gone with the next start would lose all that is played on it.
  if (!keep(guest)) return failure(CLIENT_ERROR_BASE, "The account cannot be saved");
  signedIn = guest;
  return success();
}

// Renames the file, and tells whether it could. Its owner may still want the token, so nothing that was set aside before
// is written over.
bool setAside(const std::string& file, const std::string& why) {
  if (!isThere(file)) return true;
  std::string aside = file + why;
  for (int number = 2; isThere(aside); ++number) aside = file + why + std::to_string(number);
  std::error_code problem;
  fs::rename(file, aside, problem);
  logTrouble(problem ? "The guest's account cannot be set aside: " + problem.message()
                     : "The guest's account was set aside: " + aside);
  return !problem;
}

// Without the account the player's level and money are lost, so nobody gets a new one unasked.
engine::Routine askWhetherToBeginAnew(Call call, std::string file) {
  logTrouble("The guest's account cannot be read: " + file);
  Sheet sheet{text::of("account_damaged_title"),
              text::of("account_damaged", engine::files::shownPath(folder())), text::of("account_begin_anew"),
              text::of("b1018")};
  if (!co_await isAccepted(std::move(sheet)))
    co_return answer(call, failure(CLIENT_ERROR_USER_CANCELED, "The account is damaged"));
  for (const std::string& damaged : {file, copyOf(file)})
    if (!setAside(damaged, ".damaged"))
      co_return answer(call, failure(CLIENT_ERROR_BASE, "The damaged account cannot be set aside"));
  answer(call, beginAnew());
}

Reply signInAsGuest(const Call& call) {
  if (const auto guest = keptGuest()) {
    keep(*guest);  // both files again, should one be damaged
    signedIn = guest;
    return success();
  }
  for (const std::string& address : ownAddresses())
    if (const std::string file = fileFor(address); isThere(file) || isThere(copyOf(file))) {
      engine::startFree(askWhetherToBeginAnew(call, file), "damaged account");
      return nothing;
    }
  return beginAnew();
}

Reply signIn(const Call& call) {
  const auto type = static_cast<AuthType>(call.integer(0));
  if (type == AuthType::GUEST || (type == AuthType::AUTO_LOGIN && keptGuest())) return signInAsGuest(call);
  // A phone without an account gives the same answer. The quick start then asks for a guest.
  if (type == AuthType::AUTO_LOGIN || type == AuthType::GOOGLE)
    return failure(CLIENT_ERROR_BASE, "No account on this device");
  return notSupported();
}

Reply dropGuest(const Call&) {
  for (const std::string& address : ownAddresses())
    for (const std::string& file : {fileFor(address), copyOf(fileFor(address))})
      if (!setAside(file, ".left")) return failure(CLIENT_ERROR_BASE, "The account cannot be set aside");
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

// There is nothing to change or to link here, so the account's screen tells where the account is.
engine::Routine tellOfAccount(Call call) {
  const bool isGuest = deployed("access_token").empty();
  co_await isAccepted({text::of("platform_account"),
                       isGuest ? text::of("platform_account_guest", engine::files::shownPath(folder()))
                               : text::of("platform_account_elsewhere")});
  answer(call, success({{"profile_ui_state", Tessly::nameOf(Tessly::Auth::ProfileUIState::CLOSED)}}));
}

Reply showAccount(const Call& call) {
  engine::startFree(tellOfAccount(call), "account");
  return nothing;
}

Reply changePhoto(const Call&) {
  toast(text::of("platform_no_photo"));
  return notSupported();
}

Handler token(const char* key, std::string Guest::* own) {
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
                       {"country_code", countryCode()},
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
    {"AuthPlugin.ShowProfileByUI", showAccount},
    {"AuthPlugin.UpdateProfileImage", changePhoto},
    {"AuthPlugin.CheckExistGuest",
     [](const Call&) { return success({{"game_exists", keptGuest() ? 1 : 0}}); }},
    {"UserPlugin.GetTesslyLocalUser", localUser},
    {"UserPlugin.RequestProfile",
     [](const Call&) { return signedIn ? success() : failure(CLIENT_ERROR_BASE, "Not signed in"); }},
};

}  // namespace

}  // namespace desktop
