#include "society/chat/chat_requests.h"

#include "app/game_global.h"
#include "data/records/names.h"
#include "net/messages/chat.h"
#include "start/login/line_login.h"
#include "ui/lock_checks.h"

namespace {

using net::Line;

int64_t OwnerGuildSeq() { return global().OwnerInfo.guildSeq; }

template <class Request>
void sendRoom(Line line, int64_t roomID) {
  Request request;
  request.roomID = roomID;
  net::send(line, request);
}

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
  P_CH_GUILD_LOGIN request;
  request.guildSeq = OwnerGuildSeq();
  return logInAt(Line::guildChat, request, authData);
}

void Send_CH_JOIN_ROOM(int64_t roomID) { sendRoom<P_CH_JOIN_ROOM>(Line::chat, roomID); }
void Send_CH_LEAVE_ROOM(int64_t roomID) { sendRoom<P_CH_LEAVE_ROOM>(Line::chat, roomID); }
void Send_CH_GUILD_JOIN_ROOM(int64_t roomID) { sendRoom<P_CH_GUILD_JOIN_ROOM>(Line::guildChat, roomID); }

void Send_CH_CHAT(std::string_view text) {
  P_CH_CHAT request;
  request.guildSeq = OwnerGuildSeq();
  say(Line::chat, request, text);
}

void Send_CH_USER_MEGAPHONE(std::string_view text) { say(Line::chat, P_CH_USER_MEGAPHONE(), text); }

void Send_CH_GUILD_CHAT(std::string_view text) {
  P_CH_GUILD_CHAT request;
  request.guildSeq = OwnerGuildSeq();
  say(Line::guildChat, request, text);
}

}  // namespace NetworkProcess
