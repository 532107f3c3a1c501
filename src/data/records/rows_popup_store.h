// Offers that pop up by themselves, the weekly sale, and card packs.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct IAP_POPUP_STORE_APPEAR_CONDITION {
  enum Type : int32_t { ENTER_SCENE = 1, POPUP_START_ITEM };
};

struct POPUP_STORE_INFO {
  static constexpr data::Table table{184, "popupstore"};
  int32_t id = 0;
  int32_t scene = 0;
  int32_t clientConditionType = 0;
  int32_t clientConditionValue = 0;
  int32_t minVip = 0;
  int32_t maxVip = 0;
  int32_t seq_GuideMission = 0;
  int32_t userType = 0;
  int32_t playGameCount = 0;
  int32_t remainTime = 0;
  int32_t minLevel = 0;
  int32_t maxLevel = 0;
  int32_t shopPackageProductID = 0;
  int32_t IAPPackageProductID = 0;
  data::Text<128> bannerPath;
  void fields(auto&& f) {
    FIELDS(id, scene, clientConditionType, clientConditionValue, minVip, maxVip, seq_GuideMission, userType,
           playGameCount, remainTime, minLevel, maxLevel, shopPackageProductID, IAPPackageProductID,
           bannerPath);
  }
};

struct IAP_POPUP_STORE_INFO {
  static constexpr data::Table table{364, "Client/iap_popup_store_info_{0}"};
  int32_t storeInfoID = 0;
  int32_t packageCustomID = -1;
  int32_t appearSceneType = 0;  // GameGlobal::SCENE
  int32_t appearCondition = 0;  // IAP_POPUP_STORE_APPEAR_CONDITION
  int32_t shop_package_productID = 0;
  int32_t iap_package_productID = 0;
  data::Text<32> titleStringIndex;
  int32_t vipLevelMin = 0;
  int32_t vipLevelMax = 0;
  int32_t userLevelMin = 0;
  int32_t userLevelMax = 0;
  int32_t equipCharGradeMin = 0;
  int32_t equipCharGradeMax = 0;
  int32_t equipCharLevelMin = 0;
  int32_t equipCharLevelMax = 0;
  int32_t ownCharCountMin = 0;
  int32_t ownCharCountMax = 0;
  int32_t equipDiceGradeMin = 0;
  int32_t equipDiceGradeMax = 0;
  int32_t equipDiceCondition = 0;
  int32_t equipSkillGradeSumMin = 0;
  int32_t equipSkillGradeSumMax = 0;
  int32_t ownSkillCountMin = 0;
  int32_t ownSkillCountMax = 0;
  int64_t veyMin = 0;
  int64_t veyMax = 0;
  int32_t delayBuyHour = 0;
  int32_t delayViewHour = 0;
  data::Text<64> lstDisplayLangType;
  data::Text<64> lstProhibitedGoodsID;
  data::Text<64> lstProhibitedSkillcardID;
  int64_t chargingTime = 0;
  int64_t chargingCost = 0;
  int32_t searchIndex = 0;
  int32_t nextAppearStoreInfoID = 0;
  void fields(auto&& f) {
    FIELDS(storeInfoID, packageCustomID, appearSceneType, appearCondition, shop_package_productID,
           iap_package_productID, titleStringIndex, vipLevelMin, vipLevelMax, userLevelMin, userLevelMax,
           equipCharGradeMin, equipCharGradeMax, equipCharLevelMin, equipCharLevelMax, ownCharCountMin,
           ownCharCountMax, equipDiceGradeMin, equipDiceGradeMax, equipDiceCondition, equipSkillGradeSumMin,
           equipSkillGradeSumMax, ownSkillCountMin, ownSkillCountMax, veyMin, veyMax, delayBuyHour,
           delayViewHour, lstDisplayLangType, lstProhibitedGoodsID, lstProhibitedSkillcardID, chargingTime,
           chargingCost, searchIndex, nextAppearStoreInfoID);
  }
};

struct WeeklySaleDisplayInfo {
  static constexpr data::Table table{164, "Client/weekly_sale_display"};
  int32_t day = 0;
  data::Text<128> imageName;
  data::Text<32> stringIndex;
  void fields(auto&& f) { FIELDS(day, imageName, stringIndex); }
};

struct SMART_POPUP_STORE_CONFIG_INFO {
  static constexpr data::Table table{68, "SmartStore_config"};
  int32_t newbieCoolTime = 0;
  int32_t normalCoolTime = 0;
  int32_t maxBuyCount = 0;
  int32_t maxSkillCardEdition = 0;
  int32_t maxGoodsEdition = 0;
  int32_t characterBookBanCount = 0;
  int32_t skillCardBookBanCount = 0;
  int32_t goodsBookBanCount = 0;
  int32_t diceBookBanCount = 0;
  data::IntList<32> skillCardSeasonList;
  void fields(auto&& f) {
    FIELDS(newbieCoolTime, normalCoolTime, maxBuyCount, maxSkillCardEdition, maxGoodsEdition,
           characterBookBanCount, skillCardBookBanCount, goodsBookBanCount, diceBookBanCount,
           skillCardSeasonList);
  }
};

struct SMART_POPUP_STORE_PACKAGE_INFO {
  static constexpr data::Table table{436, "SmartStore_PackageList"};
  static constexpr int REWARD_ITEM_INFO_MAX_COUNT = 5;
  struct SMART_POPUP_STORE_REWARD_ITEM_INFO {
    int32_t reward_ItemType = 0;
    int32_t reward_iteminfoID = 0;
    int64_t reward_iteminfo_value = 0;
    void fields(auto&& f) { FIELDS(reward_ItemType, reward_iteminfoID, reward_iteminfo_value); }
  };

  int32_t id = 0;
  int32_t group = 0;
  int32_t type = 0;
  int32_t grade = 0;
  int32_t edition = 0;
  data::Text<32> startDate;
  data::Text<32> endDate;
  int32_t limitSecond = 0;
  int32_t bannerType = 0;
  int32_t bannerID = 0;
  int32_t bannerGrade = 0;
  std::array<SMART_POPUP_STORE_REWARD_ITEM_INFO, REWARD_ITEM_INFO_MAX_COUNT> rewardItemInfos;
  int32_t vipExp = 0;
  int32_t beforeDisplayPrice = 0;
  int32_t displayPrice = 0;
  data::Text<64> googleProductID;
  data::Text<64> appleProductID;
  data::Text<64> oneStoreProductID;
  data::Text<32> nameStringIndex;
  data::Text<32> descStringIndex;
  void fields(auto&& f) {
    FIELDS(id, group, type, grade, edition, startDate, endDate, limitSecond);
    sharedFields(f);
  }

  // The rewards, without paid cash. The table has no texts for them: nameIndex and messageIndex are empty.
  std::vector<REWARD_ITEM_INFO> GetRewardItemInfos() const;
  int64_t GetBonusCashValue() const;  // paid cash among the rewards

 protected:
  void sharedFields(auto&& f) {
    FIELDS(rewardItemInfos, vipExp, beforeDisplayPrice, displayPrice, googleProductID, appleProductID,
           oneStoreProductID, nameStringIndex, descStringIndex);
  }
};

// The same for newbies, whose file has another layout.
struct SMART_POPUP_STORE_NEWBIE_PACKAGE : SMART_POPUP_STORE_PACKAGE_INFO {
  static constexpr data::Table table{376, "Smart_PackageList_Newbie"};
  void fields(auto&& f) {
    FIELDS(id, type, group, grade, bannerType, bannerID, bannerGrade);
    sharedFields(f);
  }
};

// An item that smart offers must not contain.
struct SMART_POPUP_STORE_BAN_INFO {
  static constexpr data::Table table{8, "SmartStore_BanList"};
  int32_t type = 0;
  int32_t id = 0;
  void fields(auto&& f) { FIELDS(type, id); }
};

struct MYCARD_PACK {
  static constexpr data::Table table{112, "mycard_pack"};
  int32_t id = 0;
  int32_t use_itemType = 0;
  int64_t use_itemValue = 0;
  data::Text<32> btnStrnIndex1;
  data::Text<32> btnStrnIndex2;
  data::ClockDate<32> endtime;
  void fields(auto&& f) { FIELDS(id, use_itemType, use_itemValue, btnStrnIndex1, btnStrnIndex2, endtime); }
};

struct MYCARD_PACK_INFO {
  static constexpr data::Table table{8, "mycard_pack_prob_{0}"};
  int32_t skillcardId = 0;
  void fields(auto&& f) {
    FIELDS(skillcardId);
    data::skip<4>(f);
  }
};

struct MYCARD_PACK_NEW_INFO {
  static constexpr data::Table table{4, "mycard_pack_new"};
  int32_t skillcardId = 0;
  void fields(auto&& f) { FIELDS(skillcardId); }
};
