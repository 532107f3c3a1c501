/*
 * Checks that encrypting throws without a key, and that an empty text, one of exactly 16 bytes and
 * a longer one survive the round trip.
 */
#include "platform/front/encrypter.h"

#include <gtest/gtest.h>

#include "core/deployment.h"

namespace {

TEST(Encrypter, GivesBackAllOfAText) {
  deployment().values.erase("tessly_key");
  EXPECT_THROW(Encrypter::Encrypt("no key"), std::runtime_error);
  deployment().values["tessly_key"] = std::string(32, 'k');
  for (const std::string text : {"", "sixteen letters.", "주사위와 a longer text than one block"})
    EXPECT_EQ(Encrypter::Decrypt(Encrypter::Encrypt(text)), text);
}

}  // namespace
