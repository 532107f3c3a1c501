#include "platform/sdk/aes.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <charconv>

namespace aes {

namespace {

constexpr size_t blockSize = 16;

const unsigned char* in(std::string_view bytes) {
  return reinterpret_cast<const unsigned char*>(bytes.data());
}
unsigned char* out(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

std::optional<std::string> run(const Cipher& cipher, std::string_view input, bool encrypts) {
  if (!cipher.isUsable()) throw std::invalid_argument("an AES key and its vector are 32 hexadecimal digits");
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                           EVP_CIPHER_CTX_free);
  const EVP_CIPHER* kind = cipher.mode == Mode::stream ? EVP_aes_128_cfb8() : EVP_aes_128_cbc();
  const std::string key = *fromHex(cipher.key), iv = *fromHex(cipher.iv);
  std::string output(input.size() + blockSize, '\0');
  int body = 0, tail = 0;
  if (!context || !EVP_CipherInit_ex(context.get(), kind, nullptr, in(key), in(iv), encrypts) ||
      !EVP_CipherUpdate(context.get(), out(output), &body, in(input), static_cast<int>(input.size())) ||
      !EVP_CipherFinal_ex(context.get(), out(output) + body, &tail))
    return std::nullopt;
  output.resize(body + tail);
  return output;
}

}  // namespace

bool Cipher::isUsable() const {
  return key.size() == 2 * blockSize && iv.size() == 2 * blockSize && fromHex(key) && fromHex(iv);
}

std::string Cipher::encrypt(std::string_view plainText) const {
  return toHex(run(*this, plainText, true).value());
}

std::optional<std::string> Cipher::decrypt(std::string_view hex) const {
  const auto bytes = fromHex(hex);
  return bytes ? run(*this, *bytes, false) : std::nullopt;
}

std::string toHex(std::string_view bytes) {
  constexpr std::string_view digits = "0123456789abcdef";
  std::string hex;
  for (const unsigned char byte : bytes) hex += {digits[byte >> 4], digits[byte & 15]};
  return hex;
}

std::optional<std::string> fromHex(std::string_view hex) {
  std::string bytes;
  for (; hex.size() >= 2; hex.remove_prefix(2)) {
    uint8_t byte = 0;
    if (std::from_chars(hex.data(), hex.data() + 2, byte, 16).ptr != hex.data() + 2) return std::nullopt;
    bytes += static_cast<char>(byte);
  }
  return bytes;
}

std::string randomHex(size_t bytes) {
  std::string random(bytes, '\0');
  if (RAND_bytes(out(random), static_cast<int>(bytes)) != 1) throw std::runtime_error("no random numbers");
  return toHex(random);
}

std::string sha256(std::string_view bytes) {
  std::string digest(32, '\0');
  EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<uint8_t*>(digest.data()), nullptr, EVP_sha256(),
             nullptr);
  return digest;
}

std::optional<std::string> decryptByPhrase(std::string_view base64, std::string_view phrase,
                                           std::string_view iv) {
  constexpr size_t block = 16;
  std::string digits(base64);
  std::erase_if(digits, [](unsigned char letter) { return std::isspace(letter); });
  if (iv.size() != block || digits.empty() || digits.size() > INT_MAX) return {};
  const auto raw = [](std::string_view text) { return reinterpret_cast<const uint8_t*>(text.data()); };
  std::vector<uint8_t> secret(digits.size()), plain(digits.size() + block);
  int size = EVP_DecodeBlock(secret.data(), raw(digits), static_cast<int>(digits.size()));
  size -= digits.ends_with('=') + digits.ends_with("==");

  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(),
                                                                          EVP_CIPHER_CTX_free);
  int most = 0, rest = 0;
  if (size <= 0 ||
      !EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, raw(sha256(phrase)), raw(iv)) ||
      !EVP_DecryptUpdate(cipher.get(), plain.data(), &most, secret.data(), size) ||
      !EVP_DecryptFinal_ex(cipher.get(), plain.data() + most, &rest))
    return {};
  return std::string(plain.begin(), plain.begin() + most + rest);
}

}  // namespace aes
