#include "net/web/web_define_url.h"

#include <gmock/gmock.h>

#include "core/deployment.h"
#include "core/game_state.h"
#include "engine/settings.h"
#include "platform/sdk/info_settings.h"
#include "testing/log_watch.h"

namespace WebDefineURL {
namespace {

TEST(WebAddresses, AReleaseHasThoseOfTheVersionServer) {
  EXPECT_EQ(FriendServerURL(), "");
  EXPECT_EQ(AIServer() + TesslyTracker_URL(), "");
  UseServicesAt("http://all");
  gameState<PatchAddresses>().patch_LoginUrl = "https://login";
  gameState<PatchAddresses>().patch_BundleUrl = "https://cdn/";
  EXPECT_EQ(LoginProcessURL(), "https://login/LoginProcess");
  EXPECT_EQ(FriendServerURL(), "http://all/friend");
  EXPECT_EQ(BytesBundlePath(), "https://cdn/bytes/");
}

TEST(WebAddresses, TestersHaveAVersionServerOfTheirOwn) {
  deployment() = Deployment::fromJson(R"({"game_cdn":"https://first","TesslyTracker_QA":"qa"})");
  EXPECT_EQ(VersionServerURL(), "https://first/version/aos");
  Brevant::TesslyInfoSettings::Instance().Server.game_cdn = "https://told";
  engine::settings::setInt("Is_QA_VERSION", 1);
  EXPECT_EQ(VersionServerURL(), "https://told/qa/pavlek/version");
  EXPECT_EQ(TesslyTracker_URL(), "https://qa/collect/v201/logs");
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
