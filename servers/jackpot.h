#pragma once

struct BATTLE_RESULT_PLAYER_INFO;

namespace servers {

class Player;
void fillJackpotTicket(Player& player, bool hasWon);  // after each match
void tellJackpot(Player& player, BATTLE_RESULT_PLAYER_INFO& result);

}  // namespace servers
