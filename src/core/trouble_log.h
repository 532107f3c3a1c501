// Lines about troubles that keep a player from playing: with the disk, a download or the account. They are
// logged even while MLog is off, because players show them to the support. So they must not contain secrets.
#pragma once

#include <string_view>

void logTrouble(std::string_view message);
