// The web pages to which the game leads its player.
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "platform/sdk/result.h"

namespace util {

std::string encryptedAccount();  // the player's number, as the addresses of the platform's services carry it

// The one in the player's language, out of those by LANGUAGE_TYPE; the later languages have the English one.
// Empty when there is none, which the tables may also write as "-1".
std::string_view addressInOwnLanguage(const std::array<std::string_view, 5>& addresses);

// Opens it in the platform's web view. On a PC the browser does: then the answer is false, and `closed` is not
// called.
bool showWebPage(const std::string& address, Tessly::Callback<> closed);

}  // namespace util
