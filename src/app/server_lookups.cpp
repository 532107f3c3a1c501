#include "app/server_lookups.h"

#include "app/game_global.h"

namespace {

struct GetChatServerInfo : BaseLoginSendPacket {
  using Reply = ReceiveGetChatServerInfo;
  int64_t senderUserKey;
  void fields(auto&& f) { FIELDS(senderUserKey); }
};

struct GetObserverServerInfo : BaseLoginSendPacket {
  using Reply = ReceiveGetObserverServerInfo;
  int64_t senderUserKey;
  void fields(auto&& f) { FIELDS(senderUserKey); }
};

struct ObserverRoomJoinCount : BaseLoginSendPacket {
  using Reply = ReceiveObserverRoomJoinCount;
  int32_t gameServerId;
  int64_t gameRoomStartTime, gameRoomId;
  void fields(auto&& f) { FIELDS(gameServerId, gameRoomStartTime, gameRoomId); }
};

}  // namespace

void ChatServerInfo::RoomInfo::ParseJson(data::JsonNode node) {
  READ(node, startRoomID, endRoomID, langType);
}

void ChatServerInfo::ParseJson(data::JsonNode node) {
  READ(node, serverID, authData, address, port);
  _lstRoomInfo.clear();
  node.readIfArray("lstChannelInfo", _lstRoomInfo);
}

const ChatServerInfo::RoomInfo* ChatServerInfo::GetRoomInfo(std::string_view langType) const {
  const auto found = std::ranges::find(_lstRoomInfo, langType, &RoomInfo::langType);
  return found == _lstRoomInfo.end() ? nullptr : &*found;
}

int32_t ChatServerInfo::GetMaxRoomID() const {
  int32_t highest = -1;
  for (const RoomInfo& rooms : _lstRoomInfo) highest = std::max(highest, rooms.endRoomID);
  return highest;
}

void ReceiveGetChatServerInfo::JsonToPacket(data::JsonNode root) {
  BaseLoginReceivePacket::JsonToPacket(root);
  READ(root, lstChatServerInfo);
}

void ReceiveGetObserverServerInfo::JsonToPacket(data::JsonNode root) {
  BaseLoginReceivePacket::JsonToPacket(root);
  root.read("observerServerInfo", chatServerInfo);
}

void ReceiveObserverRoomJoinCount::JsonToPacket(data::JsonNode root) {
  BaseLoginReceivePacket::JsonToPacket(root);
  isNoShowErrorLog = true;  // a match asks every few seconds
  READ(root, roomJoinCount);
}

namespace WebNetworkMgr {

web::Sent<ReceiveGetChatServerInfo> SendGetChatServerInfo() {
  return web::send(GetChatServerInfo{SendType::GetChatServerInfo, global().account_Seq}, web::unlocked);
}

web::Sent<ReceiveGetChatServerInfo> SendGetGuildChatServerInfo() {
  return web::send(GetChatServerInfo{SendType::GetGuildChatServerInfo, global().account_Seq}, web::unlocked);
}

web::Sent<ReceiveGetObserverServerInfo> SendGetObserverServerInfo(int64_t seq) {
  return web::send(GetObserverServerInfo{SendType::GetObserverServerInfo, seq}, web::locked);
}

web::Sent<ReceiveObserverRoomJoinCount> SendObserverRoomJoinCount(int32_t gameServerId, int64_t gameRoomId,
                                                                  int64_t gameRoomStartTime) {
  return web::send(
      ObserverRoomJoinCount{SendType::ObserverRoomJoinCount, gameServerId, gameRoomStartTime, gameRoomId},
      web::unlocked);
}

}  // namespace WebNetworkMgr
