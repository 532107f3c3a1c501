// What is asked of the two chat servers. Those that answer whether they were sent have told the player why
// not.
#pragma once

#include <cstdint>
#include <string_view>

namespace NetworkProcess {

bool Send_CH_PONG(bool isGuild);
bool Send_CH_LOGIN(std::string_view authData);
bool Send_CH_GUILD_LOGIN(std::string_view authData);
bool Send_CH_JOIN_ROOM(int64_t roomID);
bool Send_CH_LEAVE_ROOM(int64_t roomID);
bool Send_CH_GUILD_JOIN_ROOM(int64_t roomID);
bool Send_CH_CHAT(std::string_view text);
bool Send_CH_USER_MEGAPHONE(std::string_view text);
bool Send_CH_GUILD_CHAT(std::string_view text);

}  // namespace NetworkProcess
