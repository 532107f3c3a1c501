// Friends, recommendations and blocked people.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Covers the points that friends send each other, the recommending of users with its rewards, and
// the list of blocked accounts. Other people are named by their 64-bit account number throughout.
// Changes go out as requests or claims, lists are fetched with questions, and an answer that
// alters the wallet, the charge record or the mail brings the new record with it.
struct P_CG_RECEIVE_FRIEND_SPOINT : net::Request<Packet_CG::CG_RECEIVE_FRIEND_SPOINT> {
  int64_t friend_accountSeq = 0;
  void fields(auto&& f) { FIELDS(friend_accountSeq); }
};

struct P_CG_SEND_FRIEND_SPOINT : net::Request<Packet_CG::CG_SEND_FRIEND_SPOINT> {
  int64_t friend_accountSeq = 0;
  void fields(auto&& f) { FIELDS(friend_accountSeq); }
};

struct P_CG_USE_SNS_REWARD : net::Claim<Packet_CG::CG_USE_SNS_REWARD> {
  int32_t snsRewardType = 0;
  void fields(auto&& f) { FIELDS(snsRewardType); }
};

struct P_CG_RECOMMEND_USER : net::Request<Packet_CG::CG_RECOMMEND_USER> {
  int64_t recommend_account_Seq = 0;
  void fields(auto&& f) { FIELDS(recommend_account_Seq); }
};

struct P_CG_USER_RECOMMEND_INFO : net::Question<Packet_CG::CG_USER_RECOMMEND_INFO> {};

struct P_CG_REWARD_RECOMMEND_ACHIEVE : net::Claim<Packet_CG::CG_REWARD_RECOMMEND_ACHIEVE> {
  int32_t reward_index = 0;
  void fields(auto&& f) { FIELDS(reward_index); }
};

struct P_CG_CHECK_FRIENDS_COUNT : net::Request<Packet_CG::CG_CHECK_FRIENDS_COUNT> {};

struct P_CG_USER_CHAT_BLOCK_LIST : net::Question<Packet_CG::CG_USER_CHAT_BLOCK_LIST> {};

struct P_CG_USER_CHAT_BLOCK_INSERT : net::Request<Packet_CG::CG_USER_CHAT_BLOCK_INSERT> {
  // Insert names the account to deny and delete the one to allow again, so the two requests differ
  // in the member's name as well as in the packet id.
  int64_t denyAccountSeq = 0;
  void fields(auto&& f) { FIELDS(denyAccountSeq); }
};

struct P_CG_USER_CHAT_BLOCK_DELETE : net::Request<Packet_CG::CG_USER_CHAT_BLOCK_DELETE> {
  int64_t allowAccountSeq = 0;
  void fields(auto&& f) { FIELDS(allowAccountSeq); }
};

struct P_GC_SEND_FRIEND_SPOINT : net::Message<Packet_GC::GC_SEND_FRIEND_SPOINT> {
  int64_t friend_accountSeq = 0;
  int64_t sendTime = 0;
  void fields(auto&& f) { FIELDS(friend_accountSeq, sendTime); }
};

struct P_GC_USE_SNS_REWARD : net::Message<Packet_GC::GC_USE_SNS_REWARD> {
  USER_CHARGE_INFO chargeInfo;
  void fields(auto&& f) { FIELDS(chargeInfo); }
};

struct P_GC_RECOMMEND_USER : net::Message<Packet_GC::GC_RECOMMEND_USER> {
  // The request has recommend_account_Seq, without the "ee", so code that handles both must use
  // each struct's own spelling.
  int64_t recommendee_account_Seq = 0;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(recommendee_account_Seq, userMailInfo); }
};

struct P_GC_USER_RECOMMEND_INFO : net::Message<Packet_GC::GC_USER_RECOMMEND_INFO> {
  int64_t recommendee_account_Seq = 0;
  // The braces start both flags as false; a bare std::array of bool would be indeterminate.
  // P_GC_REWARD_RECOMMEND_ACHIEVE has the same pair, so a claim can refresh the flags without
  // asking for the long list again.
  std::array<bool, 2> achieved{};
  // Starting values come from USER_RECOMMEND_INFO itself, since the array has no braces. With 100
  // records in it, this is by far the largest member here.
  std::array<USER_RECOMMEND_INFO, 100> recommendInfo;
  void fields(auto&& f) { FIELDS(recommendee_account_Seq, achieved, recommendInfo); }
};

struct P_GC_REWARD_RECOMMEND_ACHIEVE : net::Message<Packet_GC::GC_REWARD_RECOMMEND_ACHIEVE> {
  std::array<bool, 2> achieved{};
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(achieved, userMailInfo); }
};

struct P_GC_USER_CHAT_BLOCK_LIST : net::Message<Packet_GC::GC_USER_CHAT_BLOCK_LIST> {
  // Room for 20 accounts with no count beside them; entries that nobody fills stay 0.
  std::array<int64_t, 20> chatBlockAccountSeqs{};
  void fields(auto&& f) { FIELDS(chatBlockAccountSeqs); }
};

struct P_GC_RECEIVE_FRIEND_SPOINT : net::Message<Packet_GC::GC_RECEIVE_FRIEND_SPOINT> {
  int64_t friend_accountSeq = 0;
  // Taking a friend's points brings a wallet back, while the answer to sending them has only the
  // friend and a time.
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(friend_accountSeq, walletInfo); }
};

struct P_GC_FRIENDS_INFO : net::Message<Packet_GC::GC_FRIENDS_INFO> {
  std::array<int64_t, 4> friends{};
  void fields(auto&& f) { FIELDS(friends); }
};
