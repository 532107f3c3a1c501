#include "core/deployment.h"

#include <gtest/gtest.h>

#include "testing/log_watch.h"

TEST(Addresses, AreCipheredUnlessTheySayOtherwiseOrNameThisMachine) {
  const std::tuple<const char*, const char*, bool> cases[] = {
      {"example.org/", "https://example.org", false},
      {"http://example.org", "http://example.org", false},
      {"192.168.1.5:80", "https://192.168.1.5:80", false},
      {"localhost:80", "http://localhost", true},
      {"127.0.0.1", "http://127.0.0.1", true},
      {"[::1]:81", "http://[::1]:81", true},
      {"Tester:Secret@LocalHost:80", "http://Tester:Secret@localhost", true},
      {"localhost:Secret@example.org", "https://localhost:Secret@example.org", false},
      {"Game.Example:443", "https://game.example", false},
      {"HTTPS://Tester:Secret@Game.Example:443/Tests/", "https://Tester:Secret@game.example/Tests", false},
      {"localhost.example.org", "https://localhost.example.org", false},
      {"127.example.org", "https://127.example.org", false}};
  for (const auto& [given, meant, isOnThisMachine] : cases) {
    std::vector<std::string> switches{"--server", given};
    takeServerSwitch(switches);
    EXPECT_EQ(deployment().game_cdn, meant);
    EXPECT_EQ(deployment().isOnThisMachine(), isOnThisMachine) << given;
  }
}

TEST(ADeploymentsSecrets, StayFromAnotherServer) {
  const std::pair<std::string, bool> cases[] = {
      {"", true}, {R"("game_cdn":"first:80/",)", true}, {R"("game_cdn":"http://other",)", false}};
  for (const auto& [named, isMeant] : cases) {
    deployment() = Deployment::fromJson("{" + named + R"("client_secret":"s","sys":"http://sys/"})");
    std::vector<std::string> switches{"--server", "https://first:80"};
    takeServerSwitch(switches);
    EXPECT_EQ(deployment().game_cdn, "https://first:80");
    EXPECT_EQ(deployment().text("client_secret") + deployment().text("sys"), isMeant ? "shttp://sys" : "")
        << named;
  }
}

TEST(AMalformedDeployment, NamesNoServer) {
  expectError("deployment.json");
  for (const char* text : {"", "[]", R"({"game_cdn":"a")"})
    EXPECT_EQ(Deployment::fromJson(text).game_cdn, "") << text;
}

TEST(ADeploymentThatPeopleWrote, LosesOnlyWhatCannotBeUsed) {
  const Deployment read = Deployment::fromJson(
      "\xEF\xBB\xBF"
      R"({
    "game_cdn": " https://example.org/ ",  // the live one
    "leaderboard_id": 7, "push": null, "sys": ["a"], "services": "example.org:8000",
  })");
  EXPECT_EQ(read.game_cdn, "https://example.org");
  EXPECT_EQ(read.text("leaderboard_id"), "7");
  EXPECT_EQ(read.text("services"), "example.org:8000") << "which may speak http only";
  EXPECT_EQ(read.text("push", "none") + read.text("sys", "none"), "nonenone");
}
