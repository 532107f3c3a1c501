#pragma once

namespace servers {

class Player;
void fillJackpotTicket(Player& player, bool hasWon);  // a match has ended

}  // namespace servers
