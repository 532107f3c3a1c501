// What both mini-games do. Plays, best scores and the chosen characters stand in app/content_records.h, the
// other requests in app/mini_game_requests.h.
#pragma once

#include <functional>
#include <vector>

#include "data/records/item_base.h"
#include "data/records/mail_records.h"
#include "net/game/wire.h"

namespace minigames {

// As the reward popup lists it. The mail itself has gone to the mailbox.
REWARD_ITEM_INFO rewardRow(const USER_MAIL_INFO& mail);

}  // namespace minigames

namespace NetworkProcess {

// With the characters of `miniGames().miniGameInfo`. When a screen hears the answer, P_GC_MINIGAME_START, the
// plays that are left and the characters' times of rest have been stored from it.
net::Sent Send_CG_MINIGAME_START(int32_t miniGameType);

}  // namespace NetworkProcess
