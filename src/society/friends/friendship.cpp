#include "society/friends/friendship.h"

#include "app/friend_requests.h"
#include "app/player_status.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "missions/board/mission_manager.h"
#include "net/messages/friends.h"
#include "rules/alert_marks.h"
#include "session/disconnect.h"
#include "ui/popup_manager.h"

namespace {

FriendManager& known() { return FriendManager::instance(); }

// The lists change with the service's answer, wherever the player is by then.
void tellChange() {
  friendship().changed();
  marksChanged()();
}

void tellOf(std::string_view key, const UserInfo& user) { PopupManager::ShowToastID(key, {user.nickname}); }

// Not while the popup about a lost connection is open: after it all lists are loaded anew.
template <class Reply>
bool counts(const web::Outcome<Reply>& reply) {
  return reply && !connection()._showDisconnectPopup;
}

// A list that led to a refusal is out of date: who asked has withdrawn, or a friend has left. And where no answer came,
// the player is told to look whether it has worked.
void reload() {
  if (connection()._showDisconnectPopup) return;
  const auto told = [](bool) { tellChange(); };
  known().SendGetFriendRequestList(told, web::unlocked);
  known().LoadFriend(told, true, web::unlocked);
}

const UserInfo* loggedIfMissing(const UserInfo* user, int64_t key) {
  if (!user) MLog::LogError("get userinfo failed. : " + std::to_string(key));
  return user;
}

const MarkSource requests{Mark::friends, [] { return !known()._lstRequestedFriend.empty(); }};

const net::OnMessage sent{[](const P_GC_SEND_FRIEND_SPOINT& reply) {
  known().noteGiftSent(reply.friend_accountSeq, reply.sendTime);
}};

const net::OnMessage received{
    [](const P_GC_RECEIVE_FRIEND_SPOINT& reply) { known().noteGiftTaken(reply.friend_accountSeq); }};

const net::OnMessage recommended{[](const P_GC_RECOMMEND_USER&) {
  const std::string name = std::exchange(friendship().Recommender_nick_name, {});
  PopupManager::ShowToastID("RECOMMEND_REGISTER", {name});
}};

}  // namespace

namespace friends {

Refusal whyNotAdd(int64_t userKey) {
  if (known().GetFriend(userKey)) return Refusal::toast("r_account_error_3");
  const int64_t most = setting(GLOBAL_DATA::MAX_FRIEND_COUNT);
  return known().GetFriendCount() >= most ? Refusal::toast("r_account_error_4") : Refusal();
}

void request(const UserInfo& user, std::function<void()> sent) {
  WebNetworkMgr::SendRequestFriend(
      [user, sent = std::move(sent)](const auto& reply) {
        if (!counts(reply)) return reload();
        tellOf("COMMUNITY_REQUEST_FRIEND", user);
        if (auto& found = known()._searchResultItemInfo; found && found->userkey() == user.userkey())
          found.reset();
        known().noteAsked(user.userkey());
        missionManager().Send_CG_NOTICE_USER_MISSION(Define::MISSION_LOG_TYPE::MLT_REQ_FRIEND);
        tellChange();
        if (sent) sent();
      },
      user.userkey());
}

void accept(const UserInfo& user) {
  WebNetworkMgr::SendAcceptFriend(
      [](const auto& reply) {
        if (!counts(reply)) return reload();
        const int64_t key = reply->acceptUserKey;
        if (const UserInfo* asked = loggedIfMissing(known().GetRequestedFriend(key), key)) {
          const UserInfo added = *asked;
          known().DeleteRequestedFriend(key);
          known().AddFriend(added);
          tellOf("COMMUNITY_ACCEPT_FRIEND", added);
        }
        tellChange();
      },
      user.userkey());
}

void deny(const UserInfo& user) {
  WebNetworkMgr::SendDenyFriend(
      [](const auto& reply) {
        if (!counts(reply)) return reload();
        const int64_t key = reply->denyUserKey;
        if (const UserInfo* asked = loggedIfMissing(known().GetRequestedFriend(key), key))
          tellOf("COMMUNITY_DENY_FRIEND", *asked);
        known().DeleteRequestedFriend(key);
        tellChange();
      },
      user.userkey());
}

void part(const UserInfo& user) {
  WebNetworkMgr::SendDeleteFriend(
      [](const auto& reply) {
        if (!counts(reply)) return reload();
        loggedIfMissing(known().GetFriend(reply->deleteUserKey), reply->deleteUserKey);
        known().DeleteFriend(reply->deleteUserKey);
        tellChange();
      },
      user.userkey());
}

int64_t secondsUntilGp(const UserInfo& one) {
  const int64_t pause = setting(GLOBAL_DATA::LIMITTIME_SEND_MAIL_SPOINT);
  return std::max<int64_t>(0, one.lastSendGPTime + pause - now());
}

bool canSendGp(const UserInfo& one) {
  return !util::IsAppleReview() && known().GetFriend(one.userkey()) && secondsUntilGp(one) == 0;
}

bool canReceiveGp(const UserInfo& one) {
  return !util::IsAppleReview() && known().GetFriend(one.userkey()) && one.received &&
         secondsUntilGp(one) > 0;
}

}  // namespace friends

namespace NetworkProcess {

net::Sent Send_CG_SEND_FRIEND_SPOINT(int64_t friendSeq) {
  return net::send(P_CG_SEND_FRIEND_SPOINT{.friend_accountSeq = friendSeq});
}
net::Sent Send_CG_RECEIVE_FRIEND_SPOINT(int64_t friendSeq) {
  return net::send(P_CG_RECEIVE_FRIEND_SPOINT{.friend_accountSeq = friendSeq});
}
net::Sent Send_CG_RECOMMEND_USER(int64_t recommend_account_Seq) {
  return net::send(P_CG_RECOMMEND_USER{.recommend_account_Seq = recommend_account_Seq});
}
net::Sent Send_CG_REWARD_RECOMMEND_ACHIEVE(int32_t reward_index) {
  return net::send(P_CG_REWARD_RECOMMEND_ACHIEVE{.reward_index = reward_index});
}

}  // namespace NetworkProcess
