#include <filesystem>

#include "core/deployment.h"
#include "engine/files.h"
#include "platform/desktop/test_desktop.h"
#include "platform/sdk/auth.h"
#include "platform/sdk/user.h"

namespace {

namespace fs = std::filesystem;
using namespace Tessly;
using Auth::AuthType;

struct DesktopAccounts : Desktop {
  Result signIn(AuthType type, const char* address = "http://first") {
    deployment().game_cdn = address;
    return answerTo([&](Callback<> callback) { Auth::Login(type, callback); });
  }
  static std::string who() {
    return std::to_string(User::LocalUser().value().UserKey) + Auth::GetAccessToken();
  }
  static fs::path accounts() { return engine::files::persistentData() + "/accounts"; }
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
  EXPECT_EQ(std::ranges::count_if(fs::directory_iterator(accounts()), isLeft), 2) << "it may be missed";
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
  fs::path file, copy;
  for (const auto& one : fs::directory_iterator(accounts()))
    (one.path().extension() == ".copy" ? copy : file) = one.path();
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
  std::optional<Result> heard;
  const auto ask = [&] {
    heard = {};
    Auth::Login(AuthType::GUEST, [&](const Result& result) { heard = result; });
  };
  ask(), waitFor("cannot be read"), pass(0.5), picture("damaged_account"), tap("Cancel");
  EXPECT_FALSE(heard.value().Success);
  ask(), tap("New player");
  EXPECT_TRUE(heard.value().Success);
  EXPECT_NE(who(), first);
  EXPECT_EQ(fs::file_size(copy.string() + ".damaged"), 20u);
}

TEST_F(DesktopAccounts, RefusesAnAccountThatCannotBeSaved) {
  engine::files::write(accounts(), {});
  EXPECT_FALSE(signIn(AuthType::GUEST).Success);
  EXPECT_FALSE(Auth::IsLoggedIn());
}

TEST_F(DesktopAccounts, FindsTheGuestOfAnAddressThatIsCipheredNow) {
  signIn(AuthType::GUEST, "http://example.org");
  const std::string first = who();
  restart();
  signIn(AuthType::AUTO_LOGIN, "https://example.org");
  EXPECT_EQ(who(), first);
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
