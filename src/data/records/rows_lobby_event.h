// The rewards of the small events of the lobby and of the team tag tournament.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct MATCHING_CARD_REWARD_INFO {
  static constexpr data::Table table{248, "matchingcard_reward"};
  int32_t prob = 0;
  int32_t id = 0;
  REWARD_ITEM_INFO rewardInfo;
  data::Text<32> rewardText;  // key of the label
  data::Text<128> itemCardResource;
  void fields(auto&& f) { FIELDS(prob, id, rewardInfo, rewardText, itemCardResource); }
};

struct LUCKY_DRAW_REWARD_INFO {
  static constexpr data::Table table{84, "luckydraw_matching_reward"};
  enum Kind : int32_t { forAttending, forLuckyBadge, forEachPick };
  int32_t _type = 0;  // a Kind
  REWARD_ITEM_INFO _rewardInfo;
  void fields(auto&& f) { FIELDS(_type, _rewardInfo); }
};

struct STEPPING_STONE_REWARD_INFO {
  static constexpr data::Table table{116, "Step_Stone_reward"};
  int32_t id = 0;
  REWARD_ITEM_INFO rewardInfo;
  data::Text<32> rewardText;
  void fields(auto&& f) { FIELDS(id, rewardInfo, rewardText); }
};

struct TEAM_TAG_REWARD_INFO {
  static constexpr data::Table table{404, "team_tag_reward_info"};
  int32_t _point = 0;
  std::array<REWARD_ITEM_INFO, 5> _rewardInfos;
  void fields(auto&& f) { FIELDS(_point, _rewardInfos); }
};

// What an entry costs.
struct TEAM_TAG_APPLY_INFO {
  static constexpr data::Table table{80, "team_tag_apply_info"};
  REWARD_ITEM_INFO _applyItemInfo;
  void fields(auto&& f) { FIELDS(_applyItemInfo); }
};
