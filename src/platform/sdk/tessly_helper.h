// What the addresses of the platform's web services carry.
#pragma once

#include <string>
#include <string_view>

namespace TesslyHelper {
std::string TesslyLanguage();  // the game's: "ko", "en", "vi"
}

// For the account number, with the deployment's "account_key" and "account_iv". Without them there is nobody
// who could read it, and both give an empty text.
namespace TesslyCrypto {
std::string AESEncrypt(std::string_view input);
std::string AESDecrypt(std::string_view input);  // empty for what is no such cipher text
}  // namespace TesslyCrypto
