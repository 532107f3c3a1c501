// What is asked of the two chat servers.
#pragma once

#include <cstdint>
#include <string_view>

namespace NetworkProcess {

void Send_CH_PONG(bool isGuild);

// False for a key that is too long; it is logged.
bool Send_CH_LOGIN(std::string_view authData);
bool Send_CH_GUILD_LOGIN(std::string_view authData);

void Send_CH_JOIN_ROOM(int64_t roomID);
void Send_CH_LEAVE_ROOM(int64_t roomID);
void Send_CH_GUILD_JOIN_ROOM(int64_t roomID);

// A text that is too long is not sent, and the player is told.
void Send_CH_CHAT(std::string_view text);
void Send_CH_USER_MEGAPHONE(std::string_view text);
void Send_CH_GUILD_CHAT(std::string_view text);

}  // namespace NetworkProcess
