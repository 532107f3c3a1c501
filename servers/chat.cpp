// The world chat's server and the guild chat's. Whoever speaks is heard by all in the same room, themselves
// included.
#include "net/messages/chat.h"

#include "data/records/rows_attendance.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "net/messages/lobby_events.h"
#include "net/web/middleware.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "servers/trade.h"
#include "servers/world_chat.h"

namespace servers {
namespace {

using Error = PACKET_ERROR_CODE;

constexpr double pingEvery = 30;  // seconds

struct Seat {
  int64_t room = 0;
};

const OnConnect greet{[](Connection& connection) {
  if (connection.service != Service::chat && connection.service != Service::guildChat) return;
  P_HC_CONNECT_OK greeting;
  greeting.connectedChatServerID = 1;
  connection.send(greeting);
}};

void ping(std::weak_ptr<Connection> at) {
  const auto connection = at.lock();
  if (!connection || !connection->isOpen()) return;
  connection->send(P_HC_PING());
  connection->servers.clock.after(pingEvery, [at] { ping(at); });
}

bool logIn(Connection& connection, int64_t accountSeq, int32_t checkSum) {
  connection.player = connection.servers.findSignedIn(accountSeq, checkSum);
  if (!connection.player) {
    connection.refuse(Error::ERROR_LOGIN_ERROR);
    return false;
  }
  connection.servers.clock.after(pingEvery, [at = connection.weak_from_this()] { ping(at); });
  return true;
}

// Who has left a guild has left its chat.
bool sits(Connection& connection) {
  const int64_t room = connection.state<Seat>().room;
  return room > 0 &&
         (connection.service != Service::guildChat || connection.player->userInfo.guildSeq == room);
}

template <class Message>
void tellRoom(Connection& from, Message message, bool tellsSender = true) {
  message.accountSeq = from.player->id;
  message.sex = from.player->userInfo.sex;
  message.nickName = from.player->userInfo.nickName;
  for (Connection* const to : from.servers.connections(from.service))
    if (sits(*to) && to->state<Seat>().room == from.state<Seat>().room && (tellsSender || to != &from))
      to->send(message);
}

template <class Message>
void say(Connection& from, const std::string& text) {
  if (!from.player || !sits(from)) return from.refuse(Error::ERROR_CHAT_JOIN_ROOM);
  Message line;
  line.chatData = text;
  line.vipGrade = vipOf(*from.player).grade;
  tellRoom(from, line);
}

void sit(Connection& connection, int64_t room) {
  connection.state<Seat>().room = room;
  P_HC_JOIN_ROOM reply;
  reply.roomID = room;
  connection.send(reply);
}

// --- the world

const Answer login{[](Connection& connection, const P_CH_LOGIN& request) {
  if (logIn(connection, request.accountSeq, request.checkSum)) connection.send(P_HC_LOGIN());
}};

const Answer join{[](Connection& connection, const P_CH_JOIN_ROOM& request) {
  if (!connection.player || request.roomID < 1 || request.roomID > WorldChat::rooms)
    return connection.refuse(Error::ERROR_CHAT_JOIN_ROOM);
  sit(connection, request.roomID);
}};

const Answer leave{[](Connection& connection, const P_CH_LEAVE_ROOM&) {
  P_HC_LEAVE_ROOM reply;
  reply.roomID = std::exchange(connection.state<Seat>().room, 0);
  if (reply.roomID == 0) return connection.refuse(Error::ERROR_CHAT_LEAVE_ROOM);
  connection.send(reply);
}};

const Answer chat{
    [](Connection& connection, const P_CH_CHAT& request) { say<P_HC_CHAT>(connection, request.chatData); }};

const Incident talk{[](Player& player) {
  const Player& stranger = player.servers.person(1);
  P_HC_CHAT line;
  line.accountSeq = stranger.id;
  line.nickName = stranger.userInfo.nickName;
  line.chatData = "Good evening! Who plays?";
  for (Connection* const to : player.servers.connections(Service::chat))
    if (to->player == &player && to->state<Seat>().room > 0) to->send(line);
}};

const Answer megaphone{[](Connection& connection, const P_CH_USER_MEGAPHONE& request) {
  if (!connection.player) return;
  P_HC_USER_MEGAPHONE call;
  call.chatData = request.chatData;
  for (Connection* const to : connection.servers.connections(Service::chat)) to->send(call);
}};

// --- the guilds

const Answer guildLogin{[](Connection& connection, const P_CH_GUILD_LOGIN& request) {
  if (!logIn(connection, request.accountSeq, request.checkSum)) return;
  if (request.guildSeq <= 0 || request.guildSeq != connection.player->userInfo.guildSeq)
    return connection.refuse(Error::ERROR_LOGIN_ERROR);
  connection.send(P_HC_GUILD_LOGIN());
}};

const Answer guildJoin{[](Connection& connection, const P_CH_GUILD_JOIN_ROOM& request) {
  if (!connection.player || request.roomID != connection.player->userInfo.guildSeq)
    return connection.refuse(Error::ERROR_CHAT_JOIN_ROOM);
  sit(connection, request.roomID);
  tellRoom(connection, P_HC_GUILD_NOTIFICATION_LOGIN(), false);
}};

const Answer guildChat{[](Connection& connection, const P_CH_GUILD_CHAT& request) {
  say<P_HC_GUILD_CHAT>(connection, request.chatData);
}};

const OnDisconnect left{[](Connection& connection) {
  if (connection.service == Service::guildChat && connection.player && sits(connection))
    tellRoom(connection, P_HC_GUILD_NOTIFICATION_LOGOUT(), false);
}};

// --- both

const Answer pong{[](Connection&, const P_CH_PONG&) {}};
// Nothing to do: each line is sent with the account's present name and grade.
const Answer changed{[](Connection&, const P_CH_USER_INFO_CHANGED&) {}};

// --- hidden words

const Answer word{[](Player& player, const P_CG_USE_CHAT_EVENT& request) {
  const CHAT_EVENT_INFO* const event = tables()._chateventList.find(request.chateventIndex);
  auto& taken = player.privilege.chatevent;
  if (!event || event->enable == 0 || request.chateventIndex < 0 ||
      request.chateventIndex >= std::ssize(taken) || taken[request.chateventIndex] != 0)
    return player.refuse(Error::ERROR_USE_CHAT_EVENT);
  taken[request.chateventIndex] = 1;
  P_GC_USE_CHAT_EVENT reply;
  reply.chateventIndex = request.chateventIndex;
  reply.userMailInfo = mail(player, event->rewardItemInfo);
  player.send(reply);
}};

}  // namespace

void announce(Servers& servers, int32_t megaphone, const std::vector<std::string>& parts) {
  P_HC_USER_MEGAPHONE call;
  call.chatData = std::to_string(megaphone);
  for (const std::string& part : parts) call.chatData.append(middleware::megaphoneDelimiter).append(part);
  for (Connection* const to : servers.connections(Service::chat)) to->send(call);
}

}  // namespace servers
