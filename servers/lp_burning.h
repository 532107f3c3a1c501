#pragma once

namespace servers {

class Player;

// What a ranked match changes of the league points, in percent: more than usual while a ticket burns.
int burningRate(Player& player, bool isWon);

}  // namespace servers
