// What a player who cannot play has to show: of the disk, a download or the account. It reaches the log also
// while that of MLog is off, so it must hold no secrets.
#pragma once

#include <string_view>

void logTrouble(std::string_view message);
