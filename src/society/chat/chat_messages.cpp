// Hands the messages of the two chat servers to the world chat and to the guild chat. Some can come from
// either server.
#include "app/guild_manager.h"
#include "app/timed_records.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "net/game/dispatch.h"
#include "net/messages/chat.h"
#include "net/messages/errors.h"
#include "society/chat/chat_manager.h"
#include "society/chat/chat_requests.h"
#include "society/chat/guild_chat_manager.h"
#include "society/chat/megaphones.h"

namespace {

using net::Line;
using net::OnMessage;

ChatManager& world() { return ChatManager::Instance(); }
GuildChatManager& guildChat() { return GuildChatManager::Instance(); }
bool isGuilds() { return net::heardOn() == Line::guildChat; }
ChatConnection& speaker() {
  return isGuilds() ? static_cast<ChatConnection&>(guildChat()) : static_cast<ChatConnection&>(world());
}

// False, with an error in the log, for a message from the chat server that may not send it.
template <class Message>
bool checkLine(Line line, const Message&) {
  if (net::heardOn() == line) return true;
  MLog::LogError("Invalid packet type: " + net::messageName(Message::ID));
  return false;
}

const OnMessage ping{[](const P_HC_PING&) { NetworkProcess::Send_CH_PONG(isGuilds()); }};
const OnMessage greeted{[](const P_HC_CONNECT_OK&) { speaker().On_HC_CONNECT_OK(); }};
const OnMessage error{[](const P_HC_ERROR& told) { speaker().On_HC_ERROR(told); }};
const OnMessage joined{[](const P_HC_JOIN_ROOM& room) {
  if (isGuilds())
    guildChat().On_HC_JOIN_ROOM();
  else
    world().On_HC_JOIN_ROOM(room);
}};
const OnMessage left{[](const P_HC_LEAVE_ROOM& room) {
  if (isGuilds())
    guildChat().On_HC_LEAVE_ROOM();
  else
    world().On_HC_LEAVE_ROOM(room);
}};

const OnMessage loggedIn{[](const P_HC_LOGIN& reply) {
  if (checkLine(Line::chat, reply)) world().On_HC_LOGIN();
}};
const OnMessage said{[](const P_HC_CHAT& line) {
  if (checkLine(Line::chat, line)) world().On_HC_CHAT(line);
}};
const OnMessage megaphone{[](const P_HC_USER_MEGAPHONE& call) {
  if (checkLine(Line::chat, call)) On_HC_USER_MEGAPHONE(call.chatData.c_str());
}};
const OnMessage achievement{[](const P_HC_NEW_MEGAPHONE& call) {
  if (checkLine(Line::chat, call)) announceAchievement(call.json.str());
}};

const OnMessage guildLoggedIn{[](const P_HC_GUILD_LOGIN& reply) {
  if (checkLine(Line::guildChat, reply)) guildChat().On_HC_GUILD_LOGIN();
}};
const OnMessage guildSaid{[](const P_HC_GUILD_CHAT& line) {
  if (checkLine(Line::guildChat, line)) guildChat().On_HC_GUILD_CHAT(line);
}};
// The player is not told when members join or leave, so nothing but the check is left to do.
const OnMessage memberCame{
    [](const P_HC_GUILD_NOTIFICATION_JOIN& news) { checkLine(Line::guildChat, news); }};
const OnMessage memberWent{
    [](const P_HC_GUILD_NOTIFICATION_LEAVE& news) { checkLine(Line::guildChat, news); }};
const OnMessage memberBanished{[](const P_HC_GUILD_NOTIFICATION_BANISH& news) {
  if (checkLine(Line::guildChat, news)) guildChat().On_HC_GUILD_NOTIFICATION_BANISH(news);
}};
const OnMessage memberOnline{[](const P_HC_GUILD_NOTIFICATION_LOGIN& news) {
  if (checkLine(Line::guildChat, news)) guildChat().On_HC_GUILD_NOTIFICATION_LOGIN(news);
}};
const OnMessage memberOffline{[](const P_HC_GUILD_NOTIFICATION_LOGOUT& news) {
  if (checkLine(Line::guildChat, news)) guildChat().On_HC_GUILD_NOTIFICATION_LOGOUT(news);
}};

// A server may be away for a while, or refuse whoever comes.
const TimedRecord connections{{.ask = connectChats, .end = [] {
                                 const bool isThere = world().isConnected() && (guildChat().isConnected() ||
                                                                                !GuildManager::IsGuildJoin());
                                 return isThere ? now() : TimedRecord::missing;
                               }}};

}  // namespace

void connectChats() {
  for (ChatConnection* const chat :
       {static_cast<ChatConnection*>(&world()), static_cast<ChatConnection*>(&guildChat())})
    if (!chat->isConnected()) chat->ConnectServer();
}
