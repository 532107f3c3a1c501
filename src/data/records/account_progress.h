// Small pieces of an account's progress: titles, stamps, gacha, play boxes, subscriptions.
#pragma once

#include "data/records/codec.h"
#include "data/records/define.h"

struct USER_TITLE {
  int64_t seq = 0;
  int64_t accoutnSeq = 0;
  int32_t titleID = 0;
  void fields(auto&& f) { FIELDS(seq, accoutnSeq, titleID); }
};

// The select gacha: the ten cards on offer and the draws made.
struct USER_SELECT_GACHA_INFO {
  int32_t selectGachaState = 0;  // Define::SELECT_GACHA_STATE
  int32_t currentCount = 0;
  int64_t resetTime = 0;
  std::array<int32_t, 10> selectCardList{};
  std::array<int32_t, 10> selectCardRareList{};
  void fields(auto&& f) {
    FIELDS(selectGachaState, currentCount, resetTime, selectCardList, selectCardRareList);
  }
};

// The gambler level. Comes for every player of a match and in profiles.
struct USER_GAMBLER_INFO {
  int64_t gamblerExp = 0;
  int32_t gamblerContinuosWinMaxCount = 0;
  int32_t gamblerPlayCount = 0;
  int64_t gamblerAccumulateVey = 0;
  int32_t gamblerContinuosWinCurrent = 0;
  int64_t gamblerLevelupTime = 0;
  void fields(auto&& f) {
    FIELDS(gamblerExp, gamblerContinuosWinMaxCount, gamblerPlayCount, gamblerAccumulateVey,
           gamblerContinuosWinCurrent, gamblerLevelupTime);
  }
};

// The war skill that a player brings into a match.
struct WAR_SKILL {
  int64_t account_seq = 0;
  int32_t war_skill_index = 0;
  void fields(auto&& f) { FIELDS(account_seq, war_skill_index); }
};

// A war skill in ROOM_INFO.
struct war_skill {
  int64_t account_seq = -1;
  int32_t war_skill_index = -1;
  void fields(auto&& f) { FIELDS(account_seq, war_skill_index); }
};

struct USER_STORE_SUBSCRIPTION_INFO {
  int32_t subscriptionId = 0;
  int64_t expiretime = 0;
  void fields(auto&& f) { FIELDS(subscriptionId, expiretime); }
};

// When the smart pop-up store was last shown, and how often it was bought from.
struct USER_SMART_POPUPSTORE_INFO {
  int64_t viewTime = 0;
  int32_t buyCount = 0;
  void fields(auto&& f) { FIELDS(viewTime, buyCount); }
};

// The reward for staying connected.
struct USER_CONNECT_KEEP_REWARD {
  int32_t type = 0;
  int32_t group = 0;
  int64_t accumulateSecond = 0;
  int64_t lastAccumulateTime = 0;
  int64_t nextResetTime = 0;
  int32_t rewardID = 0;
  void fields(auto&& f) {
    FIELDS(type, group, accumulateSecond, lastAccumulateTime, nextResetTime, rewardID);
  }
};

struct USER_WEEK_STAMP_INFO {
  int32_t type = 0;
  int32_t group = 0;
  int32_t stampCount = 0;
  int64_t stampTime = 0;
  int64_t resetNextTime = 0;
  void fields(auto&& f) { FIELDS(type, group, stampCount, stampTime, resetNextTime); }
};

// The kind of attendance stamps that the account gets.
struct USER_STAMP_INFO {
  int32_t type = 0;  // Define::USER_STAMP_TYPE
  int64_t limitTime = 0;
  void fields(auto&& f) { FIELDS(type, limitTime); }
};

struct USER_MONTH_STAMP_ATTEND_BONUS {
  int32_t type = 0;
  int32_t group = 0;
  int64_t accumulateDay = 0;
  int64_t resetNextTime = 0;
  int32_t rewardID = 0;
  void fields(auto&& f) { FIELDS(type, group, accumulateDay, resetNextTime, rewardID); }
};

struct USER_ITEM_PLAYBOX {
  int64_t seq = 0;
  int32_t id = 0;
  int32_t slot = 0;
  int64_t account_seq = 0;
  int32_t box_type = 0;
  int32_t gauge = 0;
  int64_t create_date = 0;
  int64_t expire_date = 0;
  bool is_open = false;
  void fields(auto&& f) {
    FIELDS(seq, id, slot, account_seq, box_type, gauge, create_date, expire_date, is_open);
  }
};

// The keys of one kind.
struct USER_ITEM_PLAYBOX_KEY {
  int32_t key_type = 0;  // PLAYBOX_KEY_TYPE
  int32_t key_count = 0;
  int64_t recharge_base_time = 0;
  int32_t use_count = 0;
  int32_t buy_count = 0;
  int64_t last_key_use_time = 0;
  void fields(auto&& f) {
    FIELDS(key_type, key_count, recharge_base_time, use_count, buy_count, last_key_use_time);
  }
};

struct USER_GACHA_TICKET_INFO {
  int32_t gachaType = 0;
  int32_t gachaID = 0;
  int32_t ticketCount = 0;
  void fields(auto&& f) { FIELDS(gachaType, gachaID, ticketCount); }
};

struct USER_GACHA_MILEAGE_INFO {
  int32_t gachaType = 0;
  int32_t gachaGroup = 0;
  int32_t mileagePoint = 0;
  void fields(auto&& f) { FIELDS(gachaType, gachaGroup, mileagePoint); }
};

struct USER_SKILLCARD_MIX_INFO {
  int32_t id = 0;
  int32_t mileage = 0;
  void fields(auto&& f) { FIELDS(id, mileage); }
};

struct USER_COLLECT_ITEM_INFO {
  int32_t id = 0;
  int64_t endtime = 0;
  void fields(auto&& f) { FIELDS(id, endtime); }
};

// A skill card that is being transformed.
struct USER_TRANSFORM_SKILL_INFO {
  int32_t id = 0;
  int64_t targetItemSeq = 0;
  int32_t gauge = 0;
  int32_t rewarded = 0;
  void fields(auto&& f) { FIELDS(id, targetItemSeq, gauge, rewarded); }
};
