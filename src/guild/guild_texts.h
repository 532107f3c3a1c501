// Texts about the guild: its match week, its history, and what its shop sells for matches.
#pragma once

#include <string>

struct GUILD_SHOP_INFO_BUFF;
struct GuildHistoryInfo;
struct GuildUserInfo;

std::string GetGuildRankPointStr(const GuildUserInfo& info, bool isOwnerGuild);
std::string GetGuildHistoryMessage(const GuildHistoryInfo& event);  // "" when there is nothing to tell
std::string GetGuildRemainTime(bool useColor);                      // what the week waits for, and how long
std::string GetGuildBuffDesc(const GUILD_SHOP_INFO_BUFF& item);     // by the guild's level
