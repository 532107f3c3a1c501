// Requests: powder mall, recommendations, missions, lobby refresh, item making and the guild shop.
#pragma once

#include "data/records/mission_records.h"
#include "net/game/packet_base.h"

// Powder mall

struct P_CG_REFRESH_POWDER_MALL : PACKET_BASE {
  static constexpr int ID = 10239;
  P_CG_REFRESH_POWDER_MALL() { type = ID; }
  bool isDayChanged = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(isDayChanged);
  }
};

struct P_CG_BUY_SLOT_POWDER_MALL : PACKET_BASE {
  static constexpr int ID = 10240;
  P_CG_BUY_SLOT_POWDER_MALL() { type = ID; }
  int32_t slotIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slotIndex);
  }
};

struct P_CG_BUY_ITEM_POWDER_MALL : PACKET_BASE {
  static constexpr int ID = 10241;
  P_CG_BUY_ITEM_POWDER_MALL() { type = ID; }
  int32_t slotIndex = 0;
  int32_t probIndex = 0;
  int32_t itemIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slotIndex, probIndex, itemIndex);
  }
};

// Recommendations, mission notices and ranking ladder

struct P_CG_RECOMMEND_USER : PACKET_BASE {
  static constexpr int ID = 10242;
  P_CG_RECOMMEND_USER() { type = ID; }
  int64_t recommend_account_Seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(recommend_account_Seq);
  }
};

struct P_CG_NOTICE_USER_MISSION : PACKET_BASE {
  static constexpr int ID = 10059;
  P_CG_NOTICE_USER_MISSION() { type = ID; }
  int32_t mltType = 0;
  int64_t mlSeq = -1;
  int32_t mlSceneId = -1;
  int32_t mlThirdId = -1;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mltType, mlSeq, mlSceneId, mlThirdId);
  }
};

struct P_CG_USER_RECOMMEND_INFO : PACKET_BASE {
  static constexpr int ID = 10058;
  P_CG_USER_RECOMMEND_INFO() { type = ID; }
};

struct P_CG_REWARD_RECOMMEND_ACHIEVE : PACKET_BASE {
  static constexpr int ID = 10243;
  P_CG_REWARD_RECOMMEND_ACHIEVE() { type = ID; }
  int32_t reward_index = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reward_index);
  }
};

struct P_CG_USE_RANK_REWARD_LADDER : PACKET_BASE {
  static constexpr int ID = 10244;
  P_CG_USE_RANK_REWARD_LADDER() { type = ID; }
};

struct P_CG_USE_RANK_SHIELD_LADDER : PACKET_BASE {
  static constexpr int ID = 10245;
  P_CG_USE_RANK_SHIELD_LADDER() { type = ID; }
  bool useMembership = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(useMembership);
  }
};

// Lobby refresh, missions and chat blocking

struct P_CG_SKILLMIX_FEVER_INFO : PACKET_BASE {
  static constexpr int ID = 10032;
  P_CG_SKILLMIX_FEVER_INFO() { type = ID; }
};

struct P_CG_INIT_START_PACKAGE_POPUP : PACKET_BASE {
  static constexpr int ID = 10033;
  P_CG_INIT_START_PACKAGE_POPUP() { type = ID; }
};

struct P_CG_MATCH_CHANNEL_STATS : PACKET_BASE {
  static constexpr int ID = 10034;
  P_CG_MATCH_CHANNEL_STATS() { type = ID; }
};

struct P_CG_UPDATE_RANK_LADDER_GRADE : PACKET_BASE {
  static constexpr int ID = 10035;
  P_CG_UPDATE_RANK_LADDER_GRADE() { type = ID; }
};

struct P_CG_USER_MISSION_LIST : PACKET_BASE {
  static constexpr int ID = 10036;
  P_CG_USER_MISSION_LIST() { type = ID; }
  int32_t lastMissionType = 0;
  int64_t lastMissionSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastMissionType, lastMissionSeq);
  }
};

struct P_CG_USER_RESERVED_MISSION_LIST : PACKET_BASE {
  static constexpr int ID = 10157;
  P_CG_USER_RESERVED_MISSION_LIST() { type = ID; }
  int32_t lastMissionType = 0;
  int32_t lastCompleteType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastMissionType, lastCompleteType);
  }
};

struct P_CG_USER_MISSION_GUIDE_EXTRA_REWARD : PACKET_BASE {
  static constexpr int ID = 10038;
  P_CG_USER_MISSION_GUIDE_EXTRA_REWARD() { type = ID; }
};

struct P_CG_USER_MISSION_GUIDE_EXTRA_REWARD_REQ : PACKET_BASE {
  static constexpr int ID = 10169;
  P_CG_USER_MISSION_GUIDE_EXTRA_REWARD_REQ() { type = ID; }
  int32_t missionType = 0;
  int64_t missionSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(missionType, missionSeq);
  }
};

struct P_CG_LOCALLOGIN : PACKET_BASE {
  static constexpr int ID = 10037;
  P_CG_LOCALLOGIN() { type = ID; }
  int32_t timezone = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(timezone);
  }
};

struct P_CG_CHECK_FRIENDS_COUNT : PACKET_BASE {
  static constexpr int ID = 10039;
  P_CG_CHECK_FRIENDS_COUNT() { type = ID; }
};

struct P_CG_SCORING_SKILL_CARD : PACKET_BASE {
  static constexpr int ID = 10040;
  P_CG_SCORING_SKILL_CARD() { type = ID; }
};

struct P_CG_UPDATE_USER_GUILD_INFO : PACKET_BASE {
  static constexpr int ID = 10041;
  P_CG_UPDATE_USER_GUILD_INFO() { type = ID; }
};

struct P_CG_USER_CHAT_BLOCK_LIST : PACKET_BASE {
  static constexpr int ID = 10042;
  P_CG_USER_CHAT_BLOCK_LIST() { type = ID; }
};

struct P_CG_USER_CHAT_BLOCK_INSERT : PACKET_BASE {
  static constexpr int ID = 10043;
  P_CG_USER_CHAT_BLOCK_INSERT() { type = ID; }
  int64_t denyAccountSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(denyAccountSeq);
  }
};

struct P_CG_USER_CHAT_BLOCK_DELETE : PACKET_BASE {
  static constexpr int ID = 10044;
  P_CG_USER_CHAT_BLOCK_DELETE() { type = ID; }
  int64_t allowAccountSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(allowAccountSeq);
  }
};

// VIP privileges and item making

struct P_CG_USE_VIP_PRIVILEGE : PACKET_BASE {
  static constexpr int ID = 10227;
  P_CG_USE_VIP_PRIVILEGE() { type = ID; }
  int32_t vipPrivilegeType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(vipPrivilegeType);
  }
};

struct P_CG_USE_MISSION_COMPLETE_ITEM : PACKET_BASE {
  static constexpr int ID = 10228;
  P_CG_USE_MISSION_COMPLETE_ITEM() { type = ID; }
  data::Text<32> index;
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;  // what is handed in for each of ten requirements
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index, info);
  }
};

struct P_CG_USE_SKILLCARD_EDITION_ITEM : PACKET_BASE {
  static constexpr int ID = 10229;
  P_CG_USE_SKILLCARD_EDITION_ITEM() { type = ID; }
  data::Text<32> index;
  int32_t rewardSkillId = -1;
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index, rewardSkillId, info);
  }
};

struct P_CG_USE_MAKE_ITEM : PACKET_BASE {
  static constexpr int ID = 10230;
  P_CG_USE_MAKE_ITEM() { type = ID; }
  data::Text<32> index;
  int32_t orderIndex = 0;
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index, orderIndex, info);
  }
};

// Game record, profile settings, server time and test commands

struct P_CG_CLEAR_LAST_GAME_RECORD : PACKET_BASE {
  static constexpr int ID = 10023;
  P_CG_CLEAR_LAST_GAME_RECORD() { type = ID; }
};

struct P_CG_UPDATE_USER_INFO : PACKET_BASE {
  static constexpr int ID = 10024;
  P_CG_UPDATE_USER_INFO() { type = ID; }
  int32_t sex = 0;
  bool boast_reject_flag = false;
  bool spoint_reject_flag = false;
  bool picture_reject_flag = false;
  int32_t detail_info_type = 0;
  bool friend_search_flag = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(sex, boast_reject_flag, spoint_reject_flag, picture_reject_flag, detail_info_type,
           friend_search_flag);
  }
};

struct P_CG_SERVER_TIME : PACKET_BASE {
  static constexpr int ID = 10025;
  P_CG_SERVER_TIME() { type = ID; }
};

struct P_CG_CHEAT_COMMAND : PACKET_BASE {
  static constexpr int ID = 10027;
  P_CG_CHEAT_COMMAND() { type = ID; }
  data::Text<257> command;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(command);
  }
};

// Item-making lists, mission and guild rewards, guild shop and emblems

struct P_CG_USER_MISSION_COMPLETE_ITEM_LIST : PACKET_BASE {
  static constexpr int ID = 10029;
  P_CG_USER_MISSION_COMPLETE_ITEM_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_MAKE_ITEM_LIST : PACKET_BASE {
  static constexpr int ID = 10030;
  P_CG_USER_MAKE_ITEM_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_REWARD_USER_MISSION : PACKET_BASE {
  static constexpr int ID = 10246;
  P_CG_REWARD_USER_MISSION() { type = ID; }
  int32_t mission_type = 0;
  int64_t mission_seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mission_type, mission_seq);
  }
};

struct P_CG_REWARD_GUILD_COOP : PACKET_BASE {
  static constexpr int ID = 10247;
  P_CG_REWARD_GUILD_COOP() { type = ID; }
  int64_t guildSeq = 0;
  int32_t rewardCoopGrade = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildSeq, rewardCoopGrade);
  }
};

struct P_CG_BUY_GUILD_PLAY_COUNT : PACKET_BASE {
  static constexpr int ID = 10248;
  P_CG_BUY_GUILD_PLAY_COUNT() { type = ID; }
};

struct P_CG_DONATE_GUILD_SHOP : PACKET_BASE {
  static constexpr int ID = 10255;
  P_CG_DONATE_GUILD_SHOP() { type = ID; }
  int64_t userItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

struct P_CG_BUY_GUILD_SHOP : PACKET_BASE {
  static constexpr int ID = 10256;
  P_CG_BUY_GUILD_SHOP() { type = ID; }
  int32_t shopLevel = 0;
  int32_t productID = 0;
  int64_t userItemSeq = 0;
  int32_t shopType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(shopLevel, productID, userItemSeq, shopType);
  }
};

struct P_CG_DONATE_GUILD_EMBLEM : PACKET_BASE {
  static constexpr int ID = 10257;
  P_CG_DONATE_GUILD_EMBLEM() { type = ID; }
  int32_t emblemID = 0;
  int64_t userItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(emblemID, userItemSeq);
  }
};

struct P_CG_CHARGE_GUILD_EMBLEM : PACKET_BASE {
  static constexpr int ID = 10258;
  P_CG_CHARGE_GUILD_EMBLEM() { type = ID; }
  int64_t userItemSeq = 0;
  int32_t count = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, count);
  }
};
