#include "app/friend_requests.h"

#include "app/own_keys.h"
#include "core/resource_manager.h"
#include "data/records/received_json.h"

namespace {

template <class Answer>
struct OwnRequest : BaseFriendSendPacket {
  using Reply = Answer;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(userKey); }
};
using SendGetFriendRequestListPacket = OwnRequest<ReceiveGetFriendRequestListPacket>;
using SendGetUserLeagueTournamentInfoPacket = OwnRequest<ReceiveGetUserLeagueTournamentInfo>;

struct SendGetAllFriendListPacket : BaseFriendSendPacket {
  using Reply = ReceiveGetAllFriendListPacket;
  int64_t userKey;
  std::string strListPhoneBookUserKey = {};
  void fields(auto&& f) { FIELDS(userKey, strListPhoneBookUserKey); }
};

struct SendGetFriendRecommendListPacket : BaseFriendSendPacket {
  using Reply = ReceiveGetFriendRecommendListPacket;
  int32_t langType;
  void fields(auto&& f) { FIELDS(langType); }
};

struct SendRequestFriendPacket : BaseFriendSendPacket {
  using Reply = ReceiveRequestFriendPacket;
  int64_t senderUserKey, recverUserKey;
  void fields(auto&& f) { FIELDS(senderUserKey, recverUserKey); }
};

struct SendAcceptFriendPacket : BaseFriendSendPacket {
  using Reply = ReceiveAcceptFriendPacket;
  int64_t userKey, acceptUserKey;
  void fields(auto&& f) { FIELDS(userKey, acceptUserKey); }
};

struct SendDenyFriendPacket : BaseFriendSendPacket {
  using Reply = ReceiveDenyFriendPacket;
  int64_t userKey, denyUserKey;
  void fields(auto&& f) { FIELDS(userKey, denyUserKey); }
};

struct SendDeleteFriendPacket : BaseFriendSendPacket {
  using Reply = ReceiveDeleteFriendPacket;
  int64_t userKey, deleteUserKey;
  void fields(auto&& f) { FIELDS(userKey, deleteUserKey); }
};

struct SendGetUsersInfoPacket : BaseFriendSendPacket {
  using Reply = ReceiveGetUsersInfoPacket;
  int64_t userKey;
  std::string strListUserKey;
  void fields(auto&& f) { FIELDS(userKey, strListUserKey); }
};

struct SendGetUsersInfoByNickNamePacket : BaseFriendSendPacket {
  using Reply = ReceiveGetUsersInfoByNickNamePacket;
  int64_t userKey;
  std::string recverUserNickName;
  void fields(auto&& f) { FIELDS(userKey, recverUserNickName); }
};

struct SendInsertSkinDirectPacket : BaseFriendSendPacket {
  using Reply = ReceiveInsertSkinDirectPacket;
  int64_t userKey, guildSeq;
  int32_t skinID;
  void fields(auto&& f) { FIELDS(userKey, guildSeq, skinID); }
};

struct SendGetSkinDirectListPacket : BaseFriendSendPacket {
  using Reply = ReceiveGetSkinDirectListPacket;
  int64_t userKey, guildSeq;
  void fields(auto&& f) { FIELDS(userKey, guildSeq); }
};

}  // namespace

void FriendListReply::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  ParseUserInfoList(lstUserInfo, root);
}

void ReceiveAcceptFriendPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  READ(root, acceptUserKey);
}

void ReceiveDenyFriendPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  READ(root, denyUserKey, redisResult);
}

void ReceiveDeleteFriendPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  READ(root, deleteUserKey);
}

void ReceiveGetUserLeagueTournamentInfo::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("win0", winnerCount);
  root.read("win1", runnerUpCount);
}

void ReceiveInsertSkinDirectPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  READ(root, skinID);
}

void ReceiveGetSkinDirectListPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  data::each(root["skinDirectList"],
             [this](data::JsonNode skin) { lstSkinID.push_back(skin["skin_id"].toInt()); });
}

namespace WebNetworkMgr {

web::Sent<ReceiveGetAllFriendListPacket> SendGetAllFriendList(
    web::Finished<ReceiveGetAllFriendListPacket> finishCb, bool isLock) {
  return web::send(SendGetAllFriendListPacket{SendType::GetAllFriendList, ownKey()}, isLock,
                   std::move(finishCb));
}

web::Sent<ReceiveGetFriendRecommendListPacket> SendGetFriendRecommendList(
    web::Finished<ReceiveGetFriendRecommendListPacket> finishCb, bool isLock) {
  return web::send(
      SendGetFriendRecommendListPacket{SendType::GetFriendRecommendList, ResourceManager::LangType()}, isLock,
      std::move(finishCb));
}

web::Sent<ReceiveGetFriendRequestListPacket> SendGetFriendRequestList(
    web::Finished<ReceiveGetFriendRequestListPacket> finishCb, bool isLock) {
  return web::send(SendGetFriendRequestListPacket{SendType::GetFriendRequestList, ownKey()}, isLock,
                   std::move(finishCb));
}

web::Sent<ReceiveRequestFriendPacket> SendRequestFriend(web::Finished<ReceiveRequestFriendPacket> finishCb,
                                                        int64_t receiverUserKey) {
  return web::send(SendRequestFriendPacket{SendType::RequestFriend, ownKey(), receiverUserKey}, web::locked,
                   std::move(finishCb));
}

web::Sent<ReceiveAcceptFriendPacket> SendAcceptFriend(web::Finished<ReceiveAcceptFriendPacket> finishCb,
                                                      int64_t acceptUserKey) {
  return web::send(SendAcceptFriendPacket{SendType::AcceptFriend, ownKey(), acceptUserKey}, web::locked,
                   std::move(finishCb));
}

web::Sent<ReceiveDenyFriendPacket> SendDenyFriend(web::Finished<ReceiveDenyFriendPacket> finishCb,
                                                  int64_t denyUserKey) {
  return web::send(SendDenyFriendPacket{SendType::DenyFriend, ownKey(), denyUserKey}, web::locked,
                   std::move(finishCb));
}

web::Sent<ReceiveDeleteFriendPacket> SendDeleteFriend(web::Finished<ReceiveDeleteFriendPacket> finishCb,
                                                      int64_t deleteUserKey) {
  return web::send(SendDeleteFriendPacket{SendType::DeleteFriend, ownKey(), deleteUserKey}, web::locked,
                   std::move(finishCb));
}

web::Sent<ReceiveGetUsersInfoPacket> SendGetUsersInfo(web::Finished<ReceiveGetUsersInfoPacket> finishCb,
                                                      const std::string& strUserKeys, bool isLock) {
  return web::send(SendGetUsersInfoPacket{SendType::GetUsersInfo, ownKey(), strUserKeys}, isLock,
                   std::move(finishCb));
}

web::Sent<ReceiveGetUsersInfoByNickNamePacket> SendGetUsersInfoByNickName(
    web::Finished<ReceiveGetUsersInfoByNickNamePacket> finishCb, const std::string& strUserNickName) {
  return web::send(
      SendGetUsersInfoByNickNamePacket{SendType::GetUsersInfoByNickName, ownKey(), strUserNickName},
      web::locked, std::move(finishCb));
}

web::Sent<ReceiveGetUserLeagueTournamentInfo> SendGetUserLeagueTournamentInfo(
    web::Finished<ReceiveGetUserLeagueTournamentInfo> finishCb, int64_t userKey) {
  return web::send(SendGetUserLeagueTournamentInfoPacket{SendType::GetUserLeagueTournamentInfo, userKey},
                   web::locked, std::move(finishCb));
}

web::Sent<ReceiveInsertSkinDirectPacket> SendInsertSkinDirect(
    web::Finished<ReceiveInsertSkinDirectPacket> finishCb, int32_t skinID, bool isLock) {
  return web::send(SendInsertSkinDirectPacket{SendType::InsertSkinDirect, ownKey(), ownGuild(), skinID},
                   isLock, std::move(finishCb));
}

web::Sent<ReceiveGetSkinDirectListPacket> SendGetSkinDirectList(
    web::Finished<ReceiveGetSkinDirectListPacket> finishCb, bool isLock) {
  return web::send(SendGetSkinDirectListPacket{SendType::GetSkinDirectList, ownKey(), ownGuild()}, isLock,
                   std::move(finishCb));
}

}  // namespace WebNetworkMgr
