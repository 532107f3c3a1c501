// The login service tells where the chat servers and the spectators' relay are.
#pragma once

#include "net/web/web_network_mgr.h"

struct ChatServerInfo {
  struct RoomInfo {
    int32_t startRoomID = 0, endRoomID = 0;
    std::string langType;
    void ParseJson(data::JsonNode node);
  };

  void ParseJson(data::JsonNode node);
  const RoomInfo* GetRoomInfo(std::string_view langType) const;  // the first; letter case counts
  bool HasLangType(std::string_view langType) const { return GetRoomInfo(langType) != nullptr; }
  int32_t GetMaxRoomID() const;  // -1 without rooms

  int32_t serverID = 0;
  std::string authData;
  std::string address;
  int32_t port = 0;
  std::vector<RoomInfo> _lstRoomInfo;
};

struct ReceiveGetChatServerInfo : BaseLoginReceivePacket {
  void JsonToPacket(data::JsonNode root) override;
  std::vector<ChatServerInfo> lstChatServerInfo;
};

struct ReceiveGetObserverServerInfo : BaseLoginReceivePacket {
  void JsonToPacket(data::JsonNode root) override;
  ChatServerInfo chatServerInfo;
};

struct ReceiveObserverRoomJoinCount : BaseLoginReceivePacket {
  void JsonToPacket(data::JsonNode root) override;
  int32_t roomJoinCount = 0;
};

namespace WebNetworkMgr {

web::Sent<ReceiveGetChatServerInfo> SendGetChatServerInfo();
web::Sent<ReceiveGetChatServerInfo> SendGetGuildChatServerInfo();  // only members of some guild ask
web::Sent<ReceiveGetObserverServerInfo> SendGetObserverServerInfo(int64_t seq);
web::Sent<ReceiveObserverRoomJoinCount> SendObserverRoomJoinCount(int32_t gameServerId, int64_t gameRoomId,
                                                                  int64_t gameRoomStartTime);

}  // namespace WebNetworkMgr
