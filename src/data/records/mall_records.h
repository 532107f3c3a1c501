// What a player bought or may buy.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/json_node.h"

// What was bought of one mall entry.
struct USER_MALL_INFO {
  int64_t seq = 0;
  int64_t mallSeq = 0;
  int32_t buyCount = 0;
  std::array<int32_t, 20> rewardedIDs{};
  int64_t limitTime = 0;
  void fields(auto&& f) { FIELDS(seq, mallSeq, buyCount, rewardedIDs, limitTime); }
  void ParseJson(data::JsonNode node);
};

// An offer that stays for a number of games or until a time.
struct USER_POPUPSTORE_INFO {
  int32_t popupstoreID = 0;
  int32_t remainPlaygameCount = 0;
  int64_t limittime = 0;
  void fields(auto&& f) { FIELDS(popupstoreID, remainPlaygameCount, limittime); }
};

// One slot of the mystic powder mall.
struct POWDER_MALL_INFO {
  bool isOpen = false;
  bool isSoldOut = false;
  int32_t probIndex = 0;
  int32_t itemIndex = 0;
  void fields(auto&& f) { FIELDS(isOpen, isSoldOut, probIndex, itemIndex); }
};

struct USER_POWDER_MALL_INFO {
  int64_t limit_time = 0;
  int32_t refreshCount = 0;
  std::array<POWDER_MALL_INFO, 8> powderMallInfo;
  void fields(auto&& f) { FIELDS(limit_time, refreshCount, powderMallInfo); }
};

// The limited packages that are on sale in one month.
struct MONTHLY_LIMITED_PACKAGE {
  int32_t month = 0;
  int32_t lowProductID = 0;
  int32_t midProductID = 0;
  int32_t highProductID = 0;
  int64_t startDateTime = 0;
  int64_t endDateTime = 0;
  void ParseJson(data::JsonNode node);
};

// What comes on top of a product.
struct PRODUCT_BONUS_INFO {
  int64_t seq = 0;
  int32_t productType = 0;
  int32_t productIndex = 0;
  int32_t productID = 0;
  int32_t buyCount = 0;
  int32_t limitCount = 0;
  int64_t startDateTime = 0;
  int64_t endDateTime = 0;
  std::array<REWARD_ITEM_INFO, 3> bonusReward;
  void ParseJson(data::JsonNode node);
};

// How often the player got a bonus.
struct USER_BONUS_INFO {
  int64_t productBonusSeq = 0;
  int64_t count = 0;
  int64_t endDateTime = 0;
  void ParseJson(data::JsonNode node);
};

// A time box that is being opened.
struct TIMEBOX_OPENSLOT_INFO {
  int32_t itemInfoID = 0;
  int32_t grade = 0;
  int64_t openTime = 0;
  void fields(auto&& f) { FIELDS(itemInfoID, grade, openTime); }
};

struct USER_EQUIP_TIMEBOX {
  int32_t useGPCount = 0;
  int64_t useGPLimitTime = 0;
  std::array<TIMEBOX_OPENSLOT_INFO, 3> timeBoxOpenSlot;
  void fields(auto&& f) { FIELDS(useGPCount, useGPLimitTime, timeBoxOpenSlot); }
};
