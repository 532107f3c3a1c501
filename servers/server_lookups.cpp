// Where the chat servers and the spectators' relay are.
#include "servers/servers.h"

namespace servers {
namespace {

boost::json::object serverAt(const WebRequest& request, Service service) {
  const Player& asker = request.player("senderUserKey");
  return {{"serverID", 1},
          {"authData", "guest-of-" + std::to_string(asker.id)},
          {"address", Servers::host},
          {"port", request.servers.port(service)}};
}

const WebAnswer chat("/login/GetChatServerInfo", [](const WebRequest& request) {
  const auto rooms = [](int first, const char* language) {
    return boost::json::object{{"startRoomID", first}, {"endRoomID", first + 9}, {"langType", language}};
  };
  boost::json::object server = serverAt(request, Service::chat);
  server["lstChannelInfo"] = boost::json::array{rooms(1, "en"), rooms(11, "kr"), rooms(21, "empty")};
  return success({{"lstChatServerInfo", boost::json::array{server}}});
});

const WebAnswer guildChat("/login/GetGuildChatServerInfo", [](const WebRequest& request) {
  return success({{"lstChatServerInfo", boost::json::array{serverAt(request, Service::guildChat)}}});
});

const WebAnswer relay("/login/GetObserverServerInfo", [](const WebRequest& request) {
  return success({{"observerServerInfo", serverAt(request, Service::relay)}});
});

const WebAnswer spectators("/login/ObserverRoomJoinCount", [](const WebRequest& request) {
  return success({{"roomJoinCount", request.servers.connections(Service::relay).size()}});
});

}  // namespace
}  // namespace servers
