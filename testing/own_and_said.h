#pragma once

#include <string>
#include <vector>

namespace servers {
class Player;
}

// Tells where the game's idea of its player differs from the account at the servers.
std::vector<std::string> differencesFrom(servers::Player& account);
