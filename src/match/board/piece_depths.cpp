/*
 * Gives each player's piece and pet a depth, and names the player to put in front.
 */
#include "match/board/piece_depths.h"

#include "match/core/ingame_main.h"

std::vector<PieceDepth> pieceDepths(const ingame_main& main, int64_t frontId) {
  constexpr float front = -9, viewer = -7, step = -2;
  std::vector<PieceDepth> depths;
  float next = -1;
  for (const auto& player : main._players) {
    const int64_t id = player->PlayerID();
    if (id == frontId) {
      depths.push_back({id, front, front});
    } else if (id == main.ViewerID()) {
      depths.push_back({id, viewer, viewer});
    } else {
      // The others get -1, -3, -5 in the order of the players, each pet 2 nearer than its piece.
      // Even a third one's pet, at -7, stays behind the front at -9.
      depths.push_back({id, next, next + step});
      next += step;
    }
  }
  return depths;
}

int64_t playerInFront(const ingame_main& main) {
  // Falls back to the viewer while the turn belongs to nobody in the match.
  return main.GetPlayer(main._currentTurnUserId) ? main._currentTurnUserId : main.ViewerID();
}
