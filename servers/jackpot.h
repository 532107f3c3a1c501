#pragma once

namespace servers {

class Player;
void fillJackpotTicket(Player& player, bool hasWon);  // after each match

}  // namespace servers
