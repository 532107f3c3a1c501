// Memberships and badges.
#pragma once

#include "data/records/badge_records.h"
#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct MEMBERSHIP_INFO {
  static constexpr data::Table table{176, "membership_class"};
  int32_t classType = 0;
  int32_t priceTier = 0;
  int64_t classPoint = 0;
  data::Text<32> classNameIndex;
  data::Text<128> classIconPath;
  void fields(auto&& f) { FIELDS(classType, priceTier, classPoint, classNameIndex, classIconPath); }
};

struct MEMBERSHIP_BENEFITS {
  int32_t groupId = 0;
  int32_t contentsType = 0;
  int64_t classValue = 0;
  data::Text<32> nameIndex;
  data::Text<32> descIndex;
  data::Text<128> benefitsIconPath;
};

// One benefit, with its value for each class.
struct MEMBERSHIP_BENEFITS_ROW {
  static constexpr data::Table table{240, "membership_benefits"};
  int32_t groupId = 0;
  int32_t contentsType = 0;
  std::array<int64_t, 5> classValue{};  // below 0 where the class does not have it
  data::Text<32> nameIndex;
  data::Text<32> descIndex;
  data::Text<128> benefitsIconPath;
  void fields(auto&& f) { FIELDS(groupId, contentsType, classValue, nameIndex, descIndex, benefitsIconPath); }
};

// The benefits of each membership class.
class MEMBERSHIP_BENEFITS_GROUP {
 public:
  // Empty for a class without benefits.
  const std::vector<MEMBERSHIP_BENEFITS>& operator[](int classType) const;
  void AddItem(int classType, const MEMBERSHIP_BENEFITS& benefits) {
    classes_[classType].push_back(benefits);
  }
  void AddRow(const MEMBERSHIP_BENEFITS_ROW& row);  // to the classes that have it
  void Clear() { classes_.clear(); }

 private:
  std::map<int, std::vector<MEMBERSHIP_BENEFITS>> classes_;
};

struct MEMBERSHIP_STAMP_INFO {
  static constexpr data::Table table{92, "membership_stamp"};
  int32_t classType = 0;
  int32_t groupId = 0;
  int32_t day = 0;
  REWARD_ITEM_INFO rewardInfo;
  void fields(auto&& f) { FIELDS(classType, groupId, day, rewardInfo); }
};

struct MEMBERSHIP_EMOTION {
  static constexpr data::Table table{132, "membership_emoticon"};
  int32_t id = 0;
  data::Text<128> resourcePath;
  void fields(auto&& f) { FIELDS(id, resourcePath); }
};

struct BADGE_CONFIG_INFO {
  static constexpr data::Table table{144, "badge_config"};
  int32_t season_id = 0;
  data::Text<32> open_date;
  data::Text<32> end_date;
  int32_t gift_unlock_value = 0;
  data::Text<32> gift_mail_string;
  data::Text<32> gift_mail_desc;
  int32_t badge_max = 0;
  int32_t ticket_max = 0;
  void fields(auto&& f) {
    FIELDS(season_id, open_date, end_date, gift_unlock_value, gift_mail_string, gift_mail_desc, badge_max,
           ticket_max);
  }
};

struct BADGE_INFO {
  static constexpr data::Table table{132, "badge"};
  int32_t id = 0;
  data::Text<128> resource;

  int Group() const { return id / BADGE::badgesOfAGroup; }
  int Index() const { return id % BADGE::badgesOfAGroup; }
  std::string Name() const;  // keys of the string table
  std::string Desc() const;

  void fields(auto&& f) { FIELDS(id, resource); }
};

struct BADGE_GACHA_INFO {
  static constexpr data::Table table{140, "badge_gacha"};
  int32_t gacha_type = 0;
  int64_t gacha_value = 0;
  data::Text<128> resource;
  void fields(auto&& f) { FIELDS(gacha_type, gacha_value, resource); }
};

struct BADGE_REWARD_INFO {
  static constexpr data::Table table{84, "badge_reward"};
  int32_t reward_index = 0;
  REWARD_ITEM_INFO rewardInfo;
  void fields(auto&& f) { FIELDS(reward_index, rewardInfo); }
};
