#include "app/friend_manager.h"

#include "app/friend_requests.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/rank_requests.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "core/unicode.h"
#include "data/records/define.h"
#include "data/records/rows_rank.h"
#include "data/tables/data_manager.h"
#include "engine/flag_text.h"
#include "text/text_of.h"

namespace {

FriendManager& friends() { return FriendManager::instance(); }

// `keep` takes a reply that has succeeded, also one that comes late. Who waits hears only the first outcome.
template <class Reply>
web::Finished<Reply> then(FriendManager::Finished finishCb,
                          std::type_identity_t<std::function<void(Reply&)>> keep) {
  const auto waiting = std::make_shared<FriendManager::Finished>(std::move(finishCb));
  return [waiting, keep](const web::Outcome<Reply>& reply) {
    if (reply) keep(*reply);
    if (const auto told = std::exchange(*waiting, {})) told(static_cast<bool>(reply));
  };
}

void sortByRank(std::vector<UserInfo>& users) { std::ranges::stable_sort(users, {}, &UserInfo::rank); }
void sortByPoints(std::vector<UserInfo>& users) {
  std::ranges::stable_sort(users, std::greater(), &UserInfo::rankpoint);
}

void keepRanking(std::vector<UserInfo>& list, const std::vector<UserInfo>& told) {
  list = told;
  sortByRank(list);
  friends().UpdateUserPic(list);
}

// While the player's rank is being placed, they compete with invented players from the tables.
int32_t rankAmongBeginners(int64_t points) {
  const auto& others = tables()._groupRankNewbieInfoList;
  return 1 + static_cast<int32_t>(
                 std::ranges::count_if(others, [&](const auto& other) { return other.lp > points; }));
}

}  // namespace

// --- friends

void FriendManager::LoadFriend(Finished finishCb, bool forced, bool isLock) {
  constexpr int64_t staysFresh = 30 * TimeManager::MIN_SEC;
  // The difference below can't tell this, because the clock is near 0 until the server has set it.
  const bool wasLoaded = lastLoadFriendTime_ != 0;
  if (!forced && wasLoaded && now() - lastLoadFriendTime_ < staysFresh) return;
  const auto finish = [finishCb = std::move(finishCb)](bool success) {
    MLog::Log(std::string("OnLoadFriendFinish: ") + engine::flagText(success));
    friends().lastLoadFriendTime_ = now();
    if (finishCb) finishCb(success);
    NetworkProcess::Send_CG_CHECK_FRIENDS_COUNT();
  };
  SendGetAllFriendList(finish, isLock);
}

void FriendManager::SendGetAllFriendList(Finished finishCb, bool isLock) {
  WebNetworkMgr::SendGetAllFriendList(
      then<ReceiveGetAllFriendListPacket>(std::move(finishCb),
                                          [](auto& reply) {
                                            friends().knowsFriends = true;
                                            friends()._lstFriend = reply.lstUserInfo;
                                            friends().UpdateUserPic(reply.lstUserInfo);
                                            friends().SortFriendList();
                                          }),
      isLock);
}

void FriendManager::SendGetFriendRecommendList(Finished finished, bool isLock) {
  const auto keep = [](ReceiveGetFriendRecommendListPacket& reply) {
    constexpr size_t most = 10;
    std::vector<UserInfo>& list = friends()._lstRecommendedFriend;
    list.clear();
    for (const UserInfo& user : reply.lstUserInfo) {
      if (list.size() == most) break;
      const int64_t key = user.userkey();
      if (!friends().GetFriend(key) && !friends().wasAsked(key) && !global().IsOwner(key))
        list.push_back(user);
    }
    friends().UpdateUserPic(list);
    std::ranges::stable_sort(list, std::greater(), &UserInfo::logout_time);
  };
  WebNetworkMgr::SendGetFriendRecommendList(
      then<ReceiveGetFriendRecommendListPacket>(std::move(finished), keep), isLock);
}

engine::Pending FriendManager::SendGetFriendRequestList(Finished finishCb, bool isLock) {
  const auto keep = [](ReceiveGetFriendRequestListPacket& reply) {
    friends().knowsRequests = true;
    std::vector<UserInfo>& list = friends()._lstRequestedFriend;
    list = reply.lstUserInfo;
    friends().UpdateUserPic(list);
    std::ranges::sort(list, {}, [](const UserInfo& user) {
      return std::pair(-tables().ExpToUserLevel(user.exp), user.userkey());
    });
  };
  return WebNetworkMgr::SendGetFriendRequestList(
      then<ReceiveGetFriendRequestListPacket>(std::move(finishCb), keep), isLock);
}

void FriendManager::SendRequestFriend(int64_t receiverUserKey) {
  const auto note = [receiverUserKey](const auto& reply) {
    if (reply) friends().noteAsked(receiverUserKey);
  };
  WebNetworkMgr::SendRequestFriend(note, receiverUserKey);
}

void FriendManager::noteAsked(int64_t userKey) {
  asked_.insert(userKey);
  DeleteRecommendedFriend(userKey);
}

const UserInfo* FriendManager::GetFriendByNickname(std::string_view nickName) const {
  const std::u32string wanted = lowered(nickName);
  const auto one = std::ranges::find_if(
      _lstFriend, [&](const UserInfo& user) { return lowered(user.nickname) == wanted; });
  return one == _lstFriend.end() ? nullptr : &*one;
}

void FriendManager::AddFriend(const UserInfo& userInfo) {
  if (GetFriend(userInfo.userkey()))
    return MLog::LogError("already friend. userkey: " + std::to_string(userInfo.userkey()));
  _lstFriend.push_back(UpdateUserPic(userInfo));
  SortFriendList();
}

void FriendManager::noteGiftSent(int64_t userKey, int64_t time) {
  for (UserInfo& user : _lstFriend)
    if (user.userkey() == userKey) user.lastSendGPTime = time;
}

void FriendManager::noteGiftTaken(int64_t userKey) {
  for (UserInfo& user : _lstFriend)
    if (user.userkey() == userKey) user.received = false;
}

void FriendManager::SortFriendList() {
  std::ranges::sort(_lstFriend, std::greater(), [](const UserInfo& one) {
    return std::tuple(IsLogOn(one), one.lastConnectTime(), lowered(one.nickname), ~one.userkey());
  });
}

const UserInfo* FriendManager::found(const std::vector<UserInfo>& list, int64_t userKey) {
  const auto one = std::ranges::find(list, userKey, &UserInfo::_userkey64);
  return one == list.end() ? nullptr : &*one;
}

void FriendManager::drop(std::vector<UserInfo>& list, int64_t userKey) {
  if (const auto one = std::ranges::find(list, userKey, &UserInfo::_userkey64); one != list.end())
    list.erase(one);
}

// --- rankings

engine::Pending FriendManager::SendGetMyRankLadderInfo(Finished finishCb) {
  const int64_t week = gameState<LastSeasonRankRecord>().thisWeekRankTime;
  const auto keep = [week](ReceiveGetUserLadderGroupRankInfoPacket& reply) {
    DataManager::get().LoadGroupRankRewardInfo(week);
    LadderRankInfo& held = friends()._RankInfoLadder;
    const LadderRankInfo& told = reply.ladderRankInfo;
    held._received = true;
    held.curWeekLadderGrade = told.curWeekLadderGrade;
    held.curWeekLadderGroup = told.curWeekLadderGroup;
    held.curWeekLadderPoint = told.curWeekLadderPoint;
    held.curWeekLadderRank =
        told.curWeekLadderGrade == Define::RANK_LADDER_GROUP_GRADE::RANK_LADDER_GROUP_BATCH
            ? rankAmongBeginners(told.curWeekLadderPoint)
            : told.curWeekLadderRank;
  };
  return web::send(SendGetUserLadderGroupRankInfoPacket{.userKey = global().account_Seq}, web::locked,
                   then<ReceiveGetUserLadderGroupRankInfoPacket>(std::move(finishCb), keep));
}

engine::Pending FriendManager::SendGetMyRankLaddertList(Finished finishCb) {
  const USER_GAME_RECORD& record = global().gameRecordInfo;
  if (record.ladder_grade == Define::RANK_LADDER_GROUP_GRADE::RANK_LADDER_GROUP_BATCH) {
    listBeginners();
    if (finishCb) finishCb(true);
    return {};
  }
  const auto keep = [](ReceiveGetGroupLadderRankListPacket& reply) {
    keepRanking(friends()._RankInfoLadder.lstUserInfoMy, reply.lstUserInfo);
  };
  return web::send(
      SendGetLadderGroupRankListPacket{.ladderGrade = record.ladderType, .ladderGroup = record.ladderSeason},
      web::locked, then<ReceiveGetGroupLadderRankListPacket>(std::move(finishCb), keep));
}

void FriendManager::listBeginners() {
  std::vector<UserInfo>& list = _RankInfoLadder.lstUserInfoMy;
  list.clear();
  int64_t key = -10'000;  // no account has a negative one
  for (const RANK_LADDER_GROUP_NEWBIE_INFO& row : tables()._groupRankNewbieInfoList) {
    UserInfo& user = list.emplace_back();
    user.userkey(key++);
    user.rankpoint = row.lp;
    user.nickname = text::of(row.nick.view());
    user.picture_reject_flag = true;
    user.iteminfo_char_ID = row.charID;
  }
  const int64_t vipExp = global().privilegeInfo.vip_exp;
  list.push_back(
      UserInfo::CreateLadderOwner(global().OwnerInfo, global().gameRecordInfo, vipExp, _RankInfoLadder));
  sortByPoints(list);
  for (size_t place = 0; place < list.size(); ++place) {
    const bool sharesRank = place > 0 && list[place].rankpoint == list[place - 1].rankpoint;
    list[place].rank = sharesRank ? list[place - 1].rank : static_cast<int32_t>(place + 1);
  }
}

engine::Pending FriendManager::SendGetBestRankLaddertList(Finished finishCb) {
  const auto keep = [](ReceiveGetGroupLadderRankListPacket& reply) {
    keepRanking(friends()._RankInfoLadder.lstUserInfoBest, reply.lstUserInfo);
  };
  constexpr int32_t best = 1, allGroups = 0;
  return web::send(SendGetLadderGroupRankListPacket{.ladderGrade = best, .ladderGroup = allGroups},
                   web::locked, then<ReceiveGetGroupLadderRankListPacket>(std::move(finishCb), keep));
}

engine::Pending FriendManager::SendGetMyRankAssetInfo(Finished finishCb) {
  const auto keep = [](ReceiveGetMyAssetRankInfoPacket& reply) {
    RankInfo& held = friends()._RankInfoAsset;
    held._received = true;
    for (const auto& [own, told] : {std::pair(&held.curWeekMyInfo, &reply.curWeekMyInfo),
                                    std::pair(&held.lastWeekMyInfo, &reply.lastWeekMyInfo)}) {
      own->rank = told->rank;
      own->rankpoint = told->rankpoint;
    }
    held.lastRankName = reply.lastRankName;
    held.thisWeekTime = reply.thisWeekTime;
    held.nextWeekTime = reply.nextWeekTime;
  };
  return web::send(SendGetMyAssetRankInfoPacket{.userKey = global().account_Seq}, web::locked,
                   then<ReceiveGetMyAssetRankInfoPacket>(std::move(finishCb), keep));
}

engine::Pending FriendManager::SendGetRankAssetList(Finished finishCb) {
  const auto keep = [](ReceiveGetAssetRankListPacket& reply) {
    friends()._RankInfoAsset.rate = reply.rate;
    keepRanking(friends()._RankInfoAsset.lstUserInfo, reply.lstUserInfo);
  };
  return web::send(SendGetAssetRankListPacket(), web::locked,
                   then<ReceiveGetAssetRankListPacket>(std::move(finishCb), keep));
}

engine::Pending FriendManager::SendGetLastWeekRanker(Finished finishCb) {
  const auto keep = [](ReceiveGetLastWeekRankerPacket& reply) {
    friends()._lstLastWeekRanker = std::move(reply.lstLastWeekSeasonRanker);
    friends()._lstLastWeekRankerAsset = std::move(reply.lstLastWeekAssetRanker);
    sortByPoints(friends()._lstLastWeekRanker);
    sortByPoints(friends()._lstLastWeekRankerAsset);
  };
  return web::send(SendGetLastWeekRankerPacket(), web::unlocked,
                   then<ReceiveGetLastWeekRankerPacket>(std::move(finishCb), keep));
}

// --- pictures

const UserInfo* FriendManager::GetUserPic(int64_t seq) const {
  const auto found = dicUserPicCache_.find(seq);
  return found == dicUserPicCache_.end() ? nullptr : &found->second;
}

void FriendManager::UpdateUserPic(const std::vector<UserInfo>& users) {
  for (const UserInfo& user : users) UpdateUserPic(user);
}
