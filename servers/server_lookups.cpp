// Where the chat servers and the spectators' relay are.
#include "servers/servers.h"
#include "servers/world_chat.h"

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
  boost::json::array channels;
  int32_t last = 0;
  for (const char* language : WorldChat::languages) {
    const int32_t first = last + 1;
    last += WorldChat::roomsOfLanguage;
    channels.push_back({{"startRoomID", first}, {"endRoomID", last}, {"langType", language}});
  }
  boost::json::object server = serverAt(request, Service::chat);
  server["lstChannelInfo"] = std::move(channels);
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
