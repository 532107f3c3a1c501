/*
 * Encrypts with a fresh 16-byte vector stored in front of the cipher text, and decrypts by
 * splitting the decoded bytes there again.
 */
#include "platform/front/encrypter.h"

#include "core/deployment.h"
#include "platform/sdk/aes.h"

namespace {

constexpr size_t vectorLength = 16;

std::string key() { return deployment().text("tessly_key"); }

std::string orThrow(std::optional<std::string> text) {
  if (!text) throw std::runtime_error("the text does not fit the cipher or its key");
  return *std::move(text);
}

}  // namespace

std::string Encrypter::Encrypt(std::string_view szData) {
  const std::string vector = aes::randomBytes(vectorLength);
  return aes::toBase64(vector + orThrow(aes::encrypt256(szData, key(), vector)));
}

std::string Encrypter::Decrypt(std::string_view szData) {
  const std::string raw = orThrow(aes::fromBase64(szData));
  // The std::min keeps substr from throwing out_of_range when fewer than 16 bytes were decoded.
  return orThrow(
      aes::decrypt256(raw.substr(std::min(vectorLength, raw.size())), key(), raw.substr(0, vectorLength)));
}
