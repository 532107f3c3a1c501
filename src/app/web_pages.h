// The web pages to which the game leads its player.
#pragma once

#include <string>

#include "platform/sdk/result.h"

namespace util {

std::string encryptedAccount();  // the player's number, as the addresses of the platform's services carry it

// Opens it in the platform's web view. On a PC the browser does: then the answer is false, and `closed` is not
// called.
bool showWebPage(const std::string& address, Tessly::Callback<> closed);

}  // namespace util
