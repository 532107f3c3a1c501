// The small events of the lobby.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/box_gacha.h"
#include "data/records/lobby_events.h"
#include "data/records/mail_records.h"
#include "data/records/mission_records.h"
#include "data/records/season_schedules.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_DAY_BUFF_EVENT : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_DAY_BUFF_EVENT;
  P_CG_DAY_BUFF_EVENT() { type = ID; }
};

struct P_CG_USE_CHAT_EVENT : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_CHAT_EVENT;
  P_CG_USE_CHAT_EVENT() { type = ID; }
  int32_t chateventIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chateventIndex);
  }
};

struct P_CG_REFRESH_AD_LEVELUP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_AD_LEVELUP_INFO;
  P_CG_REFRESH_AD_LEVELUP_INFO() { type = ID; }
};

struct P_CG_REFRESH_LP_BURNNING_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_LP_BURNNING_INFO;
  P_CG_REFRESH_LP_BURNNING_INFO() { type = ID; }
};

struct P_CG_REFRESH_LP_BURNNING_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_LP_BURNNING_SCHEDULE;
  P_CG_REFRESH_LP_BURNNING_SCHEDULE() { type = ID; }
};

struct P_CG_LP_BURNNING_TOGGLE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_LP_BURNNING_TOGGLE;
  P_CG_LP_BURNNING_TOGGLE() { type = ID; }
};

struct P_CG_TRANSFORM_SKILL_INFO_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_TRANSFORM_SKILL_INFO_LIST;
  P_CG_TRANSFORM_SKILL_INFO_LIST() { type = ID; }
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_VALUATION_TRANSFORM_SKILL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_VALUATION_TRANSFORM_SKILL;
  P_CG_VALUATION_TRANSFORM_SKILL() { type = ID; }
  int32_t id = 0;
  int64_t itemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(id, itemSeq);
  }
};

struct P_CG_REWARD_TRANSFORM_SKILL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REWARD_TRANSFORM_SKILL;
  P_CG_REWARD_TRANSFORM_SKILL() { type = ID; }
  int32_t id = 0;
  int64_t itemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(id, itemSeq);
  }
};

struct P_CG_MATCHING_CARD_RUN : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_MATCHING_CARD_RUN;
  P_CG_MATCHING_CARD_RUN() { type = ID; }
  int32_t slotId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slotId);
  }
};

struct P_CG_MATCHING_CARD_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_MATCHING_CARD_SCHEDULE;
  P_CG_MATCHING_CARD_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_MATCHING_CARD_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_MATCHING_CARD_INFO;
  P_CG_REFRESH_MATCHING_CARD_INFO() { type = ID; }
};

struct P_CG_LUCKY_DRAW_RUN : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_LUCKY_DRAW_RUN;
  P_CG_LUCKY_DRAW_RUN() { type = ID; }
  int32_t _badgeId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_badgeId);
  }
};

struct P_CG_LUCKY_DRAW_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_LUCKY_DRAW_REWARD;
  P_CG_LUCKY_DRAW_REWARD() { type = ID; }
};

struct P_CG_LUCKY_DRAW_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_LUCKY_DRAW_SCHEDULE;
  P_CG_LUCKY_DRAW_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_LUCKY_DRAW_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_LUCKY_DRAW_INFO;
  P_CG_REFRESH_LUCKY_DRAW_INFO() { type = ID; }
};

struct P_CG_GP_GACHA_RUN : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_GP_GACHA_RUN;
  P_CG_GP_GACHA_RUN() { type = ID; }
};

struct P_CG_GP_GACHA_TOKEN_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_GP_GACHA_TOKEN_REWARD;
  P_CG_GP_GACHA_TOKEN_REWARD() { type = ID; }
  std::vector<int32_t> _tokenIds;  // the message's size tells how many there are
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    f.rest(_tokenIds);
  }
};

struct P_CG_REFRESH_GP_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_GP_GACHA_INFO;
  P_CG_REFRESH_GP_GACHA_INFO() { type = ID; }
};

struct P_CG_STEPPING_STONE_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_STEPPING_STONE_SCHEDULE;
  P_CG_STEPPING_STONE_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_STEPPING_STONE_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_STEPPING_STONE_INFO;
  P_CG_REFRESH_STEPPING_STONE_INFO() { type = ID; }
};

struct P_CG_STEPPING_STONE_RUN : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_STEPPING_STONE_RUN;
  P_CG_STEPPING_STONE_RUN() { type = ID; }
  int32_t _stepId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_stepId);
  }
};

struct P_GC_USE_CHAT_EVENT : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_CHAT_EVENT;
  int32_t chateventIndex = 0;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chateventIndex, userMailInfo);
  }
};

struct P_GC_DAY_BUFF_EVENT : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_DAY_BUFF_EVENT;
  int64_t limitTime = 0;
  int32_t daySkillSetting = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(limitTime, daySkillSetting);
  }
};

struct P_GC_TRANSFORM_SKILL_INFO_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_TRANSFORM_SKILL_INFO_LIST;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_TRANSFORM_SKILL_INFO, 16> itemList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, itemList);
  }
};

struct P_GC_VALUATION_TRANSFORM_SKILL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_VALUATION_TRANSFORM_SKILL;
  USER_TRANSFORM_SKILL_INFO info;
  USER_ITEM_OTHER consumedItem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, consumedItem);
  }
};

struct P_GC_REWARD_TRANSFORM_SKILL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REWARD_TRANSFORM_SKILL;
  USER_TRANSFORM_SKILL_INFO info;
  USER_ITEM_SKILL userIteminfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, userIteminfo);
  }
};

struct P_GC_DROP_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_DROP_REWARD;
  int32_t dropreward_repeat_value = 0;
  int32_t dropreward_accrue_value = 0;
  int32_t gainDropReward = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(dropreward_repeat_value, dropreward_accrue_value, gainDropReward);
  }
};

struct P_GC_CUSTOM_EVENT_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_CUSTOM_EVENT_REWARD;
  USER_CUSTOM_EVENT_INFO customEventInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(customEventInfo);
  }
};

struct P_GC_LOTTERY_EVENT_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_LOTTERY_EVENT_REWARD;
  USER_MAIL_INFO userMailInfo;
  data::Text<32> strIndexTitle;
  data::Text<32> strIndexContents;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userMailInfo, strIndexTitle, strIndexContents);
  }
};

struct P_GC_REFRESH_AD_LEVELUP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_AD_LEVELUP_INFO;
  USER_AD_LEVELUP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_REFRESH_LP_BURNING_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_LP_BURNING_SCHEDULE;
  SCHEDULE_LP_BURNNING _scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_scheduleInfo);
  }
};

struct P_GC_REFRESH_LP_BURNNING_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_LP_BURNNING_INFO;
  USER_LP_BURNING_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_LP_BURNNING_TOGGLE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_LP_BURNNING_TOGGLE;
  USER_LP_BURNING_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_MATCHING_CARD_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_MATCHING_CARD_SCHEDULE;
  MATCHING_CARD_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

struct P_GC_REFRESH_MATCHING_CARD_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_MATCHING_CARD_INFO;
  USER_MATCHING_CARD_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_MATCHING_CARD_RUN : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_MATCHING_CARD_RUN;
  int32_t slot = 0;
  int32_t id = 0;
  bool firstReward = false;
  bool reward = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slot, id, firstReward, reward);
  }
};

struct P_GC_LUCKY_DRAW_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_LUCKY_DRAW_SCHEDULE;
  LUCKY_DRAW_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

struct P_GC_REFRESH_LUCKY_DRAW_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_LUCKY_DRAW_INFO;
  USER_LUCKY_DRAW_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_LUCKY_DRAW_RUN : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_LUCKY_DRAW_RUN;
  int32_t _remainCount = 0;
  int32_t _runCount = 0;
  std::array<int32_t, 3> _selected{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_remainCount, _runCount, _selected);
  }
};

struct P_GC_LUCKY_DRAW_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_LUCKY_DRAW_REWARD;
  int32_t _luckyId = 0;
  std::array<int32_t, 3> _selected{};
  USER_LUCKY_DRAW_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_luckyId, _selected, _info);
  }
};

struct P_GC_REFRESH_GP_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_GP_GACHA_INFO;
  USER_GPGACHA_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_GP_GACHA_RUN : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_GP_GACHA_RUN;
  int32_t _resultTokenIndex = 0;
  USER_GPGACHA_INFO _info;
  WALLET_INFO _walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_resultTokenIndex, _info, _walletInfo);
  }
};

struct P_GC_GP_GACHA_TOKEN_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_GP_GACHA_TOKEN_REWARD;
  USER_GPGACHA_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_REFRESH_STEPPING_STONE_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_STEPPING_STONE_INFO;
  bool _isReset = false;
  USER_STEPPING_STONE_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_isReset, _info);
  }
};

struct P_GC_STEPPING_STONE_RUN : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_STEPPING_STONE_RUN;
  USER_STEPPING_STONE_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_STEPPING_STONE_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_STEPPING_STONE_SCHEDULE;
  BANNER_GUIDE_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};
