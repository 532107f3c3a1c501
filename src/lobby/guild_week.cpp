/*
 * Keeps the time of the last request in the game state, so that frequent calls by a guild's member
 * send only one request a minute.
 */
#include "lobby/guild_week.h"

#include "app/guild_manager.h"
#include "core/game_state.h"
#include "core/time_manager.h"
#include "net/web/web_network_mgr.h"

namespace {

struct GuildWeekAsked {
  int64_t at = 0;
};

}  // namespace

void followGuildWeek() {
  int64_t& asked = gameState<GuildWeekAsked>().at;
  if (!GuildManager::IsGuildJoin() || !guild().IsNextWeekStartTimeOver()) return;
  if (now() < asked + TimeManager::MIN_SEC) return;
  asked = now();
  guild().SendGuildSchedule(web::unlocked);
}
