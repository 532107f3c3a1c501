// Badges.
#pragma once

#include "data/records/badge_records.h"
#include "data/records/define.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_GC_USER_BADGE_DATA : net::Message<Packet_GC::GC_USER_BADGE_DATA> {
  int32_t badge_count = 0;
  int32_t badge_reward_count = 0;
  BADGE::USER_BADGE_TICKET badge_ticket;
  int32_t badge_gift_approve_cval = 0;
  std::vector<BADGE::USER_BADGE> userBadgeList;
  std::vector<BADGE::USER_REWARD> userRewardList;
  void fields(auto&& f) {
    FIELDS(badge_count, badge_reward_count, badge_ticket, badge_gift_approve_cval);
    f.counted(userBadgeList, badge_count);
    f.counted(userRewardList, badge_reward_count);
  }
};

struct P_GC_USE_BADGE_TICKET : net::Message<Packet_GC::GC_USE_BADGE_TICKET> {
  int32_t use_currency = 0;
  BADGE::USER_BADGE_TICKET user_ticket;
  WALLET_INFO wallet_info;
  BADGE::USER_BADGE user_badge;
  bool tellsWallet() const { return use_currency != Define::ITEM_TYPE::ITEM_TYPE_BADGE_GACHA_TICKET; }
  void fields(auto&& f) { FIELDS(use_currency, user_ticket, wallet_info, user_badge); }
};

struct P_GC_BADGE_REWARD : net::Message<Packet_GC::GC_BADGE_REWARD> {
  int32_t reward_index = 0;
  void fields(auto&& f) { FIELDS(reward_index); }
};

struct P_GC_BADGE_GIFT : net::Message<Packet_GC::GC_BADGE_GIFT> {
  int32_t count = 0;
  std::vector<BADGE::USER_BADGE> userBadgeList;
  void fields(auto&& f) {
    FIELDS(count);
    f.counted(userBadgeList, count);
  }
};

struct P_GC_BADGE_GIFT_LIST : net::Message<Packet_GC::GC_BADGE_GIFT_LIST> {
  int32_t count = 0;
  std::vector<BADGE::USER_GIFT_COUNT> userGiftCountList;
  void fields(auto&& f) {
    FIELDS(count);
    f.counted(userGiftCountList, count);
  }
};

struct P_GC_BADGE_GIFT_APPROVE : net::Message<Packet_GC::GC_BADGE_GIFT_APPROVE> {
  int32_t cval = 0;
  void fields(auto&& f) { FIELDS(cval); }
};

struct P_CG_USE_BADGE_TICKET : net::Request<Packet_CG::CG_USE_BADGE_TICKET> {
  int32_t use_currency = 0;
  int32_t use_quantity = 0;
  void fields(auto&& f) { FIELDS(use_currency, use_quantity); }
};

struct P_CG_BADGE_REWARD : net::Claim<Packet_CG::CG_BADGE_REWARD> {
  int32_t reward_index = 0;
  void fields(auto&& f) { FIELDS(reward_index); }
};

struct P_CG_BADGE_GIFT : net::Request<Packet_CG::CG_BADGE_GIFT> {
  static constexpr int BADGE_GIFT_MAX = 24;
  int64_t to_account_seq = 0;
  std::array<int32_t, BADGE_GIFT_MAX> badge_id{};  // filled from the front, 0 for none
  void fields(auto&& f) { FIELDS(to_account_seq, badge_id); }
};

struct P_CG_BADGE_GIFT_LIST : net::Question<Packet_CG::CG_BADGE_GIFT_LIST> {};
