/*
 * Checks how service addresses are put together from what the version server has told, the
 * deployment and the testers' switches. All of these are shared state that a test writes first and
 * then reads back through the URL functions, so the order of its lines matters. For the login
 * service a helper walks through the candidates as if nobody answered, and keeping one changes the
 * next walk.
 */
#include "net/web/web_define_url.h"

#include <gmock/gmock.h>

#include "core/deployment.h"
#include "core/game_state.h"
#include "engine/settings.h"
#include "platform/sdk/info_settings.h"
#include "testing/log_watch.h"

namespace WebDefineURL {
namespace {

using testing::ElementsAre;

TEST(WebAddresses, AReleaseHasThoseOfTheVersionServer) {
  // Has to come before UseServicesAt: without an address the result is empty, not a bare
  // "/friend".
  EXPECT_EQ(FriendServerURL(), "");
  EXPECT_EQ(AIServer() + TesslyTracker_URL(), "");
  UseServicesAt("http://all");
  gameState<PatchAddresses>().patch_LoginUrl = "https://login";
  // This address ends in a slash and the login one does not, yet both results have a single slash
  // before the added path.
  gameState<PatchAddresses>().patch_BundleUrl = "https://cdn/";
  EXPECT_EQ(LoginProcessURL(), "https://login/LoginProcess");
  EXPECT_EQ(FriendServerURL(), "http://all/friend");
  EXPECT_EQ(BytesBundlePath(), "https://cdn/bytes/");
}

struct LoginServices : testing::Test {
  // Where the tokens are sent in turn as long as nobody answers.
  static std::vector<std::string> at(const std::string& server, const std::string& named) {
    deployment().game_cdn = server;
    UseServicesAt(server);
    UseLoginService(named);
    std::vector<std::string> tried;
    // Ends when there is no other service, or when the walk is back at the first, which is not
    // listed twice. The walk moves the current service, and callers go on from where it stopped.
    do tried.push_back(LoginServerURL());
    while (TryOtherLoginService(false) && LoginServerURL() != tried[0]);
    return tried;
  }
  static void answersAt(const std::string& server, const std::string& named) {
    at(server, named);
    KeepLoginService();
  }
};

TEST_F(LoginServices, AreKeptForEachVersionServer) {
  EXPECT_THAT(at("https://one", ""), ElementsAre("https://one/login"));
  answersAt("https://one", "https://login.one");
  EXPECT_THAT(at("https://two", ""), ElementsAre("https://two/login"));
  // The kept service now comes before the server's own /login. Asking for two in between neither
  // showed it nor lost it.
  EXPECT_THAT(at("https://one", ""), ElementsAre("https://login.one", "https://one/login"));
  // A newly named service takes the place of the kept one, and its final slash is dropped.
  EXPECT_THAT(at("https://one", "https://new.one/"), ElementsAre("https://new.one"));
  BuildSetting::_isQA = true;
  EXPECT_THAT(at("https://one", ""), ElementsAre("https://one/login"))
      << "the testers' server is another one";
}

TEST_F(LoginServices, GetTokensInTheClearOnlyWhereNoCipherAnswers) {
  EXPECT_THAT(at("http://one", "http://login.one"), ElementsAre("http://login.one"));
  // Port 80, capitals and a lacking scheme come to the same pair: https without the port, then
  // http.
  for (const char* named : {"http://login.one:80", "HTTP://Login.one", "login.one"})
    EXPECT_THAT(at("https://one", named), ElementsAre("https://login.one", "http://login.one")) << named;
  EXPECT_FALSE(TryOtherLoginService(true)) << "one that is busy has a cipher";
  answersAt("https://one", "https://login.one/login");
  // After an https address has been kept, the http one named here is tried with https on its port
  // 8000, and the clear address is no longer a candidate.
  EXPECT_THAT(at("https://one", "http://login.one:8000"),
              ElementsAre("https://login.one:8000", "https://login.one/login"));

  at("https://two", "http://login.two:8000");
  TryOtherLoginService(false);
  KeepLoginService();
  EXPECT_THAT(at("https://two", "http://login.two:8000"), ElementsAre("http://login.two:8000"))
      << "some speak none on purpose";
}

TEST(WebAddresses, TestersHaveAVersionServerOfTheirOwn) {
  deployment() = Deployment::fromJson(R"({"game_cdn":"https://first","TesslyTracker_QA":"qa"})");
  EXPECT_EQ(VersionServerURL(), "https://first/version/aos");
  // The testers' address is taken from here, while the deployment's game_cdn still says "first".
  Brevant::TesslyInfoSettings::Instance().Server.game_cdn = "https://told";
  engine::settings::setInt("Is_QA_VERSION", 1);
  EXPECT_EQ(VersionServerURL(), "https://told/qa/pavlek/version");
  EXPECT_EQ(TesslyTracker_URL(), "https://qa/collect/v201/logs");
  // Clearing the setting is not enough at this point; the answer changes with
  // SetIsVersionServerQA.
  engine::settings::setInt("Is_QA_VERSION", 0);
  EXPECT_TRUE(IsVersionServerQA());
  SetIsVersionServerQA(false);
  EXPECT_FALSE(IsVersionServerQA());
}

TEST(WebAddresses, OtherBuildsHaveThoseOfTheDeployment) {
  expectError("VersionServerURL is");
  deployment() = Deployment::fromJson(R"({"web.QA_BRANCH":"b","web.REVIEW":"r","middleware.REVIEW":"m",
      "URL_ReportServer_TEST_61":"t","URL_ReportServer_RELEASE":"live","URL_MiddleWareServer_RELEASE":"live"})");
  BuildSetting::_isVersion = false;
  // VersionServerURL gives a message in place of an address here. Type 11 has no constant, so its
  // middleware host is empty and the message shows the number.
  const struct {
    ConnectType::Type type;
    const char *middleware, *report, *version;
  } cases[] = {
      {ConnectType::LOCAL, "http://127.0.0.1:9300", "http://t:9000/ExceptionReport",
       "VersionServerURL is only RELEASE available."},
      {ConnectType::REVIEW, "http://m:9300", "http://r:9000", "VersionServerURL is only RELEASE available."},
      {ConnectType::EDITOR_DIRECT_QA_BRANCH2, "http://b:9300", "http://t:9000/ExceptionReport",
       "VersionServerURL - Invalid ConnetType:EDITOR_DIRECT_QA_BRANCH2"},
      {ConnectType::RELEASE, "http://live:18000", "http://live:9000/ExceptionReport", "Dev is not available"},
      {ConnectType::Type(11), "http://:9300", "http://t:9000/ExceptionReport",
       "VersionServerURL - Invalid ConnetType:11"}};
  for (const auto& [type, middleware, report, version] : cases) {
    BuildSetting::WebConnectType = type;
    EXPECT_EQ(URLMiddleWareServerURL(), middleware);
    EXPECT_EQ(ExceptionReportURL(), report);
    EXPECT_EQ(VersionServerURL(), version);
  }
}

}  // namespace
}  // namespace WebDefineURL
