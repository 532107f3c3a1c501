// What a player does with friends: asking, answering and parting, gift points, recommending.
//
//   if (refused(friends::whyNotAdd(user.userkey()))) return;
//   friends::accept(user);
//
// The lists stand in the FriendManager; `friendship().changed` tells when an answer has changed them.
#pragma once

#include "app/friend_manager.h"
#include "net/game/wire.h"
#include "rules/refusal.h"

struct Friendship {
  std::string Recommender_nick_name;  // whom the player has just named as theirs
  engine::Event<> changed;
};
inline Friendship& friendship() { return gameState<Friendship>(); }

namespace friends {

Refusal whyNotAdd(int64_t userKey);  // a friend already, or no room for one

// These wait for the service. All but `part` then tell the player.
void request(const UserInfo& user, std::function<void()> sent = {});
void accept(const UserInfo& user);
void deny(const UserInfo& user);
void part(const UserInfo& user);

bool canSendGp(const UserInfo& one);     // after a pause, to each friend
bool canReceiveGp(const UserInfo& one);  // only while that pause lasts: who takes a gift has sent one before
int64_t secondsUntilGp(const UserInfo& one);

}  // namespace friends

namespace NetworkProcess {
net::Sent Send_CG_SEND_FRIEND_SPOINT(int64_t friendSeq);
net::Sent Send_CG_RECEIVE_FRIEND_SPOINT(int64_t friendSeq);
net::Sent Send_CG_RECOMMEND_USER(int64_t recommend_account_Seq);
net::Sent Send_CG_REWARD_RECOMMEND_ACHIEVE(int32_t reward_index);
}  // namespace NetworkProcess
