#pragma once

#include <string>
#include <vector>

namespace servers {
class Player;
}

// Where the game's idea of its player differs from the account at the servers.
std::vector<std::string> differencesFrom(servers::Player& account);
