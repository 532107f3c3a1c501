// What keeps a player from playing: trouble with the disk, a download or the account. These lines reach the log
// also while MLog is off, because the player shows it to those who help. So they must hold no secrets.
#pragma once

#include <string_view>

void logTrouble(std::string_view message);
