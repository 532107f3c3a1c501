// The game's language and the account's number, as the platform's web services have them.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace TesslyHelper {
std::string_view languageCode(int32_t langType);  // of a LANGUAGE_TYPE, in addresses: "ko", "en", "vi"
std::string TesslyLanguage();                     // the code of the player's language

// The languages that notices are written in, as their keys name them, by LANGUAGE_TYPE.
inline constexpr std::array<std::string_view, 5> noticeLanguages{"KO", "EN", "JP", "CN", "TW"};
std::string_view NoticeLanguage();  // the player's; "EN" when there are none in their own
// Of a maintenance notice, which comes as a JSON object of texts by language. Empty when none can be read.
std::string noticeText(std::string_view content);
}  // namespace TesslyHelper

// Ciphers the account number, with the deployment's "account_key" and "account_iv". Without these keys both
// functions return an empty text.
namespace TesslyCrypto {
std::string AESEncrypt(std::string_view input);
std::string AESDecrypt(std::string_view input);  // empty for what is no such cipher text
}  // namespace TesslyCrypto
