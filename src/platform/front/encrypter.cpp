#include "platform/front/encrypter.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "core/deployment.h"

namespace {

constexpr size_t block = 16, keyLength = 32;

const uint8_t* bytes(std::string_view text) { return reinterpret_cast<const uint8_t*>(text.data()); }
uint8_t* room(std::string& text) { return reinterpret_cast<uint8_t*>(text.data()); }

void require(bool holds) {
  if (!holds) throw std::runtime_error("the text does not fit the cipher or its key");
}

std::string cipher(std::string_view input, std::string_view vector, bool encrypts) {
  const std::string key = deployment().text("tessly_key");
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                           EVP_CIPHER_CTX_free);
  std::string output(input.size() + block, '\0');
  int length = 0, last = 0;
  require(key.size() == keyLength && context &&
          EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, bytes(key), bytes(vector), encrypts) &&
          EVP_CipherUpdate(context.get(), room(output), &length, bytes(input), int(input.size())) &&
          EVP_CipherFinal_ex(context.get(), room(output) + length, &last));
  return output.substr(0, length + last);
}

}  // namespace

std::string Encrypter::Encrypt(std::string_view szData) {
  std::string raw(block, '\0');
  require(RAND_bytes(room(raw), block) == 1);
  raw += cipher(szData, raw, true);
  std::string text(raw.size() * 2, '\0');
  text.resize(EVP_EncodeBlock(room(text), bytes(raw), int(raw.size())));
  return text;
}

std::string Encrypter::Decrypt(std::string_view szData) {
  std::string raw(szData.size(), '\0');
  const int length = EVP_DecodeBlock(room(raw), bytes(szData), int(szData.size()));
  require(length >= int(2 * block));
  raw.resize(length / block * block);  // base64 fills up to three bytes
  return cipher(raw.substr(block), raw, false);
}
