#include "app/friend_manager.h"

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "net/web/web_network_mgr.h"

namespace {

struct ReceiveGetAllFriendListPacket : BaseFriendReceivePacket {
  std::vector<UserInfo> lstUserInfo;
  void JsonToPacket(data::JsonNode root) override {
    BaseFriendReceivePacket::JsonToPacket(root);
    ParseUserInfoList(lstUserInfo, root);
  }
};

struct SendGetAllFriendListPacket : BaseFriendSendPacket {
  using Reply = ReceiveGetAllFriendListPacket;
  int64_t userKey;
  std::string strListPhoneBookUserKey = {};
  void fields(auto&& f) { FIELDS(userKey, strListPhoneBookUserKey); }
};

struct SendRequestFriendPacket : BaseFriendSendPacket {
  using Reply = BaseFriendReceivePacket;
  int64_t senderUserKey, recverUserKey;
  void fields(auto&& f) { FIELDS(senderUserKey, recverUserKey); }
};

}  // namespace

void FriendManager::LoadFriend(std::function<void()> finishCb, bool forced, bool isLock) {
  constexpr int64_t staysFresh = 30 * TimeManager::MIN_SEC;
  const bool wasLoaded = _lastLoadFriendTime != 0;  // the clock too is near 0 until the server has set it
  if (!forced && wasLoaded && TimeManager::GetCurrntUTCTime() - _lastLoadFriendTime < staysFresh) return;
  const auto finish = [finishCb = std::move(finishCb)](bool success) {
    MLog::Log(std::string("OnLoadFriendFinish: ") + (success ? "True" : "False"));
    instance()._lastLoadFriendTime = TimeManager::GetCurrntUTCTime();
    if (finishCb) finishCb();
    NetworkProcess::Send_CG_CHECK_FRIENDS_COUNT();
  };
  SendGetAllFriendList(finish, isLock);
}

void FriendManager::SendGetAllFriendList(std::function<void(bool)> finishCb, bool isLock) {
  const auto store = [finishCb = std::move(finishCb)](const auto& reply) {
    if (reply) {
      FriendManager& friends = instance();
      friends._lstFriend = reply->lstUserInfo;
      for (const UserInfo& one : friends._lstFriend) friends.UpdateUserPic(one);
      friends.SortFriendList();
    }
    if (finishCb) finishCb(static_cast<bool>(reply));
  };
  web::send(SendGetAllFriendListPacket{SendType::GetAllFriendList, GameGlobal::Instance().account_Seq},
            isLock, store);
}

void FriendManager::SendRequestFriend(int64_t receiverUserKey) {
  web::send(
      SendRequestFriendPacket{SendType::RequestFriend, GameGlobal::Instance().account_Seq, receiverUserKey},
      true);
}

const UserInfo* FriendManager::GetFriend(int64_t userKey) const {
  const auto found = std::ranges::find(_lstFriend, userKey, &UserInfo::_userkey64);
  return found == _lstFriend.end() ? nullptr : &*found;
}

void FriendManager::SortFriendList() {
  std::ranges::sort(_lstFriend, std::greater(), [](const UserInfo& one) {
    return std::tuple(IsLogOn(one), one.lastConnectTime(), std::string_view(one.nickname), ~one.userkey());
  });
}

const UserInfo* FriendManager::GetUserPic(int64_t seq) const {
  const auto found = _dicUserPicCache.find(seq);
  return found == _dicUserPicCache.end() ? nullptr : &found->second;
}
