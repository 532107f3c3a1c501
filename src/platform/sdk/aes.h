// AES-128 between a text and lower-case hexadecimal digits.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace aes {

enum class Mode { blocks, stream };  // CBC with PKCS#7 padding; CFB with 8 bits of feedback

struct Cipher {
  // Both throw std::invalid_argument unless key and iv are 32 hexadecimal digits each.
  std::string encrypt(std::string_view plainText) const;
  std::optional<std::string> decrypt(std::string_view hex) const;  // none for what is no cipher text of it
  bool isUsable() const;

  std::string key, iv;
  Mode mode = Mode::blocks;
};

// AES-256 in CBC, keyed with the phrase's SHA-256; `iv` has 16 characters. None for what is no text of it.
std::optional<std::string> decryptByPhrase(std::string_view base64, std::string_view phrase,
                                           std::string_view iv);
std::string sha256(std::string_view bytes);

std::string toHex(std::string_view bytes);
std::optional<std::string> fromHex(std::string_view hex);  // an odd last digit is left out
std::string randomHex(size_t bytes);                       // fit for a secret

}  // namespace aes
