// AES-256 for texts, under the deployment's "tessly_key" of 32 characters. The result is base64, and begins
// with its own random vector. Both throw when the key has another length; `Decrypt` also throws for a text
// that was not enciphered with this key.
#pragma once

#include <string>
#include <string_view>

namespace Encrypter {
std::string Encrypt(std::string_view szData);
std::string Decrypt(std::string_view szData);
}  // namespace Encrypter
