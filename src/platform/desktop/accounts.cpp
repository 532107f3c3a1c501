// Sign-in on a desktop. There are only guests: one for each first address, so that no server ever sees the
// token that is meant for another.
#include <boost/json/serialize.hpp>
#include <filesystem>

#include "core/deployment.h"
#include "core/program_state.h"
#include "core/time_manager.h"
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
  std::string address;  // as it was written when the guest was made
  int32_t userKey;
  std::string accessToken, refreshToken;
  int64_t joinDate;  // milliseconds since 1970
};

std::optional<Guest> signedIn;
const ProgramState forgotten{[] { signedIn.reset(); }};

std::string folder() { return engine::files::persistentData() + "/accounts"; }
std::string folderOfCopies() { return folder() + "_copy"; }  // for who deletes the other one

std::string nameFor(std::string_view address) {
  uint64_t hash = 0xcbf29ce484222325;  // FNV-1a: the name must stay the same from build to build
  for (const unsigned char letter : address) hash = (hash ^ letter) * 0x100000001b3;
  return "/" + std::to_string(hash) + ".json";
}

// The files of an account, the one that counts first. Older versions put the copy beside it.
std::array<std::string, 3> filesOf(const std::string& name) {
  return {folder() + name, folder() + name + ".copy", folderOfCopies() + name};
}

// Older versions told servers apart by each letter that was typed. The oldest also reached an address without a
// scheme by http, where it means https now.
bool isOwnServer(const std::string& written) {
  constexpr std::string_view open = "http://";
  const std::string& own = deployment().game_cdn;
  return serverAddress(written) == own ||
         (written.starts_with(open) && serverAddress("https://" + written.substr(open.size())) == own);
}

// A check sum: nothing else would show that a letter of a token has changed.
std::string checkOf(const Guest& guest) {
  const std::string userKey = std::to_string(guest.userKey), joined = std::to_string(guest.joinDate);
  return std::to_string(engine::crc32Of(guest.address + ' ' + userKey + ' ' + guest.accessToken + ' ' +
                                        guest.refreshToken + ' ' + joined));
}

Json readAccount(const std::string& path) {
  const auto file = engine::files::read(path);
  return file ? Json::parse(std::string(file->begin(), file->end())) : Json();
}

std::optional<Guest> guestIn(const Json& kept) {
  const Guest guest{kept["address"].text(), kept["userkey"].toInt(), kept["access_token"].text(),
                    kept["refresh_token"].text(), kept["join_date"].toLong()};
  const bool isWhole = !kept["check"].exists() || kept["check"].text() == checkOf(guest);
  return isWhole && !guest.accessToken.empty() ? std::optional(guest) : std::nullopt;
}

struct Account {
  std::string name;
  std::optional<Guest> guest = {};  // none when its files are damaged
};

std::set<std::string> keptNames() {
  std::set<std::string> names;
  for (const std::string& place : {folder(), folderOfCopies()}) {
    std::error_code problem;
    fs::permissions(place, fs::perms::owner_all, problem);  // one that can't be read would seem empty
    for (fs::directory_iterator at(place, problem), end; !problem && at != end; at.increment(problem)) {
      const std::string file = at->path().filename(), number = file.substr(0, file.find('.'));
      if (file == number + ".json" || file == number + ".json.copy") names.insert("/" + number + ".json");
    }
  }
  return names;
}

// What is kept of the server that the player has chosen. That can be several accounts, as older versions made one
// for each way in which its address was typed.
std::vector<Account> ownAccounts() {
  std::vector<Account> own;
  for (const std::string& name : keptNames()) {
    Account account{name};
    bool isOwn = name == nameFor(deployment().game_cdn), isOthers = false;
    for (const std::string& file : filesOf(name)) {
      const Json kept = readAccount(file);
      const std::string address = kept["address"].text();
      if (isOwnServer(address)) {
        isOwn = true;
        if (!account.guest) account.guest = guestIn(kept);
      } else if (!address.empty()) {
        isOthers = true;
      }
    }
    if (isOwn || !isOthers) own.push_back(std::move(account));  // one that tells no server may be this one's
  }
  return own;
}

std::vector<Guest> ownGuests() {
  std::vector<Guest> guests;
  const auto isAmongThem = [&](const Guest& guest) {
    return std::ranges::count(guests, guest.accessToken, &Guest::accessToken) > 0;
  };
  for (const Account& account : ownAccounts())
    if (account.guest && !isAmongThem(*account.guest)) guests.push_back(*account.guest);
  // Who is signed in stays so, also when the files are moved meanwhile.
  if (signedIn && isOwnServer(signedIn->address) && (guests.empty() || isAmongThem(*signedIn)))
    return {*signedIn};
  std::ranges::sort(guests, {}, &Guest::joinDate);
  return guests;
}

// The tokens are all that a guest has to show, so their folders are closed to the machine's other users. Some disks
// can't do that. Returns what keeps the account from being saved, or nothing.
std::string keep(const Guest& guest) {
  const std::string text = Tessly::writePlainJson({{"address", guest.address},
                                                   {"userkey", guest.userKey},
                                                   {"access_token", guest.accessToken},
                                                   {"refresh_token", guest.refreshToken},
                                                   {"join_date", guest.joinDate},
                                                   {"check", checkOf(guest)}});
  const std::vector<uint8_t> bytes(text.begin(), text.end());
  std::string problem;
  for (const std::string& place : {folder(), folderOfCopies()}) {
    const std::string file = place + nameFor(guest.address);
    // A new guest's copy alone would be taken for the account that can't be read.
    if (!problem.empty() || engine::files::read(file) == bytes) continue;
    std::error_code error, ignored;
    fs::create_directories(place, error);
    fs::permissions(place, fs::perms::owner_all, ignored);
    if (!error) fs::directory_iterator(place, error);  // what it hides may be an account
    if (error)
      problem = place + ": " + error.message();
    else
      engine::files::write(file, bytes, &problem);
  }
  if (!problem.empty()) logTrouble("The account cannot be saved: " + problem);
  return problem;
}

Guest newGuest() {
  using namespace std::chrono;
  constexpr size_t tokenBytes = 24;
  const auto userKey = static_cast<int32_t>(std::stoul(aes::randomHex(4), nullptr, 16) % INT32_MAX + 1);
  return {deployment().game_cdn, userKey, aes::randomHex(tokenBytes), aes::randomHex(tokenBytes),
          duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count()};
}

engine::Routine tellTrouble(Call call, std::string problem) {
  co_await isAccepted({text::of("home_title"), text::of("home_broken", engine::files::shownPath(problem))});
  answer(call, failure(CLIENT_ERROR_USER_CANCELED, "The account cannot be saved"));
}

Reply beginAnew(const Call& call) {
  const Guest guest = newGuest();
  // An account that is gone with the next start would lose all that is played on it.
  if (std::string problem = keep(guest); !problem.empty()) {
    constexpr uint64_t little = 1 << 10;
    if (engine::files::homeRefuses(little))  // of which the title tells
      return failure(CLIENT_ERROR_BASE, "The account cannot be saved");
    engine::startFree(tellTrouble(call, std::move(problem)), "account that cannot be saved");
    return nothing;
  }
  signedIn = guest;
  return success();
}

Reply signInAs(const Guest& guest) {
  keep(guest);  // all files again, should one be damaged
  signedIn = guest;
  return success();
}

// Renames the file, and tells whether it could. Its owner may still want the token, so nothing that was set aside before
// is written over.
bool setAside(const std::string& file, const std::string& why) {
  const auto isThere = [](const std::string& path) {
    std::error_code none;
    return fs::exists(path, none);
  };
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
engine::Routine askWhetherToBeginAnew(Call call) {
  logTrouble("The guest's account cannot be read: " + folder());
  Sheet sheet{text::of("account_damaged_title"),
              text::of("account_damaged", engine::files::shownPath(folder())), text::of("account_begin_anew"),
              text::of("b1018")};
  if (!co_await isAccepted(std::move(sheet)))
    co_return answer(call, failure(CLIENT_ERROR_USER_CANCELED, "The account is damaged"));
  for (const Account& account : ownAccounts())
    for (const std::string& file : filesOf(account.name))
      if (!account.guest && !setAside(file, ".damaged"))
        co_return answer(call, failure(CLIENT_ERROR_BASE, "The damaged account cannot be set aside"));
  if (const Reply reply = beginAnew(call); reply.answer) answer(call, reply);
}

// Asked at each start, so that nobody loses the other one. Who logs out of one is asked no more.
engine::Routine askWhichGuest(Call call, std::vector<Guest> guests) {
  for (size_t number = 1; const Guest& guest : guests) {
    const CalendarTime began = TimeManager::ToLocalTime(guest.joinDate / 1000);
    char date[32];
    std::snprintf(date, sizeof date, "%d-%02d-%02d", began.year, began.month, began.day);
    const bool isLast = number == guests.size();
    Sheet sheet{text::of("account_several_title", number++, guests.size()),
                text::of("account_several", guests.size(), date, guest.address), text::of("account_play_as"),
                text::of(isLast ? "b1018" : "account_next")};
    if (co_await isAccepted(std::move(sheet))) co_return answer(call, signInAs(guest));
  }
  answer(call, failure(CLIENT_ERROR_USER_CANCELED, "No account was chosen"));
}

Reply signInAsGuest(const Call& call) {
  const std::vector<Guest> guests = ownGuests();
  if (guests.size() == 1) return signInAs(guests[0]);
  if (guests.empty() && ownAccounts().empty()) return beginAnew(call);
  engine::startFree(guests.empty() ? askWhetherToBeginAnew(call) : askWhichGuest(call, guests), "guest");
  return nothing;
}

Reply signIn(const Call& call) {
  const auto type = static_cast<AuthType>(call.integer(0));
  if (type == AuthType::GUEST || (type == AuthType::AUTO_LOGIN && !ownGuests().empty()))
    return signInAsGuest(call);
  // A phone without an account gives the same answer. The quick start then asks for a guest.
  if (type == AuthType::AUTO_LOGIN || type == AuthType::GOOGLE)
    return failure(CLIENT_ERROR_BASE, "No account on this device");
  return notSupported();
}

Reply dropGuest(const Call&) {
  const std::vector<Guest> guests = ownGuests();
  const auto isDropped = [&](const Account& account) {
    return guests.size() == 1 && account.guest && account.guest->accessToken == guests[0].accessToken;
  };
  for (const Account& account : ownAccounts()) {
    if (!isDropped(account)) continue;
    for (const std::string& file : filesOf(account.name))
      if (!setAside(file, ".left")) return failure(CLIENT_ERROR_BASE, "The account cannot be set aside");
  }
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
    const std::vector<Guest> guests = signedIn ? std::vector{*signedIn} : ownGuests();
    return returns(guests.empty() ? "" : deployed(key, guests[0].*own));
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
Reply hasGuest(const Call&) { return returns(!ownGuests().empty()); }
// With several the player has yet to choose, and loses none by it.
Reply hasOneGuest(const Call&) { return returns(ownGuests().size() == 1); }

const Method methods[] = {
    {"AuthPlugin.LoginWithType", signIn},
    {"AuthPlugin.LoginByUI", signInAsGuest},
    {"AuthPlugin.Logout", dropGuest},
    {"AuthPlugin.Withdraw", withdraw},
    {"AuthPlugin.ResetGuest", dropGuest},
    {"AuthPlugin.IsLoggedIn", isSignedIn},
    {"AuthPlugin.IsGuestUser", isSignedIn},
    {"AuthPlugin.IsAlreadyLogin", hasGuest},
    {"AuthPlugin.HasAccessToken", hasOneGuest},
    {"AuthPlugin.GetAccessToken", token("access_token", &Guest::accessToken)},
    {"AuthPlugin.GetRefreshToken", token("refresh_token", &Guest::refreshToken)},
    {"AuthPlugin.GetCurrentAuthType",
     [](const Call&) { return returns(signedIn ? static_cast<int32_t>(AuthType::GUEST) : -1); }},
    {"AuthPlugin.ShowProfileByUI", showAccount},
    {"AuthPlugin.UpdateProfileImage", changePhoto},
    {"AuthPlugin.CheckExistGuest",
     [](const Call&) { return success({{"game_exists", ownGuests().empty() ? 0 : 1}}); }},
    {"UserPlugin.GetTesslyLocalUser", localUser},
    {"UserPlugin.RequestProfile",
     [](const Call&) { return signedIn ? success() : failure(CLIENT_ERROR_BASE, "Not signed in"); }},
};

}  // namespace

}  // namespace desktop
