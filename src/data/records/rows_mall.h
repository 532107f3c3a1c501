// VIP grades and the malls.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct VIP_REWARD_TYPE {
  enum Type : int32_t {
    FREE_CHARGE_VEY,
    SHIELD_VEY,
    GIFT_POINT,
    DAYILY_REWARD,
    DAYILY_STAMP,
    GEM_PURCHASE_BONUS,
    TRESURE_CUBE,
    DICE_ENCHANT_DISCOUNT,
    RIZODUV,
    START_ITEM_RELEASE_LOCK,
    DICE_DUST_DRAW,
    CHARACTER_ENCHANT_DISCOUNT,
    SKILLCARD_DECK_INCREASE,
    ONEDAY_FREE_GOODS,
    ONEDAY_FREE_CHARACTER,
    ONEDAY_FREE_SKILL,
    HIGHLIGHT_CHATTING_NAME,
    RECOVERY_VEY,
    USER_FRAME,
    BUY_VEY,
    VIP_CHARACTER_DRAW_RELEASE_LOCK,
    VIP_SKILLCARD_DRAW_RELEASE_LOCK,
    VIP_GOODS_DRAW_RELEASE_LOCK,
    SELECT_GACHA_COUNT_BONUS,
    GOODS_ENCHANT_DISCOUNT
  };
};

inline bool isPositive(int32_t value) { return value > 0; }

struct VIP_ITEM_INSTANCE_INFO {
  int32_t iteminfoID_instance = 0;
  int32_t sell_ItemType = 0;
  int64_t sell_value = 0;
  void fields(auto&& f) { FIELDS(iteminfoID_instance, sell_ItemType, sell_value); }
};

struct VIP_PRIVILEGE_INFO {
  int32_t iteminfoID = 0;
  int32_t count = 0;
  void fields(auto&& f) { FIELDS(iteminfoID, count); }
};

struct VIP_INFO {
  static constexpr data::Table table{685, "vip_info"};
  int32_t grade = -1;
  int64_t limitVipExp = -1;
  std::array<VIP_ITEM_INSTANCE_INFO, 4> instanceItem;
  int32_t freeChargeCount = -1;
  int32_t veyShieldCount = -1;
  int32_t veyRecoveryCount = -1;
  int32_t discountEnchant_character = 0;
  int32_t discountEnchant_dice = 0;
  int32_t discountChargeTime_dice = 0;
  int32_t discountEnchant_goods = 0;
  data::Text<128> vip_Icon;
  std::array<VIP_PRIVILEGE_INFO, 3> vipPrivilege;
  int32_t skillcardDeckCount = 0;
  bool use_vip_chatcolor = false;
  data::Text<8> vip_chatcolor;
  data::Text<8> vip_chatcolor_male;
  data::Text<8> vip_chatcolor_female;
  int32_t vip_uiframe_grade = 0;
  data::Text<128> vip_uiframe;
  data::Text<128> vip_uiframeicon_male;
  data::Text<128> vip_uiframeicon_female;
  int32_t extraTimeboxGPCount = -1;
  int32_t addFreeSelectGachaCount = -1;
  int32_t addPaidSelectGachaCount = -1;
  void fields(auto&& f) {
    FIELDS(grade, limitVipExp, instanceItem, freeChargeCount, veyShieldCount, veyRecoveryCount,
           discountEnchant_character, discountEnchant_dice, discountChargeTime_dice, discountEnchant_goods,
           vip_Icon, vipPrivilege, skillcardDeckCount, use_vip_chatcolor, vip_chatcolor, vip_chatcolor_male,
           vip_chatcolor_female, vip_uiframe_grade, vip_uiframe, vip_uiframeicon_male, vip_uiframeicon_female,
           extraTimeboxGPCount, addFreeSelectGachaCount, addPaidSelectGachaCount);
  }
};

struct VipRewardsInfo {
  static constexpr data::Table table{204, "Client/VIP_Rewards"};
  int32_t vip_reward_type = 0;  // VIP_REWARD_TYPE
  int32_t display_order = 0;
  int32_t grade_limit = 0;
  data::Text<32> reward_desc_index;
  data::Text<32> reward_desc_index_disable;
  data::Text<128> display_resource;
  void fields(auto&& f) {
    FIELDS(vip_reward_type, display_order, grade_limit, reward_desc_index, reward_desc_index_disable,
           display_resource);
  }
};

// A product of the mileage (old), topaz, Vey or brick mall.
struct ALL_MALL_INFO {
  static constexpr data::Table table{300, "MileageOldMall_{0}", "TopazMall_{0}", "Vey_Mall_{0}",
                                     "BrickMall_{0}"};
  int32_t productID = -1;
  data::Text<32> nameIndex;
  int32_t vipGrade = -1;
  int32_t minLevel = -1;
  int32_t maxLevel = -1;
  REWARD_ITEM_INFO rewardItemInfo;
  int32_t sell_ItemType = -1;
  int64_t display_origPrice = 0;
  std::array<int64_t, 12> sell_value{};
  std::array<int32_t, 12> lp_limit{};
  std::array<int32_t, 5> probOpenID{};
  int32_t refresh = 0;
  void fields(auto&& f) {
    FIELDS(productID, nameIndex, vipGrade, minLevel, maxLevel, rewardItemInfo, sell_ItemType);
    FIELDS(sell_value, lp_limit, probOpenID, refresh);
  }
};

// The recommend mall also tells the price before the discount.
struct RECOMMEND_MALL_INFO : ALL_MALL_INFO {
  enum Table : int32_t { ofShop, ofPetShop };
  static constexpr data::Table table{308, "RecommendMall_{0}"};
  void fields(auto&& f) {
    FIELDS(productID, nameIndex, vipGrade, minLevel, maxLevel, rewardItemInfo, sell_ItemType,
           display_origPrice);
    FIELDS(sell_value, lp_limit, probOpenID, refresh);
  }
};

struct MILEAGE_MALL_INFO {
  static constexpr data::Table table{340, "MileageMall_0"};
  int32_t productID = -1;
  int32_t vipGrade = -1;
  int32_t priceType = -1;
  int32_t priceID = -1;
  std::array<int64_t, 12> mileagePrice{};
  data::Text<32> mailSenderIndex;
  data::Text<32> mailMessageIndex;
  data::Text<32> nameIndex;
  data::Text<128> displayResource;
  int32_t displaySkill = -1;
  void fields(auto&& f) {
    FIELDS(productID, vipGrade, priceType, priceID, mileagePrice, mailSenderIndex, mailMessageIndex,
           nameIndex, displayResource, displaySkill);
  }
};

// The prizes of a mileage product.
struct MILEAGE_MALL_PROB_INFO {
  static constexpr data::Table table{60, "MileageMallProb_0"};
  int32_t relatedProductID = 0;
  int32_t rewardID = 0;
  data::Text<32> nameIndex;
  int32_t prob = 0;
  int32_t itemType = 0;
  int32_t itemInfoID = 0;
  int64_t itemValue = 0;
  void fields(auto&& f) {
    FIELDS(relatedProductID, rewardID, nameIndex, prob, itemType, itemInfoID, itemValue);
  }
};

struct GACHA_MALL_INFO {
  static constexpr data::Table table{288, "GachaMall_{0}"};
  int32_t productID = 0;
  int32_t vipGrade = 0;
  int32_t priceItemType = 0;
  int64_t priceItemValue = 0;
  int64_t priceCountIncreaseValue = 0;
  int64_t priceCountMax = 0;
  int64_t gachaValue = 0;
  std::array<int32_t, 10> gachaProbID{};
  int64_t bonusLuckyPoint = 0;
  int32_t bonusMileage = 0;
  int32_t group = 0;
  data::Text<32> buttonType;
  data::Text<32> scroll_index1;
  int32_t purchaseButtonPosition = 0;
  data::Text<32> purchase_index;
  data::Converted<int32_t, isPositive> isVipUI;
  data::Text<64> characterMovie;
  std::array<int32_t, 5> probOpenID{};
  int64_t GetBuyValue(int buyCount) const;  // the price after so many purchases
  void fields(auto&& f) {
    FIELDS(productID, vipGrade, priceItemType, priceItemValue, priceCountIncreaseValue, priceCountMax,
           gachaValue, gachaProbID, bonusLuckyPoint, bonusMileage, group, buttonType, scroll_index1,
           purchaseButtonPosition, purchase_index, isVipUI, characterMovie, probOpenID);
  }
};

struct WALLET_MALL_INFO {
  static constexpr data::Table table{340, "WalletMall_{0}"};
  int32_t productID = 0;
  int32_t vipGrade = 0;
  int32_t rewardItemType = 0;
  int64_t rewardItemValue = 0;
  data::Text<32> mailSenderIndex;
  data::Text<32> mailMessageIndex;
  data::Text<32> nameIndex;
  data::Text<128> displayResource;
  std::array<int64_t, 12> cashPrice{};
  void fields(auto&& f) {
    FIELDS(productID, vipGrade, rewardItemType, rewardItemValue, mailSenderIndex, mailMessageIndex, nameIndex,
           displayResource, cashPrice);
  }
};

struct VEY_MALL_GRADE_INFO {
  static constexpr data::Table table{20, "Vey_Grade"};
  int32_t channel_grade = -1;
  int64_t limit_grade_vey = -1;
  int64_t limit_use_vey = -1;
  void fields(auto&& f) { FIELDS(channel_grade, limit_grade_vey, limit_use_vey); }
};

struct VEY_MALL_BUY_LIMIT {
  static constexpr data::Table table{8, "Vey_Mall_Buy_Limit"};
  int32_t prevLimitMin = 0;
  int32_t durationMin = 0;
  void fields(auto&& f) { FIELDS(prevLimitMin, durationMin); }
};
