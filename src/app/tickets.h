// The player's tickets for draws and raids. They are kept here because the common dialogs show them; the
// features that own them store them.
#pragma once

#include "core/game_state.h"
#include "data/records/account_progress.h"
#include "data/records/mode_presets.h"

struct GACHA_TICKET_INFO;

struct Tickets {
  std::vector<USER_GACHA_TICKET_INFO> gacha;
  USER_GUILD_RAID_INFO UserGuildRaidInfo;

  int32_t GachaTicketCount(int32_t mallIndex, int32_t gachaId) const {
    for (const USER_GACHA_TICKET_INFO& held : gacha)
      if (held.gachaType == mallIndex && held.gachaID == gachaId) return held.ticketCount;
    return 0;
  }
};
inline Tickets& tickets() { return gameState<Tickets>(); }

const GACHA_TICKET_INFO* ticketForDraw(int32_t mallIndex, int32_t gachaId);  // null when no ticket pays it
