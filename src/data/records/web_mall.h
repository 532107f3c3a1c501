// What the web services tell about malls, offers and purchases.
#pragma once

#include "data/records/item_base.h"
#include "data/records/json_node.h"
#include "data/records/mall_records.h"

struct ADS_INFO;

// A product on sale in a mall. Its price and content stand in the mall's table.
struct MALL_INFO {
  int64_t seq = 0;
  int32_t mallType = 0;
  int32_t mallIndex = 0;
  int32_t displayOrder = 0;
  int32_t productID = 0;
  int32_t buyLimit = 0;
  int64_t startDate = 0;
  int64_t endDate = 0;
  int32_t userType = 0;
  int32_t itemType = 0;
  int64_t itemId = 0;
  void ParseJson(data::JsonNode node);

  int BytesMallIndex() const;  // the number of the mall's table file
  // What the player has bought of it; an empty record for nothing.
  USER_MALL_INFO userInfo(const std::vector<USER_MALL_INFO>& purchases) const;
};

std::vector<int32_t> mileageRewardedIds(const USER_MALL_INFO& purchase);  // each once

struct ADS_MALL_INFO : MALL_INFO {
  const ADS_INFO* _adsInfo = nullptr;
};

struct LOBBY_MALL_INFO {
  int32_t type = 0;
  int64_t mallInfoSeq = 0;
  std::string stringIndex;
  void ParseJson(data::JsonNode node);
};

struct EVENT_SHOP_BUY_INFO {
  int32_t productID = 0;
  int32_t buyCount = 0;
  void ParseJson(data::JsonNode node);
  bool operator==(const EVENT_SHOP_BUY_INFO&) const = default;
};

struct SKILLCARD_MIX_HOTTIME_INFO {
  int32_t hottimeID = 0;
  int64_t startDate = 0;
  int64_t endDate = 0;
  int32_t bonusValue = 0;
  void ParseJson(data::JsonNode node);
};

// A character on offer. The prices and ids in re_ are those of a repeated purchase.
struct PromotionCharacterInfo {
  int64_t start_datetime = 0;
  int64_t end_datetime = 0;
  bool ko = false;
  bool en = false;
  bool jp = false;
  bool cn = false;
  bool tw = false;
  int32_t display_price = 0;
  int32_t re_display_price = 0;
  std::string grade_info;
  std::string character_img_name;
  std::string string_index1;
  std::string string_index2;
  int32_t display_order = 0;
  int32_t iteminfo_id = 0;
  std::string product_id_google;
  std::string re_product_id_google;
  std::string product_id_apple;
  std::string re_product_id_apple;
  std::string product_id_one_market;
  std::string re_product_id_one_market;
  void ParseJson(data::JsonNode node);
  // Whether it is offered in the language: Korean 0, English, Japanese, Chinese, Taiwanese 4.
  bool HasLangType(int language) const;
};

// The picture of a product. Its name may tell when it was changed: "spring___1700000000".
struct MISC_DISPLAY_IMAGE_INFO {
  int32_t infoType = 0;
  int32_t productId = 0;
  std::string bannerImage;
  int64_t bannerUpdateTime = 0;
  void ParseJson(data::JsonNode node);
};

struct MISC_MYCARD_PACK_RANK_INFO {
  int32_t id = 0;
  int32_t popularity = 0;
  void ParseJson(data::JsonNode node);
};

// What both kinds of offers that pop up have in common.
struct PopupOffer {
  int32_t id = 0;
  int64_t StartDate = 0;
  int64_t EndDate = 0;
  std::string inapp_code_google;
  std::string inapp_code_apple;
  std::string inapp_code_one_market;
  std::vector<REWARD_ITEM_INFO> rewardList;
  int32_t priceTier = 0;
  int32_t beforePriceTier = 0;
  int32_t probOpenID_ko = 0;
  int32_t probOpenID_en = 0;
  int32_t probOpenID_ja = 0;
  int32_t probOpenID_zh = 0;
  int32_t probOpenID_zt = 0;

 protected:
  void read(data::JsonNode node);  // all but the dates
};

struct URGENCY_POPUP_STORE : PopupOffer {
  int32_t bannerID = 0;
  int32_t newbieSpot = 0;
  void ParseJson(data::JsonNode node);
};

struct SMART_POPUP_STORE : PopupOffer {
  int32_t targetItemType = 0;
  int32_t targetUseCount = 0;
  std::array<int32_t, 32> targetItemInfoIDs{};
  std::string bannerPrefab;
  std::string bannerTitle;
  std::string bannerDesc;
  std::string nameIndex;
  std::string messageIndex;
  int32_t limitSecond = 0;
  void ParseJson(data::JsonNode node);
};

struct ESCALATION_MALL_BUY_INFO {
  int64_t accountSeq = 0;
  int32_t group = 0;
  int32_t groupSeq = 0;
  int32_t productId = 0;
  int32_t buyCount = 0;
  void ParseJson(data::JsonNode node);
};

// The offers of a group are bought one after another, in the order of group_seq.
struct ESCALATION_MALL_INFO {
  int32_t group = 0;
  int32_t group_seq = 0;
  int32_t mallType = 0;
  int32_t mallIndex = 0;
  int32_t displayOrder = 0;
  int32_t productID = 0;
  int32_t buyLimit = 0;
  bool isUse = false;
  std::string comment;
  int64_t startDate = 0;
  int64_t endDate = 0;
  std::string UserStoreType;
  void ParseJson(data::JsonNode node);  // with keys in lower case
  // What the player has bought of it; a record with buyCount 0 for nothing.
  ESCALATION_MALL_BUY_INFO userInfo(const std::vector<ESCALATION_MALL_BUY_INFO>& purchases) const;
};
