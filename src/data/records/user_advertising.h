// The player's adverts: how many of each kind they have watched, and when they may watch more.
#pragma once

#include <map>

#include "core/named_constants.h"
#include "data/records/codec.h"

struct ADVERTISING_TYPE {
  NAMED_CONSTANTS(AD_BEGIN, AD_TYPE_EXPEDITION, AD_NORMAL_MISSION_PLAY_INGAME, AD_TYPE_GACHAMALL,
                  AD_RECOVERY_VEY, AD_GAME_END, AD_LEVELUP, AD_DAILY_NEWBIE_STAMP, AD_DAILY_NORMAL_STAMP,
                  AD_INSTANCE, AD_CONTENTS_MISSION_NEWBIE, AD_CONTENTS_MISSION_COMBACK,
                  AD_NORMAL_MISSION_SHOW_ADS, AD_MINIGAME, AD_CASH, AD_WORLD_RUN_POWER, AD_TUTORIAL_CHAR,
                  AD_MISSION_WEEK_CHANGE, AD_MISSION_WEEK_REWARD_CHANGE, AD_BADGE_CHANGE, AD_MISSION_ADD_1,
                  AD_MISSION_ADD_2, AD_MISSION_ADD_3, AD_NORMAL_MISSION_SHOW_ADS_ADD_1,
                  AD_NORMAL_MISSION_SHOW_ADS_ADD_2, AD_NORMAL_MISSION_SHOW_ADS_ADD_3, AD_MATCHING_CARD,
                  AD_CASH_LEVEL, AD_GACHAMALL_2, AD_POWDER_MALL_REFRESH, AD_GUILD_RAID_TICKET, AD_END,
                  AD_FREE = 999)  // a pass that spares the player all adverts
};

struct USER_ADVERTISING_INFO {
  int32_t type = 0;  // ADVERTISING_TYPE
  int32_t value = 0;
  int32_t currentCount = 0;
  int64_t repeatTime = 0;
  int64_t resetTime = 0;
  void fields(auto&& f) { FIELDS(type, value, currentCount, repeatTime, resetTime); }
};

class Ads {
 public:
  const USER_ADVERTISING_INFO* GetUserAdvertisingInfoOrNull(int32_t type) const {
    const auto found = infos_.find(type);
    return found == infos_.end() ? nullptr : &found->second;
  }
  void SetUserAdvertisingInfo(const USER_ADVERTISING_INFO& info) {
    if (info.type != ADVERTISING_TYPE::AD_BEGIN) infos_[info.type] = info;
  }
  void Clear() { infos_.clear(); }

 private:
  std::map<int32_t, USER_ADVERTISING_INFO> infos_;
};
