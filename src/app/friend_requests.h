// What the friend service is asked: who is a friend, who wants to be one, and who somebody is.
#pragma once

#include "data/records/web_user.h"
#include "net/web/web_network_mgr.h"

struct FriendListReply : BaseFriendReceivePacket {
  std::vector<UserInfo> lstUserInfo;
  void JsonToPacket(data::JsonNode root) override;
};
struct ReceiveGetAllFriendListPacket : FriendListReply {};
struct ReceiveGetFriendRecommendListPacket : FriendListReply {};
struct ReceiveGetFriendRequestListPacket : FriendListReply {};
struct ReceiveGetUsersInfoPacket : FriendListReply {};
struct ReceiveGetUsersInfoByNickNamePacket : FriendListReply {};

struct ReceiveRequestFriendPacket : BaseFriendReceivePacket {};

struct ReceiveAcceptFriendPacket : BaseFriendReceivePacket {
  int64_t acceptUserKey = 0;
  void JsonToPacket(data::JsonNode root) override;
};
struct ReceiveDenyFriendPacket : BaseFriendReceivePacket {
  int64_t denyUserKey = 0;
  int32_t redisResult = 0;
  void JsonToPacket(data::JsonNode root) override;
};
struct ReceiveDeleteFriendPacket : BaseFriendReceivePacket {
  int64_t deleteUserKey = 0;
  void JsonToPacket(data::JsonNode root) override;
};

struct ReceiveGetUserLeagueTournamentInfo : BaseFriendReceivePacket {
  int32_t winnerCount = 0, runnerUpCount = 0;
  void JsonToPacket(data::JsonNode root) override;
};

struct ReceiveInsertSkinDirectPacket : BaseFriendReceivePacket {
  int32_t skinID = 0;
  void JsonToPacket(data::JsonNode root) override;
};
struct ReceiveGetSkinDirectListPacket : BaseFriendReceivePacket {
  std::vector<int32_t> lstSkinID;
  void JsonToPacket(data::JsonNode root) override;
};

namespace WebNetworkMgr {

web::Sent<ReceiveGetAllFriendListPacket> SendGetAllFriendList(
    web::Finished<ReceiveGetAllFriendListPacket> finishCb, bool isLock);
web::Sent<ReceiveGetFriendRecommendListPacket> SendGetFriendRecommendList(
    web::Finished<ReceiveGetFriendRecommendListPacket> finishCb, bool isLock);
web::Sent<ReceiveGetFriendRequestListPacket> SendGetFriendRequestList(
    web::Finished<ReceiveGetFriendRequestListPacket> finishCb, bool isLock);
web::Sent<ReceiveRequestFriendPacket> SendRequestFriend(web::Finished<ReceiveRequestFriendPacket> finishCb,
                                                        int64_t receiverUserKey);
web::Sent<ReceiveAcceptFriendPacket> SendAcceptFriend(web::Finished<ReceiveAcceptFriendPacket> finishCb,
                                                      int64_t acceptUserKey);
web::Sent<ReceiveDenyFriendPacket> SendDenyFriend(web::Finished<ReceiveDenyFriendPacket> finishCb,
                                                  int64_t denyUserKey);
web::Sent<ReceiveDeleteFriendPacket> SendDeleteFriend(web::Finished<ReceiveDeleteFriendPacket> finishCb,
                                                      int64_t deleteUserKey);
// Lists players' numbers as "11,22,33,". Those below 1 stand for nobody, and are left out.
std::string userKeys(const auto& people, auto accountOf) {
  std::string keys;
  for (const auto& one : people)
    if (const int64_t account = std::invoke(accountOf, one); account > 0)
      keys += std::to_string(account) + ',';
  return keys;
}
// `strUserKeys` is a number, or a list of `userKeys`.
web::Sent<ReceiveGetUsersInfoPacket> SendGetUsersInfo(web::Finished<ReceiveGetUsersInfoPacket> finishCb,
                                                      const std::string& strUserKeys, bool isLock);
web::Sent<ReceiveGetUsersInfoByNickNamePacket> SendGetUsersInfoByNickName(
    web::Finished<ReceiveGetUsersInfoByNickNamePacket> finishCb, const std::string& strUserNickName);
web::Sent<ReceiveGetUserLeagueTournamentInfo> SendGetUserLeagueTournamentInfo(
    web::Finished<ReceiveGetUserLeagueTournamentInfo> finishCb, int64_t userKey);

// The guild's skins whose entrance the player has seen.
web::Sent<ReceiveInsertSkinDirectPacket> SendInsertSkinDirect(
    web::Finished<ReceiveInsertSkinDirectPacket> finishCb, int32_t skinID, bool isLock);
web::Sent<ReceiveGetSkinDirectListPacket> SendGetSkinDirectList(
    web::Finished<ReceiveGetSkinDirectListPacket> finishCb, bool isLock);

}  // namespace WebNetworkMgr
