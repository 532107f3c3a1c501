// Other players, as the friend service tells of them.
#pragma once

#include <map>

#include "core/game_state.h"
#include "data/records/web_user.h"

class FriendManager {
 public:
  static FriendManager& instance() { return gameState<FriendManager>(); }

  // Unless it is forced it does nothing, and tells nobody, within half an hour of the last load. A load that
  // fails leaves the list as it was.
  void LoadFriend(std::function<void()> finishCb = {}, bool forced = false, bool isLock = false);
  void SendGetAllFriendList(std::function<void(bool success)> finishCb, bool isLock);
  static void SendRequestFriend(int64_t receiverUserKey);

  const UserInfo* GetFriend(int64_t userKey) const;
  static bool IsLogOn(const UserInfo& user) { return user.logout_time < user.login_time; }
  void SortFriendList();

  // What is needed to draw somebody's picture, of everybody who was heard of.
  const UserInfo* GetUserPic(int64_t seq) const;
  void UpdateUserPic(const UserInfo& user) { _dicUserPicCache[user.userkey()] = user; }

  std::vector<UserInfo> _lstFriend;  // who is online first, then by when they were last seen
  std::vector<UserInfo> _lstLastWeekRanker, _lstLastWeekRankerAsset;  // the best first

 private:
  int64_t _lastLoadFriendTime = 0;
  std::map<int64_t, UserInfo> _dicUserPicCache;
};
