// Invitations into guilds, and what has happened between the player and their guild while they were away.
#pragma once

#include "core/game_state.h"
#include "data/records/guild_records.h"
#include "engine/event.h"
#include "net/game/wire.h"

struct GuildEvents {
  int64_t GetLastEventSeq() const {
    return _lstGuildEventInfo.empty() ? 0 : _lstGuildEventInfo.rbegin()->first;
  }
  int32_t GetEventCount(int32_t type) const;                            // a Define::GUILD_USER_EVENT
  std::vector<USER_GUILD_EVENT_INFO> GetEventList(int32_t type) const;  // newest first
  // Removes the events, here and at the server.
  void drop(int64_t guildSeq, std::optional<int32_t> type = {});

  std::map<int64_t, USER_GUILD_EVENT_INFO> _lstGuildEventInfo;  // by their serial numbers
  int64_t thrownOutAt = 0;                                      // 0 once the player has been told
  data::Name lastLoss;                                          // the guild of which they were told last
  engine::Event<> OnFinish_GC_USER_GUILD_EVENT_LIST;            // with each page
};
inline GuildEvents& guildEvents() { return gameState<GuildEvents>(); }

namespace NetworkProcess {
net::Sent Send_CG_USER_GUILD_EVENT_LIST(int64_t lastSeq);
net::Sent Send_CG_DELETE_USER_GUILD_EVENT(int64_t seq);  // -1: all of them
}  // namespace NetworkProcess
