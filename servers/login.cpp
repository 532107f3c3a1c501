// The login service, and the game server from its greeting to the user's record.
#include "net/messages/login.h"

#include "net/messages/lobby.h"
#include "net/messages/packet_ids.h"
#include "net/web/web_codes.h"
#include "servers/servers.h"
#include "servers/strict.h"

namespace servers {
namespace {

using Error = PACKET_ERROR_CODE;

constexpr double secondsBetweenPings = 10, longestSilence = 30;

struct Pings {
  Clock::Timer timer = 0;
  double latency = 0;  // of the last ping, in milliseconds
  double heardAt = 0, patience = longestSilence;
};

// The token alone says who this is; the user key that comes with it is only the client's word.
const WebAnswer loginProcess("/login/LoginProcess", [](const WebRequest& request) {
  const std::string token = request.text("access_token");
  if (token.empty()) return failure(ResultType::TESSLY_ERROR_NOT_EXIST_ACCESS_TOKEN);
  const Player& player = request.servers.signIn(token);
  return success({{"account_seq", std::to_string(player.id)},
                  {"ip", Servers::host},
                  {"port", request.servers.port(Service::game)},
                  {"checksum", player.checkSum}});
});

const OnConnect greet{[](Connection& connection) {
  if (connection.service != Service::game) return;
  P_GC_CONNECT_OK greeting;
  greeting.connectedGameServerID = Servers::gameServerId;
  connection.send(greeting);
}};

// Only lively servers drop who stays silent.
void beginPings(Player& player) {
  player.state<Pings>().heardAt = player.servers.clock.running();
  player.state<Pings>().timer = player.servers.clock.every(secondsBetweenPings, [&player] {
    const Pings& pings = player.state<Pings>();
    const double silence = player.servers.clock.running() - pings.heardAt;
    if (silence > pings.patience && isLively(player.servers)) return player.connection->cut();
    P_GC_PING ping;
    ping.time = player.servers.clock.milliseconds();
    ping.accumLatency = player.state<Pings>().latency;
    player.send(ping);
  });
}

void letIn(Player& player, bool justCreated) {
  player.userInfo.logintime = player.servers.clock.now();
  beginPings(player);
  P_GC_LOGIN_USER_INFO info;
  info.createChar = justCreated;
  info.serverTime = player.servers.clock.now();
  info.userInfo = player.userInfo;
  info.walletInfo = player.wallet;
  info.equipInfo = player.equip;
  info.skillDeckInfo = player.decks;
  info.privilegeInfo = player.privilege;
  info.gameRecordInfo = player.record;
  info.inventoryCount = player.inventoryCount;
  OnUserInfo::tell(player, info);
  player.send(info);
  OnLogin::tell(player);
}

void turnAway(Connection& connection, int32_t code) {
  connection.refuse(code);
  connection.close();
}

const Answer login{[](Connection& connection, const P_CG_LOGIN& request) {
  if (request.version_CG != Packet_CG::PACKET_VERSION_CG ||
      request.version_GC != Packet_GC::PACKET_VERSION_GC)
    return turnAway(connection, Error::ERROR_PACKET_VERSION);
  if (connection.player) return turnAway(connection, Error::ERROR_ALREADY_LOGIN);
  Player* player = connection.servers.findSignedIn(request.accountSeq, request.checkSum);
  if (!player) return turnAway(connection, Error::ERROR_LOGIN_ERROR);

  if (Connection* old = player->connection) {
    turnAway(*old, Error::ERROR_ANOTHER_CLIENT_LOGIN);
    logOut(*player);
  }
  connection.player = player;
  player->connection = &connection;
  player->userInfo.snsPicURL = request.picURL;
  player->userInfo.IAPType = request.IAPType;
  if (player->kind != AccountKind::noUser) return letIn(*player, false);
  P_GC_LOGIN verdict;
  verdict.result = P_GC_LOGIN::Result::RC_CREATE_USER;
  player->send(verdict);
}};

const Answer createUser{[](Connection& connection, const P_CG_CREATE_USER& request) {
  Player* player = connection.player;
  if (!player || player->kind != AccountKind::noUser || player->checkSum != request.checkSum)
    return connection.refuse(Error::ERROR_CREATE_USER);
  player->kind = AccountKind::newPlayer;
  furnish(*player, request.itemInfoID_Char);
  if (!request.nickName.view().empty())
    player->userInfo.nickName = request.nickName;  // it can be chosen later
  letIn(*player, true);
}};

const OnLogout stopPings{[](Player& player) { player.servers.clock.cancel(player.state<Pings>().timer); }};

const Answer pong{[](Player& player, const P_CG_PONG& request) {
  Pings& pings = player.state<Pings>();
  pings.latency = double(player.servers.clock.milliseconds()) - double(request.time);
  pings.heardAt = player.servers.clock.running();
  pings.patience = longestSilence;
}};

// Before the player looks at something else, the client says for how long it may be silent.
const Answer delayedPong{[](Connection& connection, const P_CG_DELAYED_PINGPONG& request) {
  if (connection.player) connection.player->state<Pings>().patience = request.dealyedPingPong;
}};

const Answer serverTime{[](Connection& connection, const P_CG_SERVER_TIME&) {
  const Clock& clock = connection.servers.clock;
  P_GC_SERVER_TIME reply;
  reply.serverTime = clock.now();
  reply.serverMilisecondTime = clock.milliseconds();
  reply.resetTime_Gift = reply.resetTime_VeyShield = clock.tomorrow();
  connection.send(reply);
}};

}  // namespace
}  // namespace servers
