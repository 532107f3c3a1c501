#include <unistd.h>

#include <filesystem>

#include "core/deployment.h"
#include "engine/files.h"
#include "platform/desktop/sheets.h"
#include "platform/desktop/test_desktop.h"
#include "platform/sdk/auth.h"
#include "platform/sdk/user.h"

namespace {

namespace fs = std::filesystem;
using namespace Tessly;
using Auth::AuthType;

// The home is another user's, and the test is that user. It stands in the home, because what is above may be
// closed to all but root.
class AnotherUser {
 public:
  AnotherUser() {
    ::chown(home_.c_str(), 4003, 4003);
    fs::current_path(home_);
    engine::files::setPersistentData(".");
    ::seteuid(4003);
  }
  AnotherUser(const AnotherUser&) = delete;
  ~AnotherUser() {
    ::seteuid(0);
    fs::current_path(before_);
    engine::files::setPersistentData(home_);
  }

 private:
  const std::string home_ = engine::files::persistentData();
  const fs::path before_ = fs::current_path();
};

struct DesktopAccounts : Desktop {
  Result signIn(AuthType type, const char* address = "http://first") {
    deployment().game_cdn = address;
    return answerTo([&](Callback<> callback) { Auth::Login(type, callback); });
  }
  // Only the platform's part: the game goes on as root, who can read its content.
  Result signInAsAnotherUser() {
    deployment().game_cdn = "http://first";
    return answerTo([](Callback<> callback) {
      const AnotherUser meanwhile;
      Auth::Login(AuthType::GUEST, callback);
    });
  }
  static std::string who() {
    return std::to_string(User::LocalUser().value().UserKey) + Auth::GetAccessToken();
  }
  static fs::path accounts() { return engine::files::persistentData() + "/accounts"; }
  static fs::path copies() { return engine::files::persistentData() + "/accounts_copy"; }
};

TEST_F(DesktopAccounts, KeepsAGuestForEachAddressUntilTheLogout) {
  EXPECT_EQ(signIn(AuthType::GOOGLE).ErrorCode, -500);
  EXPECT_EQ(signIn(AuthType::FACEBOOK).ErrorCode, -699);
  EXPECT_FALSE(Auth::HasAccessToken() || User::LocalUser() || Auth::GetCurrentAuthType());
  ASSERT_TRUE(signIn(AuthType::GUEST).Success);
  EXPECT_TRUE(Auth::IsLoggedIn() && Auth::IsGuestUser());
  EXPECT_EQ(fs::status(accounts()).permissions(), fs::perms::owner_all);
  const std::string first = who();

  restart();
  EXPECT_FALSE(Auth::IsLoggedIn());
  EXPECT_FALSE(signIn(AuthType::AUTO_LOGIN, "http://other").Success);
  EXPECT_EQ(Auth::GetAccessToken(), "");
  ASSERT_TRUE(signIn(AuthType::GUEST, "http://other").Success);
  EXPECT_NE(who(), first);
  ASSERT_TRUE(signIn(AuthType::AUTO_LOGIN).Success);
  EXPECT_EQ(who(), first);

  const fs::path saved = engine::files::persistentData() + "/saved";
  fs::copy(accounts(), saved);
  EXPECT_TRUE(answerTo(Auth::Logout).Success);
  EXPECT_FALSE(Auth::IsLoggedIn() || Auth::HasAccessToken());
  const auto isLeft = [](const auto& file) { return file.path().extension() == ".left"; };
  EXPECT_EQ(std::ranges::count_if(fs::directory_iterator(accounts()), isLeft), 1) << "it may be missed";
  signIn(AuthType::GUEST);
  EXPECT_NE(who(), first);
  restart();
  fs::copy(saved, accounts(), fs::copy_options::recursive | fs::copy_options::overwrite_existing);
  signIn(AuthType::AUTO_LOGIN);
  EXPECT_EQ(who(), first) << "a copy of the folder brings the guest back";
}

TEST_F(DesktopAccounts, MendsADamagedAccountAndReplacesNoneUnasked) {
  signIn(AuthType::GUEST);
  const std::string first = who();
  const fs::path file = *fs::directory_iterator(accounts()), copy = copies() / file.filename();
  const auto spoilToken = [](const fs::path& path) {
    const auto bytes = engine::files::read(path).value();
    std::string text(bytes.begin(), bytes.end());
    char& letter = text[text.find("access_token") + 20];
    letter = letter == '0' ? '1' : '0';
    engine::files::write(path, std::vector<uint8_t>(text.begin(), text.end()));
  };
  for (const fs::path& one : {file, copy}) {
    spoilToken(one);
    ASSERT_TRUE(signIn(AuthType::GUEST).Success);
    EXPECT_EQ(who(), first);
  }
  spoilToken(file);
  fs::resize_file(copy, 20);
  restart();
  deployment().game_cdn = "http://first";
  std::optional<Result> heard;
  const auto ask = [&] {
    heard = {};
    Auth::Login(AuthType::GUEST, [&](const Result& result) { heard = result; });
  };
  ask();
  waitFor("cannot be read");
  pass(0.5);
  picture("damaged_account");
  tap("Cancel");
  EXPECT_FALSE(heard.value().Success);
  ask();
  tap("New player");
  EXPECT_TRUE(heard.value().Success);
  EXPECT_NE(who(), first);
  EXPECT_EQ(fs::file_size(copy.string() + ".damaged"), 20u);
}

TEST_F(DesktopAccounts, RefusesAnAccountThatCannotBeSaved) {
  engine::files::write(accounts(), {});
  std::optional<Result> heard;
  deployment().game_cdn = "http://first";
  Auth::Login(AuthType::GUEST, [&](const Result& result) { heard = result; });
  waitFor("/accounts: ");
  pass(0.5);
  picture("account_not_saved");
  tap("OK");
  EXPECT_FALSE(heard.value().Success || Auth::IsLoggedIn());
}

// Which is what a disk without file permissions answers.
TEST_F(DesktopAccounts, AFolderWhoseRightsCannotBeChangedTakesTheAccount) {
  fs::create_directory(accounts());
  fs::permissions(accounts(), fs::perms::all);
  if (::chown(accounts().c_str(), 4002, 4002) != 0) GTEST_SKIP() << "only root can give a folder away";
  EXPECT_TRUE(signInAsAnotherUser().Success);
}

// Whoever has started the game as root once may have such a folder.
TEST_F(DesktopAccounts, AFolderThatCannotBeReadIsNamedAndLosesNobody) {
  signIn(AuthType::GUEST);
  const std::string first = who();
  fs::remove_all(copies());
  restart();
  if (::chown(accounts().c_str(), 4002, 4002) != 0) GTEST_SKIP() << "only root can give a folder away";
  static std::string told;
  const auto usual = std::exchange(desktop::showSheet, [](desktop::Sheet sheet) -> engine::Task<bool> {
    told = sheet.message;
    co_return true;
  });
  for (int attempt = 0; attempt < 2; ++attempt) {
    EXPECT_FALSE(signInAsAnotherUser().Success);
    EXPECT_THAT(std::exchange(told, {}), testing::HasSubstr("/accounts: Permission denied"));
  }
  desktop::showSheet = usual;
  signIn(AuthType::GUEST);
  EXPECT_EQ(who(), first);
}

TEST_F(DesktopAccounts, ADeletedOrMovedFolderLosesNobody) {
  signIn(AuthType::GUEST);
  const std::string first = who();
  fs::remove_all(accounts());
  fs::remove_all(copies());
  signIn(AuthType::AUTO_LOGIN);
  EXPECT_EQ(who(), first) << "while the game is open";
  fs::remove_all(accounts());
  restart();
  signIn(AuthType::AUTO_LOGIN);
  EXPECT_EQ(who(), first);
  EXPECT_FALSE(fs::is_empty(accounts()));
}

TEST_F(DesktopAccounts, FindsTheGuestOfAnAddressThatIsCipheredNow) {
  signIn(AuthType::GUEST, "http://example.org");
  const std::string first = who();
  restart();
  signIn(AuthType::AUTO_LOGIN, "https://example.org");
  EXPECT_EQ(who(), first);
}

// Older versions kept the address as it was typed.
TEST_F(DesktopAccounts, OneServerHasOneGuestHoweverItsAddressIsTyped) {
  const auto signInAt = [this](const char* address) {
    restart();
    signIn(AuthType::GUEST, address);
    return User::LocalUser().value().UserKey;
  };
  const int32_t first = signInAt("https://Game.Example:443");
  EXPECT_EQ(signInAt("https://game.example"), first);

  const int32_t second = signInAt("https://GAME.example");
  std::set<int32_t> found;
  for (const char* choice : {"Play", "Next player"}) {
    restart();
    deployment().game_cdn = "https://game.example";
    std::optional<Result> heard;
    Auth::Login(AuthType::AUTO_LOGIN, [&](const Result& result) { heard = result; });
    waitFor("2 players");
    pass(0.5);
    picture("which_player");
    tap(choice);
    if (!heard) tap("Play");
    EXPECT_TRUE(heard.value().Success);
    const std::string chosen = who();
    found.insert(User::LocalUser()->UserKey);
    signIn(AuthType::AUTO_LOGIN, "https://game.example");
    EXPECT_EQ(who(), chosen) << "a lost connection asks nothing";
  }
  EXPECT_EQ(found, (std::set{first, second}));
  EXPECT_TRUE(answerTo(Auth::Logout).Success);
  EXPECT_EQ(signInAt("https://game.example"), first) << "the other one is still there";
}

TEST_F(DesktopAccounts, ADamagedOneIsAskedAboutHoweverItsAddressWasTyped) {
  signIn(AuthType::GUEST, "https://Game.Example");
  for (const fs::path& place : {accounts(), copies()}) fs::resize_file(*fs::directory_iterator(place), 0);
  restart();
  deployment().game_cdn = "https://game.example";
  std::optional<Result> heard;
  Auth::Login(AuthType::GUEST, [&](const Result& result) { heard = result; });
  waitFor("Damaged account");
  tap("Cancel");
  EXPECT_FALSE(heard.value().Success);
}

TEST_F(DesktopAccounts, GivesADeployedTokenOnlyToItsOwnAddress) {
  deployment() = Deployment::fromJson(R"({"game_cdn":"http://first","access_token":"given","userkey":"7"})");
  signIn(AuthType::GUEST);
  EXPECT_EQ(who(), "7given");
  EXPECT_EQ(answerTo(Auth::Withdraw).ErrorCode, -699);
  signIn(AuthType::GUEST, "http://other");
  EXPECT_THAT(who(), testing::Not(testing::HasSubstr("given")));
}

}  // namespace
