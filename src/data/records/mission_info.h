// A mission as the mission service defines it. How far the player is stands in records of its own, which
// missions/board/mission_manager.h joins to it.
#pragma once

#include <compare>
#include <memory>
#include <string>
#include <vector>

#include "data/records/item_base.h"
#include "data/records/json_node.h"

struct MissionPrimaryKey {
  int32_t type = 0;  // Define::USER_MISSION_TYPE
  int64_t seq = 0;
  auto operator<=>(const MissionPrimaryKey&) const = default;
};

// Missions of one type with the same goal share one record of progress.
struct ReservedMissionPrimaryKey {
  int32_t type = 0;
  int32_t complete_type = 0;
  auto operator<=>(const ReservedMissionPrimaryKey&) const = default;
};

struct MissionKeyValue {
  int32_t key = 0;  // Define::MISSION_LOG_TYPE: what is to be done
  int64_t value = 0;
  int32_t iValue = 0;
  std::string sValue;
};

struct AchieveMission {
  std::string msg, google, apple;
  void ParseJson(data::JsonNode node);
};

struct MissionInfo {
  enum EUserType : int32_t { Normal, Newbie, Comback };

  MissionKeyValue complete;
  int32_t completeExt = 0;
  REWARD_ITEM_INFO reward;  // without a type: none
  std::string mission_desc;
  int64_t mission_seq = 0;
  std::string mission_megaphone;  // empty: its completion is not announced
  int32_t optionValue_sender_megaphone = -1;

  int32_t mission_type = 0;      // Define::USER_MISSION_TYPE
  int32_t mission_category = 0;  // Define::MISSION_CATEGORY: where it is listed
  int32_t mission_group = 0, mission_groupseq = 0;
  std::string mission_title;
  AchieveMission achieve;
  int64_t start_time = 0, end_time = 0;
  int64_t start_second = 0, end_second = 0;  // after the time at which the mission began for the player
  int32_t requirement_type = 0;
  int64_t requirement_arg1 = 0;
  int32_t display_order = 0;
  int32_t short_cut = 0;  // a UIDefine::DIRECT_MOVE_TYPE

  // --- guide missions
  int32_t guide_mission_forced = 0, guide_mission_reward_forced = 0;
  std::string short_cut_tutorial, tutorial_filename;
  int32_t skip_complete_popup = 0, guide_mission_use_skip = 0;

  // --- main missions and their parts
  std::vector<std::shared_ptr<const MissionInfo>> missions;  // the parts of a main mission
  std::string period_title;
  int32_t week_day = 0;    // the day of its period on which this part begins
  int32_t limitlevel = 0;  // the user level that is needed to buy it
  int32_t purchase_group = 0;
  int32_t days = 0;     // how many days it and its parts last once it was bought
  int64_t mainSeq = 0;  // the bought mission that this is a part of
  int32_t trigger_type = 0, group_seq = 0;
  int64_t reward_time = 0;
  int32_t itemMissionTriggerSeq = -1;
  int64_t itemMissionViewTime = 0;

  // --- other kinds
  int64_t reward_skin_seq = 0;
  int32_t classType = 0, membershipGroup = 0;
  int32_t level = 0, chance = 0;
  struct Contents {
    int32_t mission_order = 0;
    int32_t eUserType = Normal;
    int32_t limit_level = 0;
    REWARD_ITEM_INFO rewardAdd;  // for those who watch an advert
  } contents;
  int64_t full_start_time = 0, full_end_time = 0;  // when quests run in matches

  // Throws JsonError for an unknown type of mission.
  void ParseJson(data::JsonNode node);
  // What a megaphone sends of it to other players; empty for a mission that megaphones do not announce.
  std::string ToJson(int32_t optionValue) const;
  std::string typeName() const;  // "MT_DAILY"; its number when it has none

  MissionPrimaryKey key() const { return {mission_type, mission_seq}; }
  ReservedMissionPrimaryKey reservedKey() const {
    return hasGoal() ? ReservedMissionPrimaryKey{mission_type, complete.key} : ReservedMissionPrimaryKey();
  }
  bool hasGoal() const { return complete.key != 0; }
  bool hasReward() const { return reward.reward_ItemType > 0; }
  bool IsBillingPromotion() const;
  bool IsIngameQuest() const;  // its goal tells how many quests a day brings
};
