#include "platform/sdk/network_manager.h"

#include "core/deployment.h"
#include "platform/sdk/tessly_helper.h"
#include "testing/playing.h"

namespace {

using namespace PrivateTessly;

struct PlatformWebClient : Playing {
  PlatformWebClient() { logsIn = false; }
};

TEST_F(PlatformWebClient, ReadsTheWebApisReplies) {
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
  EXPECT_EQ(request.method + request.text("a") + request.headers.at("n"), "GET1&b=27");
  EXPECT_FALSE(request.headers.contains("wide"));
}

// The cipher texts are those of NIST SP 800-38A, F.2.1 and F.3.7.
TEST(PlatformCipher, IsAes) {
  const std::string key = "2b7e151628aed2a6abf7158809cf4f3c", iv = "000102030405060708090a0b0c0d0e0f";
  const std::string plain = *aes::fromHex("6bc1bee22e409f96e93d7e117393172a");
  CryptUtil util;
  EXPECT_FALSE(util.isReady());
  util.key = key, util.iv = iv, util.AESMode = 1;
  EXPECT_EQ(util.AES_ENCODE(plain.substr(0, 5)), "3b79424c9c");
  EXPECT_EQ(util.AES_DECODE("3b79424c9c") + util.AES_DECODE("zz"), plain.substr(0, 5));

  EXPECT_EQ(TesslyCrypto::AESEncrypt("1001"), "");
  deployment().values = {{"account_key", key}, {"account_iv", iv}};
  const std::string hidden = TesslyCrypto::AESEncrypt(plain);
  EXPECT_THAT(hidden, testing::StartsWith("7649abac8119b246cee98e9b12e9197d"));
  EXPECT_EQ(TesslyCrypto::AESDecrypt(hidden), plain);
  EXPECT_EQ(TesslyCrypto::AESDecrypt(hidden.substr(2)), "");
}

}  // namespace
