/*
 * Runs the desktop collector against a test server and reads back the JSON it received: which
 * events are posted, how play time is split between users, what is sent on leaving, and which
 * device id counts. Each test sets up the server and the settings with `begin`; those about time
 * move the clock with `play`.
 */
#include "platform/log/collector.h"

#include <filesystem>

#include "core/deployment.h"
#include "engine/device.h"
#include "engine/files.h"
#include "testing/playing.h"

namespace {

using namespace BrevantCommonLog;
using Tessly::Json;

struct LogCollector : Playing {
  static constexpr const char* path = "/collect/v2/logs";

  LogCollector() { logsIn = false; }
  void begin(LOG_SERVER server, MARKET market = MARKET::GOOGLE) {
    // Only the live host is named, so any other server choice finds no address and posts nothing.
    deployment().values["TesslyTracker"] = servers().address();
    servers().replace(path, [](const servers::WebRequest&) { return servers::success(); });
    Initialize(2, market, AUTH_TYPE::TESSLY, 67, {}, server, false);
  }
  void play(int seconds) {
    // Four frames of a quarter second make one second, so `play(20)` runs 80 of them; `play(0)`
    // gives just the closing frame.
    for (int i = 0; i < seconds * 4; ++i) world().frame(0.25);
    frame();
  }
};

TEST_F(LogCollector, PostsAFunnelStepOnlyToAHostThatIsNamed) {
  // Dropped, since no collector exists yet.
  TrackerEventFunnelInstallGame();
  begin(LOG_SERVER::REVIEW);
  TrackerEventFunnelInGame();
  begin(LOG_SERVER::LIVE);
  SetGameBuildVersion("10.0");
  SetTracker(5, "");
  SetTracker(1, "first");
  SetTracker(2, "second");
  TrackerEventFunnelPolicyShowUI();
  frame();
  const auto heard = servers().heard(path);
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_THAT(
      heard[0].body,
      testing::StartsWith(R"({"logs":[{"logid":1,"subid":1,"ip":"","game_id":2,)"
                          R"("tessly_game_code":67,"game_build_version":"10.0","market_id":1,"os_id":3,)"));
  EXPECT_THAT(heard[0].body,
              testing::HasSubstr(
                  R"("mmp_type":1,"tracker_account_id":"first","third_party_mmp_id":null,)"
                  R"("ad_id":null,"step_id":900000,"step_name":"policy ui show","client_log_time":"2)"));
  EXPECT_THAT(heard[0].body,
              testing::EndsWith(R"("log_sdk_version":"2.2.4","app_id":null,"platform_device_type":2}]})"));
}

TEST_F(LogCollector, ReportsPlayTimeForEachUser) {
  begin(LOG_SERVER::LIVE);
  TrackerEventChangeUserInfo(1, "1", 3, "ann", "ann", "ann");
  TrackerEventGamePlayStart();
  // Refused as already running, so no second "ann0" appears.
  TrackerEventGamePlayStart();
  play(0);
  play(305);
  play(15);
  // The first user has played about 320 seconds: 300 went out with a tick, and this change sends
  // the other 20.
  TrackerEventChangeUserInfo(1, "1", {}, "bob", "bob", "bob");
  play(0);
  play(10);
  // Ends the second user's count at about 10; the five seconds after the pause are not counted,
  // and the logout finds nothing to send.
  world().pause(true);
  world().pause(false);
  play(5);
  TrackerEventLogout();
  frame();
  std::vector<std::string> played;
  for (const auto& request : servers().heard(path)) {
    const Json record = Json::parse(request.body)["logs"].elements().at(0);
    // To the ten seconds: the count ends with the last tick.
    played.push_back(record["game_account_name"].text() +
                     std::to_string((record["play_seconds"].toInt() + 5) / 10 * 10));
  }
  // A count of 18 is listed as (18 + 5) / 10 * 10 = 20.
  EXPECT_THAT(played, testing::UnorderedElementsAre("ann0", "ann300", "ann20", "bob0", "bob10"));
}

TEST_F(LogCollector, ReportsTheLastSecondsWhenTheGameIsLeft) {
  begin(LOG_SERVER::LIVE);
  TrackerEventGamePlayStart();
  play(0);
  play(20);
  restart();
  frame();
  const auto heard = servers().heard(path);
  ASSERT_EQ(heard.size(), 2u);
  // The last tick may lie about a second before the end, hence the margin.
  EXPECT_NEAR(Json::parse(heard[1].body)["logs"].elements().at(0)["play_seconds"].toInt(), 20, 2);
}

TEST_F(LogCollector, KeepsTheDeviceIdOnlyInTheCloud) {
  WindowLocalSaveUtil::Save("udid", "kept");
  EXPECT_EQ(GetDeviceUDID(), engine::device::id());
  begin(LOG_SERVER::LIVE, MARKET::FACEBOOK_CLOUD);
  EXPECT_EQ(GetDeviceUDID(), "kept");
  // Four bytes are no whole JSON object, so the file is deleted, and the device's own id is
  // returned and saved in its place.
  std::filesystem::resize_file(engine::files::persistentData() + "/BrevantCommonLog.json", 4);
  EXPECT_EQ(GetDeviceUDID(), engine::device::id());
  EXPECT_EQ(WindowLocalSaveUtil::Load("udid"), engine::device::id());
}

}  // namespace
