// What the addresses of the platform's web services carry.
#pragma once

#include <string>
#include <string_view>

namespace TesslyHelper {
std::string TesslyLanguage();  // the game's: "ko", "en", "vi"
}

// Ciphers the account number, with the deployment's "account_key" and "account_iv". Without these keys both
// functions return an empty text.
namespace TesslyCrypto {
std::string AESEncrypt(std::string_view input);
std::string AESDecrypt(std::string_view input);  // empty for what is no such cipher text
}  // namespace TesslyCrypto
