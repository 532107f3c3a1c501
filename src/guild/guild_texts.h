// Texts about the guild's match week.
#pragma once

#include <string>

struct GuildUserInfo;

std::string GetGuildRankPointStr(const GuildUserInfo& info, bool isOwnerGuild);
std::string GetGuildRemainTime(bool useColor);  // what the week waits for, and how long
