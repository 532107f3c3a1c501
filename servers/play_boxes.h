// Play boxes: each ranked match fills them and, once the player is placed, brings another one while there is
// room. They are opened with keys, which come back with time.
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

void tellPlayBoxes(Player& player);               // the client never asks for them
void fillPlayBoxes(Player& player, bool hasWon);  // after a ranked match

}  // namespace servers
