// Texts about the guild: its match week and its history.
#pragma once

#include <string>

struct GuildHistoryInfo;
struct GuildUserInfo;

std::string GetGuildRankPointStr(const GuildUserInfo& info, bool isOwnerGuild);
std::string GetGuildHistoryMessage(const GuildHistoryInfo& event);  // "" when there is nothing to tell
std::string GetGuildRemainTime(bool useColor);                      // what the week waits for, and how long
