// A player's guild life: standing, shop, dispatches, events, missions.
#pragma once

#include "data/records/codec.h"

struct USER_GUILD_INFO {
  int64_t op_rankname = 0;
  int64_t guild_point = 0;
  std::array<bool, 5> op_reward{};  // by cooperation reward
  int32_t guildPlayCount = 0;
  int64_t chargePlayTime = 0;
  int64_t guildgameAbsenceTime = 0;
  int32_t guildSkinID = 0;
  void fields(auto&& f) {
    FIELDS(op_rankname, guild_point, op_reward, guildPlayCount, chargePlayTime, guildgameAbsenceTime,
           guildSkinID);
  }
};

// An item of the guild shop that was bought for matches.
struct USER_GUILD_SHOP {
  int64_t seq = 0;
  int32_t level = 0;
  int32_t productID = 0;
  int32_t count = 0;
  void fields(auto&& f) { FIELDS(seq, level, productID, count); }
};

struct GUILD_DISPATCH_INFO {
  int64_t guild_seq = 0;
  int64_t commonCoinCount = 0;
  int32_t selectDispatchIndex = 0;
  int32_t selectDispatchTimePresetId = 0;
  int32_t changeDispatchCount = 0;
  bool isSendDispatch = false;
  bool isReward = false;
  int32_t beforeRewardId = 0;
  int64_t startTime = 0;
  int64_t endTime = 0;
  int64_t resetTime = 0;
  int32_t masterRewardCnt = 0;
  data::Text<51> week_rankname;
  void fields(auto&& f) {
    FIELDS(guild_seq, commonCoinCount, selectDispatchIndex, selectDispatchTimePresetId, changeDispatchCount,
           isSendDispatch, isReward, beforeRewardId, startTime, endTime, resetTime, masterRewardCnt,
           week_rankname);
  }
};

// A member's part in the dispatch.
struct GUILD_DISPATCH_USER_INFO {
  int64_t guildSeq = 0;
  int32_t index = 0;
  int32_t round = 0;
  int32_t count = 0;
  int64_t resetTime = 0;
  bool isReward = false;
  void fields(auto&& f) { FIELDS(guildSeq, index, round, count, resetTime, isReward); }
};

// How far a dispatch is on the way to its reward.
struct GUILD_DISPATCH_REWARD_INFO {
  int64_t guild_seq = 0;
  int32_t index = 0;
  int32_t dispatchId = 0;
  int32_t round = 0;
  int32_t guage = 0;
  int32_t accumulateCount = 0;
  int32_t coinCount = 0;
  void fields(auto&& f) { FIELDS(guild_seq, index, dispatchId, round, guage, accumulateCount, coinCount); }
};

// Invitations and the like.
struct USER_GUILD_EVENT_INFO {
  int64_t seq = 0;
  int64_t createtime = 0;
  int32_t type = 0;
  int64_t guildSeq = 0;
  data::Name guildName;
  int32_t mcc = 0;
  void fields(auto&& f) { FIELDS(seq, createtime, type, guildSeq, guildName, mcc); }
};

struct USER_GUILD_MISSION_INFO {
  int64_t mission_seq = 0;
  int64_t cval = 0;
  bool rval = false;  // the reward was taken
  void fields(auto&& f) { FIELDS(mission_seq, cval, rval); }
};
