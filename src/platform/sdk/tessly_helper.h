// The game's language and the account's number, as the platform's web services have them.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace TesslyHelper {
std::string_view languageCode(int32_t langType);  // of a LANGUAGE_TYPE, in addresses: "ko", "en", "vi"
std::string TesslyLanguage();                     // the code of the player's language

// As the keys of notices name it; "EN" when there are none in the player's.
std::string_view NoticeLanguage();
// Of a maintenance notice, which comes as a JSON object of texts by language. Empty when none can be read.
std::string noticeText(std::string_view content);
}  // namespace TesslyHelper

// Ciphers the account number, with the deployment's "account_key" and "account_iv". Without these keys both
// functions return an empty text.
namespace TesslyCrypto {
std::string AESEncrypt(std::string_view input);
std::string AESDecrypt(std::string_view input);  // empty for what is no such cipher text
}  // namespace TesslyCrypto
