// Play boxes: ranked matches bring and fill them, and keys, which grow back, open them.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/playbox_records.h"
#include "servers/player.h"

namespace servers {

// `player.state<PlayBoxes>()`
struct PlayBoxes {
  explicit PlayBoxes(Player& player);
  std::array<USER_ITEM_PLAYBOX, 4> boxes;     // by slot; the last is an event's
  std::array<USER_ITEM_PLAYBOX_KEY, 2> keys;  // plain, and an event's
};

void tellPlayBoxes(Player& player);               // nobody asks: they follow the login's last requests
void fillPlayBoxes(Player& player, bool hasWon);  // after a ranked match

}  // namespace servers
