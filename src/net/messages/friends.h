// Friends, recommendations and blocked people.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_RECEIVE_FRIEND_SPOINT : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_RECEIVE_FRIEND_SPOINT;
  P_CG_RECEIVE_FRIEND_SPOINT() { type = ID; }
  int64_t friend_accountSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(friend_accountSeq);
  }
};

struct P_CG_SEND_FRIEND_SPOINT : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SEND_FRIEND_SPOINT;
  P_CG_SEND_FRIEND_SPOINT() { type = ID; }
  int64_t friend_accountSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(friend_accountSeq);
  }
};

struct P_CG_USE_SNS_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_SNS_REWARD;
  P_CG_USE_SNS_REWARD() { type = ID; }
  int32_t snsRewardType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(snsRewardType);
  }
};

struct P_CG_RECOMMEND_USER : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_RECOMMEND_USER;
  P_CG_RECOMMEND_USER() { type = ID; }
  int64_t recommend_account_Seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(recommend_account_Seq);
  }
};

struct P_CG_USER_RECOMMEND_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_RECOMMEND_INFO;
  P_CG_USER_RECOMMEND_INFO() { type = ID; }
};

struct P_CG_REWARD_RECOMMEND_ACHIEVE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REWARD_RECOMMEND_ACHIEVE;
  P_CG_REWARD_RECOMMEND_ACHIEVE() { type = ID; }
  int32_t reward_index = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reward_index);
  }
};

struct P_CG_CHECK_FRIENDS_COUNT : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_CHECK_FRIENDS_COUNT;
  P_CG_CHECK_FRIENDS_COUNT() { type = ID; }
};

struct P_CG_USER_CHAT_BLOCK_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_CHAT_BLOCK_LIST;
  P_CG_USER_CHAT_BLOCK_LIST() { type = ID; }
};

struct P_CG_USER_CHAT_BLOCK_INSERT : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_CHAT_BLOCK_INSERT;
  P_CG_USER_CHAT_BLOCK_INSERT() { type = ID; }
  int64_t denyAccountSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(denyAccountSeq);
  }
};

struct P_CG_USER_CHAT_BLOCK_DELETE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_CHAT_BLOCK_DELETE;
  P_CG_USER_CHAT_BLOCK_DELETE() { type = ID; }
  int64_t allowAccountSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(allowAccountSeq);
  }
};

struct P_GC_SEND_FRIEND_SPOINT : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_SEND_FRIEND_SPOINT;
  int64_t friend_accountSeq = 0;
  int64_t sendTime = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(friend_accountSeq, sendTime);
  }
};

struct P_GC_USE_SNS_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_SNS_REWARD;
  USER_CHARGE_INFO chargeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chargeInfo);
  }
};

struct P_GC_RECOMMEND_USER : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_RECOMMEND_USER;
  int64_t recommendee_account_Seq = 0;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(recommendee_account_Seq, userMailInfo);
  }
};

struct P_GC_USER_RECOMMEND_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_RECOMMEND_INFO;
  int64_t recommendee_account_Seq = 0;
  std::array<bool, 2> achieved{};
  std::array<USER_RECOMMEND_INFO, 100> recommendInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(recommendee_account_Seq, achieved, recommendInfo);
  }
};

struct P_GC_REWARD_RECOMMEND_ACHIEVE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REWARD_RECOMMEND_ACHIEVE;
  std::array<bool, 2> achieved{};
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(achieved, userMailInfo);
  }
};

struct P_GC_USER_CHAT_BLOCK_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_CHAT_BLOCK_LIST;
  std::array<int64_t, 20> chatBlockAccountSeqs{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chatBlockAccountSeqs);
  }
};

struct P_GC_RECEIVE_FRIEND_SPOINT : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_RECEIVE_FRIEND_SPOINT;
  int64_t friend_accountSeq = 0;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(friend_accountSeq, walletInfo);
  }
};

struct P_GC_FRIENDS_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_FRIENDS_INFO;
  std::array<int64_t, 4> friends{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(friends);
  }
};
