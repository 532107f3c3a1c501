#include <filesystem>

#include "core/deployment.h"
#include "engine/files.h"
#include "platform/desktop/back_end.h"
#include "platform/desktop/test_desktop.h"
#include "platform/sdk/android_system.h"
#include "platform/sdk/common.h"
#include "platform/sdk/info_settings.h"

namespace {

namespace fs = std::filesystem;
using namespace Tessly;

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
  desktop::useBrowser([](const std::string& address) {
    opened.push_back(address);
    return true;
  });
  for (const std::string url : {"file:///bin/sh", "--help", "smb://x/y", "HTTPS://a/?b=$(c)"})
    EXPECT_EQ(answerTo([&](Callback<> done) { Common::ShowWebviewByUI(true, url, done); }).Success,
              url[0] == 'H');
  EXPECT_THAT(opened, testing::ElementsAre("HTTPS://a/?b=$(c)"));
  waitFor("can't be opened");
}

TEST_F(Desktop, SharingSavesThePictureAndSaysWhere) {
  const std::string home = engine::files::persistentData();
  EXPECT_FALSE(shareFile(home + "/shot.png", ""));
  waitFor("could not be saved");
  engine::files::write(home + "/shot.png", std::vector<uint8_t>{1, 2});
  EXPECT_TRUE(shareFile(home + "/shot.png", "") && shareFile(home + "/shot.png", ""));
  EXPECT_EQ(fs::file_size(home + "/Pictures/shot.png") + fs::file_size(home + "/Pictures/shot_2.png"), 4u);
  pass(10);
  EXPECT_TRUE(shows("Pictures/shot_2.png")) << "until it is read";
  picture("desktop_picture_saved");
}

}  // namespace
