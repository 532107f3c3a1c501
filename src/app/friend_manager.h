// Other players, as the friend service tells of them.
//
// A request's callback hears whether it succeeded. A failed one leaves its list as it was.
#pragma once

#include <map>
#include <set>

#include "core/game_state.h"
#include "data/records/web_ranking.h"
#include "engine/event.h"

struct LastSeasonRankRecord {
  std::string thisWeekKeyName, lastWeekKeyName;
  std::string thisWeekKeyName_Asset, lastWeekKeyName_Asset;
  std::string thisWeekKeyName_Ladder, lastWeekKeyName_Ladder;
  int64_t nextWeekRankTime = 0, thisWeekRankTime = 0;
};

class FriendManager {
 public:
  using Finished = std::function<void(bool success)>;
  static FriendManager& instance() { return gameState<FriendManager>(); }

  // --- friends
  // Unless it is forced it does nothing, and tells nobody, within half an hour of the last load, even if
  // that has failed.
  void LoadFriend(Finished finishCb = {}, bool forced = false, bool isLock = false);
  void SendGetAllFriendList(Finished finishCb, bool isLock);
  void SendGetFriendRecommendList(Finished finished, bool isLock);
  engine::Pending SendGetFriendRequestList(Finished finishCb, bool isLock);
  static void SendRequestFriend(int64_t receiverUserKey);

  const UserInfo* GetFriend(int64_t userKey) const { return found(_lstFriend, userKey); }
  const UserInfo* GetRecommendedFriend(int64_t userKey) const {
    return found(_lstRecommendedFriend, userKey);
  }
  const UserInfo* GetRequestedFriend(int64_t userKey) const { return found(_lstRequestedFriend, userKey); }
  const UserInfo* GetFriendByNickname(std::string_view nickName) const;  // letter case does not count
  int32_t GetFriendCount() const { return static_cast<int32_t>(_lstFriend.size()); }

  void AddFriend(const UserInfo& userInfo);
  void DeleteFriend(int64_t userKey) { drop(_lstFriend, userKey); }
  void DeleteRecommendedFriend(int64_t userKey) { drop(_lstRecommendedFriend, userKey); }
  void DeleteRequestedFriend(int64_t userKey) { drop(_lstRequestedFriend, userKey); }
  void noteAsked(int64_t userKey);  // whoever was asked for friendship is no longer recommended
  bool wasAsked(int64_t userKey) const { return asked_.contains(userKey); }
  void noteGiftSent(int64_t userKey, int64_t time);
  void noteGiftTaken(int64_t userKey);

  static bool IsLogOn(const UserInfo& user) { return user.logout_time < user.login_time; }
  void SortFriendList();

  bool knowsFriends = false,
       knowsRequests = false;                   // the lists of friends and of who asks to be one have come
  std::vector<UserInfo> _lstFriend;             // friends who are online come first, then those seen last
  std::vector<UserInfo> _lstRequestedFriend;    // players who ask for friendship; the highest level first
  std::vector<UserInfo> _lstRecommendedFriend;  // at most ten
  std::optional<UserInfo> _searchResultItemInfo;

  // --- rankings
  engine::Pending SendGetMyRankLadderInfo(Finished finishCb);
  // Beginners compete with players whom the tables invent: then no request is needed, and it ends in the
  // call.
  engine::Pending SendGetMyRankLaddertList(Finished finishCb);
  engine::Pending SendGetBestRankLaddertList(Finished finishCb);
  engine::Pending SendGetMyRankAssetInfo(Finished finishCb);
  engine::Pending SendGetRankAssetList(Finished finishCb);
  engine::Pending SendGetLastWeekRanker(Finished finishCb);

  RankInfo _RankInfoAsset;
  LadderRankInfo _RankInfoLadder;
  std::vector<UserInfo> _lstLastWeekRanker, _lstLastWeekRankerAsset;  // the best first

  // --- what is needed to draw somebody's picture, of everybody who was heard of
  const UserInfo* GetUserPic(int64_t seq) const;
  const UserInfo& UpdateUserPic(const UserInfo& user) { return dicUserPicCache_[user.userkey()] = user; }
  void UpdateUserPic(const std::vector<UserInfo>& users);

  void ClearAll() { *this = {}; }

 private:
  static const UserInfo* found(const std::vector<UserInfo>& list, int64_t userKey);
  static void drop(std::vector<UserInfo>& list, int64_t userKey);
  void listBeginners();

  int64_t lastLoadFriendTime_ = 0;
  std::set<int64_t> asked_;
  std::map<int64_t, UserInfo> dicUserPicCache_;
};
