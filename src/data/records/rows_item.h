// The smaller kinds of items: consumables, passes, packages, boxes, boosts; the global numbers, and what stands in for
// missing pictures.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct GLOBAL_DATA {
  enum Type : int32_t {
    BEGIN_GLOBAL_DATA,
    MAX_WALLET_CASH = 0,
    MAX_WALLET_CASH_P,
    MAX_WALLET_GOLD,
    MAX_WALLET_VEY,
    MAX_WALLET_DUST,
    MAX_WALLET_SPOINT,
    MAX_MAIL_SPOINT,
    LIMITTIME_SEND_MAIL_SPOINT,
    DEFAULT_SEND_SPOINT,
    MAX_FRIEND_COUNT,
    MAX_WALLET_MILEAGE_POINT,
    MAX_WALLET_MYSTIC_POWDER,
    MAX_WALLET_TOPAZ,
    LIMITTIME_GUILD_CONTENTS,
    MAX_SKILLMIX_MILEAGE_POINT,
    MAX_GUILD_EMBLEM_CHARGE_POINT,
    MAX_GUILD_COIN_DONATE_COUNT,
    MAX_GUILD_EXP_PLAY_COUNT,
    MINIMUM_VEY_FOR_GUILD_GAME,
    INTERLEAGUE_CHANGE_TOPAZ,
    INTERLEAGUE_OPEN_LEVEL,
    GUILD_SKIN_CHANGE_LIMIT_SEC,
    HIDDEN_DICE_EQUIP_MAIN_DICE_GRADE,
    VEY_RECOVERY_BY_CASH,
    MAX_EVENT_CASH,
    INSERT_DICE_TO_HOLE_PRICE,
    USE_SECOND_DICE_CASH,
    SHUTDOWN_ABSOLUTE_TIME_START,
    SHUTDOWN_ABSOLUTE_TIME_END,
    SHUTDOWN_GUEST_PLAY_TIME,
    SHUTDOWN_GUEST_COOLTIME_DAY,
    SHUTDOWN_CHILD_PLAY_TIME_WEEKLY,
    SHUTDOWN_CHILD_PLAY_TIME_WEEKEND,
    LADDER_GENIUS_DUMMY_RATE1,
    LADDER_GENIUS_DUMMY_RATE2,
    LADDER_GENIUS_DUMMY_RATE3,
    LADDER_GENIUS_DUMMY_RATE4,
    LADDER_GENIUS_DUMMY_RATE5,
    LADDER_NEWBIE_DUMMY_RATE,
    WORLD_RUN_MAX_AUTO_POWER_COUNT,
    WORLD_RUN_POWER_CHARGE_SECOND,
    WORLD_RUN_CHARGE_VALUE,
    TOURNAMENT_ITEM_BAN_TIME,
    SKILL_IMPRINT_DRAW_CARD_ID,
    NET_ERROR_ENABLE,
    NET_ERROR_ESCALATION_MALL_INFO_COUNT,
    NET_ERROR_MISSION_INFO_COUNT,
    NET_ERROR_MALL_INFO_COUNT,
    AD_SPOT_COOLTIME,
    AD_SPOT_NO_SEE_COOLTIME,
    MAX_GUILD_COMMON_COIN,
    MAX_GUILD_DISPATCH_CHANGE_COUNT,
    LADDER_GRADE_PANELTY_WIN_GRADE_1,
    LADDER_GRADE_PANELTY_WIN_GRADE_2,
    LADDER_GRADE_PANELTY_WIN_GRADE_ELSE,
    LADDER_GRADE_MERIT_WIN_GRADE_1,
    LADDER_GRADE_MERIT_WIN_GRADE_2,
    LADDER_GRADE_MERIT_WIN_GRADE_ELSE,
    LADDER_GRADE_MERIT_LOSE_GRADE_1,
    LADDER_GRADE_MERIT_LOSE_GRADE_2,
    LADDER_GRADE_MERIT_LOSE_GRADE_3,
    LADDER_GRADE_MERIT_LOSE_GRADE_ELSE,
    BUY_SLOT_GOODS_1,
    BUY_SLOT_GOODS_2,
    BUY_SLOT_GOODS_3,
    BUY_SLOT_GOODS_4,
    MAX_GUILD_RAID_TICKET_CHARGE_COUNT,
    MASQUERADE_SHOW_DURATION,
    MASQUERADE_SELECT_DURATION,
    MASQUERADE_END_DURATION,
    MASTERY_GOODS_ABILITY,
    MASTERY_SKILLCARD_ABILITY,
    GLOBAL_DEFINE_NONE_USE,
    MASTERY_CHARACTER_ABILITY,
    MASTERY_DICE_DUST_EXCHANGE_RATE,
    MASTERY_DICE_ABILITY,
    LADDER_GRADE_AI_UNIVERSE_RATE,
    END_GLOBAL_DATA
  };
};

struct ITEM_INSTANCE {
  static constexpr data::Table table{392, "Item_Instance"};
  int32_t itemInfoID = 0;
  int32_t type = 0;
  data::Text<32> nameIndex;
  data::Text<32> descIndex;
  data::Text<128> displayResource;
  data::Text<128> mail_DisplayResource;
  data::Text<32> mail_NameStringIndex;
  data::Text<32> nameStringIndex;
  void fields(auto&& f) {
    FIELDS(itemInfoID, type, nameIndex, descIndex, displayResource, mail_DisplayResource,
           mail_NameStringIndex, nameStringIndex);
  }
};

struct ITEM_DAYPASS {
  static constexpr data::Table table{88, "Item_DayPass"};
  int32_t itemInfoID = 0;
  int32_t day = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(itemInfoID, day, rewardItemInfo); }
};

struct ITEM_DAYPASS_EXTEND {
  static constexpr data::Table table{248, "dayPassExtend"};
  int32_t id = 0;
  int32_t remainDayCount = 0;
  std::array<REWARD_ITEM_INFO, 3> rewardItemInfo;
  void fields(auto&& f) { FIELDS(id, remainDayCount, rewardItemInfo); }
};

// probOpenID names the probabilities that are published for the package.
struct ITEM_PACKAGE {
  static constexpr data::Table table{504, "Item_Package"};
  int32_t itemInfoID = 0;
  std::array<REWARD_ITEM_INFO, 6> rewardItemInfo;
  std::array<int32_t, 5> probOpenID{};
  void fields(auto&& f) { FIELDS(itemInfoID, rewardItemInfo, probOpenID); }
};

struct ITEM_CHANGE_NICKNAME {
  static constexpr data::Table table{164, "Item_ChangeNickName"};
  int32_t itemInfoID = 0;
  data::Text<128> mail_DisplayResource;
  data::Text<32> mail_NameStringIndex;
  void fields(auto&& f) { FIELDS(itemInfoID, mail_DisplayResource, mail_NameStringIndex); }
};

struct ITEM_CHANNEL_TICKET {
  static constexpr data::Table table{396, "Item_Channel_Ticket"};
  int32_t itemInfoID = 0;
  int64_t veyValue = 0;
  data::Text<32> nameIndex;
  data::Text<32> descIndex;
  data::Text<128> displayResource;
  data::Text<128> mail_DisplayResource;
  data::Text<32> mail_NameStringIndex;
  data::Text<32> nameStringIndex;
  void fields(auto&& f) {
    FIELDS(itemInfoID, veyValue, nameIndex, descIndex, displayResource, mail_DisplayResource,
           mail_NameStringIndex, nameStringIndex);
  }
};

struct ITEM_RANDOM_BOX {
  static constexpr data::Table table{472, "Item_Random_Box"};
  int32_t itemInfoID = 0;
  std::array<int32_t, 5> prob_index{};
  data::Text<128> displayResource;
  data::Text<128> mail_DisplayResource;
  data::Text<32> nameIndex;
  data::Text<32> mail_NameStringIndex;
  data::Text<32> nameStringIndex;
  data::Text<32> direction_Resource;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  void fields(auto&& f) {
    FIELDS(itemInfoID, prob_index, displayResource, mail_DisplayResource, nameIndex, mail_NameStringIndex,
           nameStringIndex, direction_Resource, itemGetPlaceInfoID, itemGetPlaceInfoDesc);
  }
};

// A prize and its weight.
struct ITEM_RANDOM_BOX_PROB {
  static constexpr data::Table table{84, "Random_Box_Prob_{0}"};
  int32_t prob = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(prob, rewardItemInfo); }
};

struct ITEM_SELECTION_BOX {
  static constexpr data::Table table{460, "Item_Select_Box"};
  int32_t itemInfoID = 0;
  int32_t max_select_count = 0;
  int32_t prob_index = 0;
  data::Text<128> displayResource;
  data::Text<128> mail_DisplayResource;
  data::Text<32> nameIndex;
  data::Text<32> mail_NameStringIndex;
  data::Text<32> nameStringIndex;
  data::Text<32> direction_Resource;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  void fields(auto&& f) {
    FIELDS(itemInfoID, max_select_count, prob_index, displayResource, mail_DisplayResource, nameIndex,
           mail_NameStringIndex, nameStringIndex, direction_Resource, itemGetPlaceInfoID,
           itemGetPlaceInfoDesc);
  }
};

struct SELECTION_BOX_PROB {
  static constexpr data::Table table{84, "Select_Box_Prob_{0}"};
  int32_t index = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(index, rewardItemInfo); }
};

struct TIMEBOX_REWARD {
  static constexpr data::Table table{88, "Client/TimeBoxReward"};
  int32_t boxID = 0;
  data::Text<64> iconResrouce;
  int32_t reward_ItemType = 0;
  int32_t reward_iteminfoID = 0;
  int64_t reward_itemValue = 0;
  int32_t hasViewButton = 0;
  void fields(auto&& f) {
    FIELDS(boxID, iconResrouce, reward_ItemType, reward_iteminfoID, reward_itemValue, hasViewButton);
  }
};

// Known by its place in the table: a GLOBAL_DATA.
struct GLOBAL_DATA_INFO {
  static constexpr data::Table table{8, "globaldata"};
  int64_t value = 0;
  void fields(auto&& f) { FIELDS(value); }
};

struct ITEM_BOOST {
  static constexpr data::Table table{160, "boost_data"};
  int32_t id = 0;
  int32_t ItemType = 0;
  int32_t value = 0;
  int32_t openAbilityId = 0;
  int32_t level = 0;
  int32_t ItemId = 0;
  int32_t ItemGrade = 0;
  int32_t ItemPlus = 0;
  data::Date<64> startTime;
  data::Date<64> endTime;
  void fields(auto&& f) {
    FIELDS(id, ItemType, value, openAbilityId, level, ItemId, ItemGrade, ItemPlus, startTime, endTime);
  }
};

// {0} is "char", "dice", "skill" or "goods", {1} the id that a boost opens.
struct ITEM_BOOST_ABILITY {
  static constexpr data::Table table{76, "{0}_boost_ability_{1}"};
  int32_t abilityType = 0;
  std::array<int32_t, 8> abilityValue{};
  int32_t activeCountLimitLevel = 0;
  int32_t abilityMaxActiveCount = 0;
  data::Text<32> descKey;
  void fields(auto&& f) {
    FIELDS(abilityType, abilityValue, activeCountLimitLevel, abilityMaxActiveCount, descKey);
  }
};

// The items and pictures that are shown in place of missing ones.
struct DEFAULT_RESOURCES_INFO {
  static constexpr data::Table table{656, "DefaultResources"};
  int32_t characterID = 0;
  int32_t skillCardID = 0;
  int32_t goodsID = 0;
  int32_t diceID = 0;
  data::Text<128> characterPackPath;
  data::Text<128> skillCardPackPath;
  data::Text<128> goodsPackPath;
  data::Text<128> craftPath;
  data::Text<128> randomBoxPath;
  void fields(auto&& f) {
    FIELDS(characterID, skillCardID, goodsID, diceID, characterPackPath, skillCardPackPath, goodsPackPath,
           craftPath, randomBoxPath);
  }
};
