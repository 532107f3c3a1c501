// How long the buffs on a block last.
#pragma once

#include <vector>

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"

// A turn of the player who has caused them is over. A buff with a count below 0 lasts until somebody takes it
// away; one that comes to 0 is over.
inline void passTurnOf(int64_t playerId, std::vector<BUFF_INFO>& buffs) {
  for (BUFF_INFO& buff : buffs)
    if (buff.triggerPlayerId == playerId && buff.remainTurnCount > 0) --buff.remainTurnCount;
}

// Whether a buff ends when its block is left by its owner. It stays on one that is taken over. Players see the
// tolls by this, and the server charges them by it.
inline bool endsWithOwner(const BUFF_INFO& buff) {
  const bool staysWhileCounting =
      buff.buffType == BUFF_TYPE::BFT_RESERVED_GET || buff.buffType == BUFF_TYPE::BFT_RESERVED_GET_2 ||
      buff.buffType == BUFF_TYPE::BFT_PASS_BLOCK_CURSE_CHARM || buff.buffType == BUFF_TYPE::BFT_MAGIC_CAP ||
      buff.buffType == BUFF_TYPE::BFT_MAGIC_CAP_MAX_TOLL;
  return !buff.isImmortal && !(staysWhileCounting && buff.remainTurnCount != 0);
}
