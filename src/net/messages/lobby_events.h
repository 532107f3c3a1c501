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

struct P_CG_DAY_BUFF_EVENT : net::Question<Packet_CG::CG_DAY_BUFF_EVENT> {};

struct P_CG_USE_CHAT_EVENT : net::Request<Packet_CG::CG_USE_CHAT_EVENT> {
  int32_t chateventIndex = 0;
  void fields(auto&& f) { FIELDS(chateventIndex); }
};

struct P_CG_REFRESH_AD_LEVELUP_INFO : net::Question<Packet_CG::CG_REFRESH_AD_LEVELUP_INFO> {};

struct P_CG_REFRESH_LP_BURNNING_INFO : net::Question<Packet_CG::CG_REFRESH_LP_BURNNING_INFO> {};

struct P_CG_REFRESH_LP_BURNNING_SCHEDULE : net::Question<Packet_CG::CG_REFRESH_LP_BURNNING_SCHEDULE> {};

struct P_CG_LP_BURNNING_TOGGLE : net::Request<Packet_CG::CG_LP_BURNNING_TOGGLE> {};

struct P_CG_TRANSFORM_SKILL_INFO_LIST : net::Question<Packet_CG::CG_TRANSFORM_SKILL_INFO_LIST> {
  int32_t reqPageNum = 0;
  void fields(auto&& f) { FIELDS(reqPageNum); }
};

struct P_CG_VALUATION_TRANSFORM_SKILL : net::Request<Packet_CG::CG_VALUATION_TRANSFORM_SKILL> {
  int32_t id = 0;
  int64_t itemSeq = 0;
  void fields(auto&& f) { FIELDS(id, itemSeq); }
};

struct P_CG_REWARD_TRANSFORM_SKILL : net::Request<Packet_CG::CG_REWARD_TRANSFORM_SKILL> {
  int32_t id = 0;
  int64_t itemSeq = 0;
  void fields(auto&& f) { FIELDS(id, itemSeq); }
};

struct P_CG_MATCHING_CARD_RUN : net::Request<Packet_CG::CG_MATCHING_CARD_RUN> {
  int32_t slotId = 0;
  void fields(auto&& f) { FIELDS(slotId); }
};

struct P_CG_MATCHING_CARD_SCHEDULE : net::Question<Packet_CG::CG_MATCHING_CARD_SCHEDULE> {};

struct P_CG_REFRESH_MATCHING_CARD_INFO : net::Question<Packet_CG::CG_REFRESH_MATCHING_CARD_INFO> {};

struct P_CG_LUCKY_DRAW_RUN : net::Request<Packet_CG::CG_LUCKY_DRAW_RUN> {
  int32_t _badgeId = 0;
  void fields(auto&& f) { FIELDS(_badgeId); }
};

struct P_CG_LUCKY_DRAW_REWARD : net::Claim<Packet_CG::CG_LUCKY_DRAW_REWARD> {};

struct P_CG_LUCKY_DRAW_SCHEDULE : net::Question<Packet_CG::CG_LUCKY_DRAW_SCHEDULE> {};

struct P_CG_REFRESH_LUCKY_DRAW_INFO : net::Question<Packet_CG::CG_REFRESH_LUCKY_DRAW_INFO> {};

struct P_CG_GP_GACHA_RUN : net::Request<Packet_CG::CG_GP_GACHA_RUN> {};

struct P_CG_GP_GACHA_TOKEN_REWARD : net::Request<Packet_CG::CG_GP_GACHA_TOKEN_REWARD> {
  std::vector<int32_t> _tokenIds;  // the message's size tells how many there are
  void fields(auto&& f) { f.rest(_tokenIds); }
};

struct P_CG_REFRESH_GP_GACHA_INFO : net::Question<Packet_CG::CG_REFRESH_GP_GACHA_INFO> {};

struct P_CG_STEPPING_STONE_SCHEDULE : net::Question<Packet_CG::CG_STEPPING_STONE_SCHEDULE> {};

struct P_CG_REFRESH_STEPPING_STONE_INFO : net::Question<Packet_CG::CG_REFRESH_STEPPING_STONE_INFO> {};

struct P_CG_STEPPING_STONE_RUN : net::Request<Packet_CG::CG_STEPPING_STONE_RUN> {
  int32_t _stepId = 0;
  void fields(auto&& f) { FIELDS(_stepId); }
};

struct P_GC_USE_CHAT_EVENT : net::Message<Packet_GC::GC_USE_CHAT_EVENT> {
  int32_t chateventIndex = 0;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(chateventIndex, userMailInfo); }
};

struct P_GC_DAY_BUFF_EVENT : net::Message<Packet_GC::GC_DAY_BUFF_EVENT> {
  int64_t limitTime = 0;
  int32_t daySkillSetting = 0;
  void fields(auto&& f) { FIELDS(limitTime, daySkillSetting); }
};

struct P_GC_TRANSFORM_SKILL_INFO_LIST : net::Message<Packet_GC::GC_TRANSFORM_SKILL_INFO_LIST> {
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_TRANSFORM_SKILL_INFO, 16> itemList;
  void fields(auto&& f) { FIELDS(reqPageNum, maxPageNum, itemList); }
};

struct P_GC_VALUATION_TRANSFORM_SKILL : net::Message<Packet_GC::GC_VALUATION_TRANSFORM_SKILL> {
  USER_TRANSFORM_SKILL_INFO info;
  USER_ITEM_OTHER consumedItem;
  void fields(auto&& f) { FIELDS(info, consumedItem); }
};

struct P_GC_REWARD_TRANSFORM_SKILL : net::Message<Packet_GC::GC_REWARD_TRANSFORM_SKILL> {
  USER_TRANSFORM_SKILL_INFO info;
  USER_ITEM_SKILL userIteminfo;
  void fields(auto&& f) { FIELDS(info, userIteminfo); }
};

struct P_GC_DROP_REWARD : net::Message<Packet_GC::GC_DROP_REWARD> {
  int32_t dropreward_repeat_value = 0;
  int32_t dropreward_accrue_value = 0;
  int32_t gainDropReward = 0;
  void fields(auto&& f) { FIELDS(dropreward_repeat_value, dropreward_accrue_value, gainDropReward); }
};

struct P_GC_CUSTOM_EVENT_REWARD : net::Message<Packet_GC::GC_CUSTOM_EVENT_REWARD> {
  USER_CUSTOM_EVENT_INFO customEventInfo;
  void fields(auto&& f) { FIELDS(customEventInfo); }
};

struct P_GC_LOTTERY_EVENT_REWARD : net::Message<Packet_GC::GC_LOTTERY_EVENT_REWARD> {
  USER_MAIL_INFO userMailInfo;
  data::Text<32> strIndexTitle;
  data::Text<32> strIndexContents;
  void fields(auto&& f) { FIELDS(userMailInfo, strIndexTitle, strIndexContents); }
};

struct P_GC_REFRESH_AD_LEVELUP_INFO : net::Message<Packet_GC::GC_REFRESH_AD_LEVELUP_INFO> {
  USER_AD_LEVELUP_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_REFRESH_LP_BURNING_SCHEDULE : net::Message<Packet_GC::GC_REFRESH_LP_BURNING_SCHEDULE> {
  SCHEDULE_LP_BURNNING _scheduleInfo;
  void fields(auto&& f) { FIELDS(_scheduleInfo); }
};

struct P_GC_REFRESH_LP_BURNNING_INFO : net::Message<Packet_GC::GC_REFRESH_LP_BURNNING_INFO> {
  USER_LP_BURNING_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_GC_LP_BURNNING_TOGGLE : net::Message<Packet_GC::GC_LP_BURNNING_TOGGLE> {
  USER_LP_BURNING_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_GC_MATCHING_CARD_SCHEDULE : net::Message<Packet_GC::GC_MATCHING_CARD_SCHEDULE> {
  MATCHING_CARD_SCHEDULE scheduleInfo;
  void fields(auto&& f) { FIELDS(scheduleInfo); }
};

struct P_GC_REFRESH_MATCHING_CARD_INFO : net::Message<Packet_GC::GC_REFRESH_MATCHING_CARD_INFO> {
  USER_MATCHING_CARD_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_MATCHING_CARD_RUN : net::Message<Packet_GC::GC_MATCHING_CARD_RUN> {
  int32_t slot = 0;
  int32_t id = 0;
  bool firstReward = false;
  bool reward = false;
  void fields(auto&& f) { FIELDS(slot, id, firstReward, reward); }
};

struct P_GC_LUCKY_DRAW_SCHEDULE : net::Message<Packet_GC::GC_LUCKY_DRAW_SCHEDULE> {
  LUCKY_DRAW_SCHEDULE scheduleInfo;
  void fields(auto&& f) { FIELDS(scheduleInfo); }
};

struct P_GC_REFRESH_LUCKY_DRAW_INFO : net::Message<Packet_GC::GC_REFRESH_LUCKY_DRAW_INFO> {
  USER_LUCKY_DRAW_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_GC_LUCKY_DRAW_RUN : net::Message<Packet_GC::GC_LUCKY_DRAW_RUN> {
  int32_t _remainCount = 0;
  int32_t _runCount = 0;
  std::array<int32_t, 3> _selected{};
  void fields(auto&& f) { FIELDS(_remainCount, _runCount, _selected); }
};

struct P_GC_LUCKY_DRAW_REWARD : net::Message<Packet_GC::GC_LUCKY_DRAW_REWARD> {
  int32_t _luckyId = 0;
  std::array<int32_t, 3> _selected{};
  USER_LUCKY_DRAW_INFO _info;
  void fields(auto&& f) { FIELDS(_luckyId, _selected, _info); }
};

struct P_GC_REFRESH_GP_GACHA_INFO : net::Message<Packet_GC::GC_REFRESH_GP_GACHA_INFO> {
  USER_GPGACHA_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_GC_GP_GACHA_RUN : net::Message<Packet_GC::GC_GP_GACHA_RUN> {
  int32_t _resultTokenIndex = 0;
  USER_GPGACHA_INFO _info;
  WALLET_INFO _walletInfo;
  void fields(auto&& f) { FIELDS(_resultTokenIndex, _info, _walletInfo); }
};

struct P_GC_GP_GACHA_TOKEN_REWARD : net::Message<Packet_GC::GC_GP_GACHA_TOKEN_REWARD> {
  USER_GPGACHA_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_GC_REFRESH_STEPPING_STONE_INFO : net::Message<Packet_GC::GC_REFRESH_STEPPING_STONE_INFO> {
  bool _isReset = false;
  USER_STEPPING_STONE_INFO _info;
  void fields(auto&& f) { FIELDS(_isReset, _info); }
};

struct P_GC_STEPPING_STONE_RUN : net::Message<Packet_GC::GC_STEPPING_STONE_RUN> {
  USER_STEPPING_STONE_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_GC_STEPPING_STONE_SCHEDULE : net::Message<Packet_GC::GC_STEPPING_STONE_SCHEDULE> {
  BANNER_GUIDE_SCHEDULE scheduleInfo;
  void fields(auto&& f) { FIELDS(scheduleInfo); }
};
