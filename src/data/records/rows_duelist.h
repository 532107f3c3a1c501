// The duelist guide and pass.
#pragma once

#include "data/records/codec.h"
#include "data/records/define.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct EDuelistPassID {
  enum Type : int32_t { Free, Special, Premium, Max };
};

struct DUELIST_GUIDE_MISSION_KEY_INFO {
  int32_t userType = 0;
  int32_t group = 0;
  int32_t category = 0;
  auto operator<=>(const DUELIST_GUIDE_MISSION_KEY_INFO&) const = default;
};

struct DUELIST_GUIDE_MISSION_INFO {
  static constexpr data::Table table{249, "duelist_guide"};
  DUELIST_GUIDE_MISSION_KEY_INFO key;
  data::Text<64> startDate;
  int64_t missionId = 0;
  int32_t missionType = 0;
  int64_t arg1 = 0;
  int64_t arg2 = 0;
  data::Text<32> missionDesc;
  REWARD_ITEM_INFO rewardInfo;
  int32_t shortCut = 0;
  int32_t displayType = 0;
  int32_t displayId = 0;
  int32_t displayGrade = 0;
  bool isCheckEnable = false;
  int32_t itemType = 0;
  int32_t itemId = 0;
  int32_t itemGrade = 0;
  int32_t itemArg = 0;
  void fields(auto&& f) {
    FIELDS(key.userType, key.group, startDate, key.category, missionId, missionType, arg1, arg2, missionDesc,
           rewardInfo, shortCut, displayType, displayId, displayGrade, isCheckEnable, itemType, itemId,
           itemGrade, itemArg);
  }
};

struct CONTENTS_IMAGE_GUIDE_INFO {
  static constexpr data::Table table{204, "contents_image_guide"};
  int64_t missionId = 0;
  int32_t index = 0;
  data::Text<32> title;
  data::Text<32> desc;
  data::Text<128> resource;
  void fields(auto&& f) { FIELDS(missionId, index, title, desc, resource); }
};

struct DUELIST_FREE_ENCHANT_INFO {
  static constexpr data::Table table{216, "duelist_free_ticket"};
  DUELIST_FREE_ENCHANT_INFO() { rewardItem.reward_ItemType = Define::ITEM_TYPE::ITEM_TYPE_FREE_ENCHANT; }
  int32_t type = 0;
  REWARD_ITEM_INFO rewardItem;  // always a free enchant
  int32_t targetType = 0;
  int32_t targetId = 0;
  int32_t grade = 0;
  int32_t edition = 0;
  data::Text<128> resourcePath;
  void fields(auto&& f) {
    FIELDS(type, rewardItem.reward_iteminfoID, rewardItem.nameIndex, rewardItem.messageIndex, targetType,
           targetId, grade, edition, resourcePath);
  }
};

struct DUELIST_PASS_ID_MATCH_INFO {
  static constexpr data::Table table{12, "duelist_id_match"};
  int32_t shopID = 0;
  int32_t eDuelistPassID = 0;  // EDuelistPassID
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(shopID, eDuelistPassID, productID); }
};

struct DUELIST_PASS_INFO {
  static constexpr data::Table table{36, "duelist_info"};
  int32_t eDuelistPassID = 0;  // EDuelistPassID
  int32_t userStampType = 0;   // Define::USER_STAMP_TYPE
  int32_t playCount = 0;
  int32_t countReset = 0;
  int32_t point = 0;
  int32_t buyPointType = 0;
  int32_t buyPointID = 0;
  int64_t buyPointValue = 0;
  void fields(auto&& f) {
    FIELDS(eDuelistPassID, userStampType, playCount, countReset, point, buyPointType, buyPointID,
           buyPointValue);
  }
};

struct DUELIST_PASS_REWARD_INFO {
  static constexpr data::Table table{256, "duelist_reward"};
  int32_t group = 0;
  int32_t userStampType = 0;  // Define::USER_STAMP_TYPE
  int32_t level = 0;
  int32_t levelPoint = 0;
  std::array<REWARD_ITEM_INFO, 3> rewardInfos;
  void fields(auto&& f) { FIELDS(group, userStampType, level, levelPoint, rewardInfos); }
};
