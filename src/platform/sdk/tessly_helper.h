// The game's language and the account's number, as the platform's web services have them.
#pragma once

#include <string>
#include <string_view>

namespace TesslyHelper {
std::string TesslyLanguage();       // in addresses: "ko", "en", "vi"
std::string_view NoticeLanguage();  // the key of a notice's text: "KO", "EN"
}  // namespace TesslyHelper

// Ciphers the account number, with the deployment's "account_key" and "account_iv". Without these keys both
// functions return an empty text.
namespace TesslyCrypto {
std::string AESEncrypt(std::string_view input);
std::string AESDecrypt(std::string_view input);  // empty for what is no such cipher text
}  // namespace TesslyCrypto
