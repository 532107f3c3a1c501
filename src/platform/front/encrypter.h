// AES-256 for texts, under the deployment's "tessly_key" of 32 characters. The result is base64, and begins
// with its own random vector. Both throw for a wrong key, and for what was not enciphered with it.
#pragma once

#include <string>
#include <string_view>

namespace Encrypter {
std::string Encrypt(std::string_view szData);
std::string Decrypt(std::string_view szData);
}  // namespace Encrypter
