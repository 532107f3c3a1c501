// Texts about the guild: its match week and its places in rankings, its history, its dispatches, what its shop
// sells for matches, and what emblems give.
#pragma once

#include <string>

struct GUILD_EMBLEM_BUFF_INFO;
struct GUILD_SHOP_INFO_BUFF;
struct GuildHistoryInfo;
struct GuildUserInfo;

std::string GetGuildRankPointStr(const GuildUserInfo& info, bool isOwnerGuild);
std::string GetGuildHistoryMessage(const GuildHistoryInfo& event);  // "" when there is nothing to tell
std::string memberCountText(int64_t members, int64_t places);
std::string guildPlaceText(int64_t rank);        // "3rd"; "-" without a place
std::string dispatchClock(int64_t secondOfDay);  // "14:00", by the player's clock; the day is the server's
std::string GetGuildRemainTime(bool useColor);  // the next event of the guild's week, and the time until then
// The effect at the level at which it was bought, else at the guild's.
std::string GetGuildBuffDesc(const GUILD_SHOP_INFO_BUFF& item);
// "Toll discount +3"; empty without a row, and for one that names both an ability and a system buff.
std::string emblemBuffText(const GUILD_EMBLEM_BUFF_INFO* buff);
