/*
 * Checks the ciphers behind the SDK's two helpers against known results and against input that
 * does not fit.
 */
#include "platform/sdk/aes.h"

#include <gmock/gmock.h>

#include "core/deployment.h"
#include "platform/sdk/network_manager.h"
#include "platform/sdk/tessly_helper.h"

namespace {

// The cipher texts are those of NIST SP 800-38A, F.2.1 and F.3.7.
TEST(PlatformCipher, IsAes) {
  const std::string key = "2b7e151628aed2a6abf7158809cf4f3c", iv = "000102030405060708090a0b0c0d0e0f";
  const std::string plain = *aes::fromHex("6bc1bee22e409f96e93d7e117393172a");
  PrivateTessly::CryptUtil util;
  EXPECT_FALSE(util.isReady());
  util.key = key;
  util.iv = iv;
  util.AESMode = 1;
  // This mode adds no padding: 5 bytes give 10 digits.
  EXPECT_EQ(util.AES_ENCODE(plain.substr(0, 5)), "3b79424c9c");
  EXPECT_EQ(util.AES_DECODE("3b79424c9c") + util.AES_DECODE("zz"), plain.substr(0, 5));

  EXPECT_EQ(TesslyCrypto::AESEncrypt("1001"), "");
  deployment().values = {{"account_key", key}, {"account_iv", iv}};
  const std::string hidden = TesslyCrypto::AESEncrypt(plain);
  // A full block gets a block of padding after it, so only the start is compared.
  EXPECT_THAT(hidden, testing::StartsWith("7649abac8119b246cee98e9b12e9197d"));
  EXPECT_EQ(TesslyCrypto::AESDecrypt(hidden), plain);
  // One byte less is no whole number of blocks.
  EXPECT_EQ(TesslyCrypto::AESDecrypt(hidden.substr(2)), "");
}

}  // namespace
