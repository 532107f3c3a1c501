#include "app/mini_game_requests.h"

#include "net/messages/mini_games.h"

namespace {

// Nobody needs this answer: the game has stopped or gone on already. Without a handler it would be logged as unhandled.
const net::OnMessage paused{[](const P_GC_MINIGAME_PAUSE&) {}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_MINIGAME_SCORE() { return net::send(P_CG_MINIGAME_SCORE()); }
net::Sent Send_CG_MINIGAME_RANKING() { return net::send(P_CG_MINIGAME_RANKING()); }
net::Sent Send_CG_MINIGAME_RANKING_GET_REWARD() { return net::send(P_CG_MINIGAME_RANKING_GET_REWARD()); }

net::Sent Send_CG_MINIGAME_REWARD(int32_t minigame_type, int32_t step) {
  return net::send(P_CG_MINIGAME_REWARD{.minigame_type = minigame_type, .step = step});
}

net::Sent Send_CG_MINIGAME_PAUSE(bool isPause) { return net::send(P_CG_MINIGAME_PAUSE{.isPause = isPause}); }

net::Sent Send_CG_MINIGAME_END(int32_t finalStep, int32_t minigame_type) {
  return net::send(P_CG_MINIGAME_END{.minigame_type = minigame_type, .finalStep = finalStep});
}

}  // namespace NetworkProcess
