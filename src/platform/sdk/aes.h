// AES, by OpenSSL, and the forms in which its bytes travel.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace aes {

// --- AES-128 between a text and lower-case hexadecimal digits

enum class Mode { blocks, stream };  // CBC with PKCS#7 padding; CFB with 8 bits of feedback

struct Cipher {
  // Both throw std::invalid_argument unless key and iv are 32 hexadecimal digits each.
  std::string encrypt(std::string_view plainText) const;
  std::optional<std::string> decrypt(std::string_view hex) const;  // none for what is no cipher text of it
  bool isUsable() const;

  std::string key, iv;
  Mode mode = Mode::blocks;
};

// --- AES-256 in CBC, between bytes. None unless `key` has 32 bytes and `iv` 16, and for a wrong cipher text

std::optional<std::string> encrypt256(std::string_view plain, std::string_view key, std::string_view iv);
std::optional<std::string> decrypt256(std::string_view secret, std::string_view key, std::string_view iv);
// The key is the phrase's SHA-256.
std::optional<std::string> decryptByPhrase(std::string_view base64, std::string_view phrase,
                                           std::string_view iv);

// --- bytes

std::string sha256(std::string_view bytes);
std::string randomBytes(size_t count);  // fit for a secret
std::string randomHex(size_t bytes);    // the same, as two digits for each

std::string toHex(std::string_view bytes);
std::optional<std::string> fromHex(std::string_view hex);  // an odd last digit is left out
std::string toBase64(std::string_view bytes);
std::optional<std::string> fromBase64(std::string_view text);  // blanks and line breaks do not matter

}  // namespace aes
