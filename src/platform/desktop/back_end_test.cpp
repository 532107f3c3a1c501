#include "platform/desktop/back_end.h"

#include <filesystem>

#include "core/deployment.h"
#include "engine/files.h"
#include "platform/sdk/android_system.h"
#include "platform/sdk/auth.h"
#include "platform/sdk/common.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/message.h"
#include "platform/sdk/user.h"
#include "testing/playing.h"

namespace {

namespace fs = std::filesystem;
using namespace Tessly;
using Auth::AuthType;

struct Desktop : Playing {
  Desktop() { logsIn = false; }

  Result answerTo(const std::function<void(Callback<>)>& call) {
    std::optional<Result> heard;
    call([&](const Result& result) { heard = result; });
    waitUntil([&] { return heard; });
    return *heard;
  }
  Result signIn(AuthType type, const char* address = "http://first") {
    deployment().game_cdn = address;
    return answerTo([&](Callback<> callback) { Auth::Login(type, callback); });
  }
  static std::string who() {
    return std::to_string(User::LocalUser().value().UserKey) + Auth::GetAccessToken();
  }
  static fs::path accounts() { return engine::files::persistentData() + "/accounts"; }
};

TEST_F(Desktop, KeepsAGuestForEachAddressUntilTheLogout) {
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
  ASSERT_TRUE(signIn(AuthType::AUTO_LOGIN).Success);
  EXPECT_EQ(who(), first);

  EXPECT_TRUE(answerTo(Auth::Logout).Success);
  EXPECT_FALSE(Auth::IsLoggedIn() || Auth::HasAccessToken());
  signIn(AuthType::GUEST);
  EXPECT_NE(who(), first);
}

TEST_F(Desktop, MendsADamagedAccountAndReplacesNoneUnasked) {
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
  spoilToken(file), fs::resize_file(copy, 20);
  std::optional<Result> heard;
  const auto ask = [&] {
    heard = {}, Auth::Login(AuthType::GUEST, [&](const Result& result) { heard = result; });
  };
  ask(), waitFor("cannot be read"), pass(0.5), picture("damaged_account"), tap("Cancel");
  EXPECT_FALSE(heard.value().Success);
  ask(), tap("New player");
  EXPECT_TRUE(heard.value().Success);
  EXPECT_NE(who(), first);
  EXPECT_EQ(fs::file_size(copy.string() + ".damaged"), 20u);
}

TEST_F(Desktop, RefusesAnAccountThatCannotBeSaved) {
  engine::files::write(accounts(), {});
  EXPECT_FALSE(signIn(AuthType::GUEST).Success);
  EXPECT_FALSE(Auth::IsLoggedIn());
}

TEST_F(Desktop, FindsTheGuestOfAnAddressThatIsCipheredNow) {
  signIn(AuthType::GUEST, "http://example.org");
  const std::string first = who();
  restart();
  signIn(AuthType::AUTO_LOGIN, "https://example.org");
  EXPECT_EQ(who(), first);
}

TEST_F(Desktop, GivesADeployedTokenOnlyToItsOwnAddress) {
  deployment() = Deployment::fromJson(R"({"game_cdn":"http://first","access_token":"given","userkey":"7"})");
  signIn(AuthType::GUEST);
  EXPECT_EQ(who(), "7given");
  EXPECT_EQ(answerTo(Auth::Withdraw).ErrorCode, -699);
  signIn(AuthType::GUEST, "http://other");
  EXPECT_THAT(who(), testing::Not(testing::HasSubstr("given")));
}

TEST_F(Desktop, KeepsADeploymentsSecretsFromAnotherServer) {
  const std::pair<std::string, bool> cases[] = {
      {"", true}, {R"("game_cdn":"first:80/",)", true}, {R"("game_cdn":"http://other",)", false}};
  for (const auto& [named, isMeant] : cases) {
    deployment() = Deployment::fromJson("{" + named + R"("client_secret":"s","sys":"http://sys/"})");
    std::vector<std::string> switches{"--server", "https://first:80"};
    takeServerSwitch(switches);
    EXPECT_EQ(deployment().game_cdn, "https://first:80");
    EXPECT_EQ(Brevant::TesslyInfoSettings::ClientSecretKey() + deployment().text("sys"),
              isMeant ? "shttp://sys" : "")
        << named;
  }
}

TEST_F(Desktop, NamesTheServicesOfTheDeployment) {
  auto& server = Brevant::TesslyInfoSettings::Instance().Server;
  const auto ask = [&](Callback<> done) {
    Common::RequestTesslyServiceURL(Common::Server::LIVE, [&, done](const Result& result, const auto& json) {
      if (result.Success) server.SettingURL(Json::parse(json));
      done(result);
    });
  };
  deployment() = {};
  EXPECT_FALSE(answerTo(ask).Success || server.isSetting);
  deployment() = Deployment::fromJson(R"({"game_cdn":"http://first","bill":"http://bill"})");
  EXPECT_TRUE(answerTo(ask).Success && server.isSetting);
  EXPECT_EQ(server.game_cdn + server.sys + server.bill, "http://firsthttp://firsthttp://bill");
  EXPECT_EQ(Common::GetBillingServiceURL(), "http://bill");
}

TEST_F(Desktop, OpensOnlyWebPages) {
  static std::vector<std::string> opened;
  opened.clear();
  desktop::useBrowser([](const std::string& address) { return opened.push_back(address), true; });
  for (const std::string url : {"file:///bin/sh", "--help", "smb://x/y", "HTTPS://a/?b=$(c)"})
    EXPECT_EQ(answerTo([&](Callback<> done) { Common::ShowWebviewByUI(true, url, done); }).Success,
              url[0] == 'H');
  EXPECT_THAT(opened, testing::ElementsAre("HTTPS://a/?b=$(c)"));
  waitFor("could not be opened");
}

TEST_F(Desktop, SharingSavesThePictureAndSaysWhere) {
  const std::string home = engine::files::persistentData();
  EXPECT_FALSE(shareFile(home + "/shot.png", ""));
  waitFor("could not be saved");
  engine::files::write(home + "/shot.png", std::vector<uint8_t>{1, 2});
  EXPECT_TRUE(shareFile(home + "/shot.png", "") && shareFile(home + "/shot.png", ""));
  EXPECT_EQ(fs::file_size(home + "/Pictures/shot.png") + fs::file_size(home + "/Pictures/shot_2.png"), 4u);
  waitFor("Pictures/shot_2.png");
  pass(0.5);
  picture("desktop_picture_saved");
}

TEST_F(Desktop, ShowsAReminderWhenItIsDue) {
  Message::SendLocalPush(1, false, 1, "Pavlek", "Replaced");
  Message::SendLocalPush(2, false, 1, "Pavlek", "Cancelled");
  Message::SendLocalPush(1, false, 3, "Pavlek", "Your dice are ready");
  Message::CancelLocalPush(2);
  pass(2);
  EXPECT_FALSE(shows("Replaced") || shows("Cancelled") || shows("Your dice"));
  waitFor("Your dice are ready", 2);
}

}  // namespace
