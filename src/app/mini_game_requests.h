// What the lobby's mini-games ask of the game server. What it tells of them is kept in app/content_records.h.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {

net::Sent Send_CG_MINIGAME_SCORE();
net::Sent Send_CG_MINIGAME_REWARD(int32_t minigame_type, int32_t step);
net::Sent Send_CG_MINIGAME_PAUSE(bool isPause);
net::Sent Send_CG_MINIGAME_END(int32_t finalStep, int32_t minigame_type);
net::Sent Send_CG_MINIGAME_RANKING();
net::Sent Send_CG_MINIGAME_RANKING_GET_REWARD();

}  // namespace NetworkProcess
