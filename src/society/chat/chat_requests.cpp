#include "society/chat/chat_requests.h"

#include "app/game_global.h"
#include "net/messages/chat.h"
#include "start/login/line_login.h"
#include "ui/lock_checks.h"

namespace {

using net::Line;

int64_t OwnerGuildSeq() { return global().OwnerInfo.guildSeq; }

template <class Request>
void say(Line line, Request request, std::string_view text) {
  if (util::refusesLongChat(text)) return;
  request.chatData = text;
  net::send(line, request);
}

}  // namespace

namespace NetworkProcess {

void Send_CH_PONG(bool isGuild) { net::send(isGuild ? Line::guildChat : Line::chat, P_CH_PONG()); }

bool Send_CH_LOGIN(std::string_view authData) { return logInAt(Line::chat, P_CH_LOGIN(), authData); }

bool Send_CH_GUILD_LOGIN(std::string_view authData) {
  return logInAt(Line::guildChat, P_CH_GUILD_LOGIN{.guildSeq = OwnerGuildSeq()}, authData);
}

void Send_CH_JOIN_ROOM(int64_t roomID) { net::send(Line::chat, P_CH_JOIN_ROOM{.roomID = roomID}); }
void Send_CH_LEAVE_ROOM(int64_t roomID) { net::send(Line::chat, P_CH_LEAVE_ROOM{.roomID = roomID}); }
void Send_CH_GUILD_JOIN_ROOM(int64_t roomID) {
  net::send(Line::guildChat, P_CH_GUILD_JOIN_ROOM{.roomID = roomID});
}

void Send_CH_CHAT(std::string_view text) { say(Line::chat, P_CH_CHAT{.guildSeq = OwnerGuildSeq()}, text); }

void Send_CH_USER_MEGAPHONE(std::string_view text) { say(Line::chat, P_CH_USER_MEGAPHONE(), text); }

void Send_CH_GUILD_CHAT(std::string_view text) {
  say(Line::guildChat, P_CH_GUILD_CHAT{.guildSeq = OwnerGuildSeq()}, text);
}

}  // namespace NetworkProcess
