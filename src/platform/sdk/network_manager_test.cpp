#include "platform/sdk/network_manager.h"

#include "testing/playing.h"

namespace {

using namespace PrivateTessly;

struct PlatformWebClient : Playing {
  PlatformWebClient() { logsIn = false; }
};

TEST_F(PlatformWebClient, SendsItsParametersAndReadsTheReplies) {
  const std::tuple<int, const char*, const char*> cases[] = {
      {200, R"({"status":1,"result":{"a":"b"}})", R"(Content={"a":"b"})"},
      {200, R"({"x": 1})", R"(Content={"x": 1})"},
      {200, R"({"status":0,"error":{"errorCode":-101,"errorType":"bad"}})", "=-101, getErrorMessage=bad"},
      {200, "<html>", "errorCode=-500"},
      {404, "<html>", "errorCode=-404"},
      {500, R"({"error":{"service_code":7,"message":"m"}})", "=7, getErrorMessage=m"}};
  for (const auto& [status, body, told] : cases) {
    servers().replace("/api", [=](const servers::WebRequest&) { return servers::WebReply{status, body}; });
    std::string result;
    TesslyNetworkManager::Instance().SendGetMessage(
        servers().address() + "/api", {{"n", 7}, {"wide", 1LL << 40}}, {{"a", "1&b=2"}, {"c", nullptr}},
        [&](const auto& got) { result = got.ToString(); });
    waitUntil([&] { return !result.empty(); });
    EXPECT_THAT(result, testing::HasSubstr(told));
  }
  const servers::WebRequest request = servers().heard("/api").at(0);
  EXPECT_EQ(request.method + request.text("a") + request.text("c") + request.headers.at("n"), "GET1&b=27");
  EXPECT_FALSE(request.headers.contains("wide"));
}

}  // namespace
