/*
 * Looks for a guild by its own name or its master's through GuildManager, which keeps the result.
 */
#include "guild/shared/guild_search.h"

#include "app/guild_manager.h"
#include "engine/text_parts.h"
#include "ui/popup_manager.h"

engine::Task<bool> searchGuild(std::string typed, bool isGuildName) {
  if (engine::trimmed(typed).empty()) co_return false;
  GuildManager& guilds = GuildManager::instance();
  const bool isAnswered = isGuildName ? co_await guilds.SendGuildSearchByGuildName(typed)
                                      : co_await guilds.SendGuildSearchByMasterName(typed);
  // Only an answered search can say that there is none. One that failed shows no toast here, yet
  // still returns true.
  if (isAnswered && !guilds._searchResultGuildInfo) PopupManager::ShowToastID("GUILD_SEARCH_NONE");
  co_return true;
}
