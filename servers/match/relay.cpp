// The spectators' relay. Any hosted match can be watched, as it runs or from its beginning.
#include "net/messages/observer.h"
#include "servers/match/hosted_match.h"
#include "servers/match/recording.h"
#include "servers/match/standing_landmarks.h"
#include "servers/servers.h"

namespace servers {
namespace {

using Error = PACKET_ERROR_CODE;

struct Spectator {
  bool fromBeginning = false;
  std::shared_ptr<const Recording> room;
};

const Recording* roomOf(Connection& connection) { return connection.state<Spectator>().room.get(); }

const OnConnect greet{[](Connection& connection) {
  if (connection.service == Service::relay) connection.send(P_OC_CONNECT_OK());
}};

const Answer login{[](Connection& connection, const P_CO_LOGIN& request) {
  connection.player = connection.servers.findSignedIn(request.accountSeq, request.checkSum);
  if (!connection.player) return connection.refuse(Error::ERROR_LOGIN_ERROR);
  connection.state<Spectator>().fromBeginning = request.startReplayFromBeginning;
  connection.send(P_OC_LOGIN());
}};

const Answer join{[](Connection& connection, const P_CO_JOIN_ROOM& request) {
  Spectator& spectator = connection.state<Spectator>();
  const auto& rooms = connection.servers.state<Recordings>().byRoom;
  const auto found = rooms.find(request.gameRoomID);
  if (!connection.player || found == rooms.end() ||
      found->second->roomStartTime != request.gameRoomStartTime ||
      (found->second->match.expired() && !spectator.fromBeginning))
    return connection.refuse(Error::ERROR_OBSERVER_JOIN_ROOM);
  spectator.room = found->second;
  connection.send(P_OC_JOIN_ROOM());
}};

void sendOut(Connection& connection, bool isBreak) {
  connection.state<Spectator>().room.reset();
  P_OC_LEAVE_ROOM reply;
  reply.isBreak = isBreak;
  connection.send(reply);
}

const Answer leave{[](Connection& connection, const P_CO_LEAVE_ROOM&) { sendOut(connection, false); }};

const Answer roomInfo{[](Connection& connection, const P_CO_INGAME_ROOM_INFO&) {
  if (!roomOf(connection)) return connection.refuse(Error::ERROR_OBSERVER_INGAME_ROOM_INFO);
  for (const auto& message : roomOf(connection)->announcement) connection.sendBytes(message);
}};

const Answer snapshot{[](Connection& connection, const P_CO_INGAME_CONTINUE_DATA&) {
  const Recording* room = roomOf(connection);
  if (!room) return connection.refuse(Error::ERROR_OBSERVER_INGAME_CONTINUE_DATA);
  const auto match = room->match.lock();
  if (connection.state<Spectator>().fromBeginning)
    connection.send(room->beginning);
  else if (match && !match->IsOver()) {
    connection.send(match->snapshotForSpectators());
    for (const auto& landmark : standingLandmarks(*room)) connection.send(landmark);
  } else
    return sendOut(connection, true);
  connection.send(P_OC_CONTINUE_DATA_END());
}};

const Answer pull{[](Connection& connection, const P_CO_INGAME_DATA& request) {
  const Recording* room = roomOf(connection);
  if (!room) return;  // the spectator has just left
  auto next = room->messages.upper_bound(request.seq);
  if (next == room->messages.end()) return connection.refuse(Error::ERROR_OBSERVER_INGAME_DATA);
  constexpr int batch = 100;
  for (int sent = 0; sent < batch && next != room->messages.end(); ++sent)
    connection.sendBytes(next++->second);
  connection.send(P_OC_INGAME_DATA_END());
}};

// --- talk, to all who watch the same match

template <class Message>
void share(Connection& from, Message message) {
  if (!roomOf(from)) return;
  message.accountSeq = from.player->id;
  message.nickName = from.player->userInfo.nickName;
  message.sex = from.player->userInfo.sex;
  for (Connection* to : from.servers.connections(Service::relay))
    if (roomOf(*to) == roomOf(from)) to->send(message);
}

const Answer chat{[](Connection& connection, const P_CO_CHAT& request) {
  P_OC_CHAT line;
  line.chatData = request.chatData;
  share(connection, line);
}};

const Answer emoticon{[](Connection& connection, const P_CO_EMOTICON& request) {
  P_OC_EMOTICON cheer;
  cheer.emoticon = request.emoticon;
  share(connection, cheer);
}};

}  // namespace
}  // namespace servers
