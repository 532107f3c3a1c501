// Progress in missions, crafting and events.
#pragma once

#include "data/records/codec.h"

struct USER_MISSION_INFO {
  int32_t mission_type = 0;  // Define::USER_MISSION_TYPE
  int64_t mission_seq = 0;
  int64_t cval = 0;   // the current value
  bool rval = false;  // the reward was taken
  int64_t begin_time = 0;
  void fields(auto&& f) { FIELDS(mission_type, mission_seq, cval, rval, begin_time); }
};

struct USER_RESERVED_MISSION_INFO {
  int32_t mission_type = 0;
  int32_t complete_type = 0;
  int64_t cval = 0;
  int64_t begin_time = 0;
  std::array<int64_t, 64> cseqs{};  // the sequence numbers that count as valid
  std::array<int64_t, 64> rseqs{};  // the sequence numbers already rewarded
  void fields(auto&& f) { FIELDS(mission_type, complete_type, cval, begin_time, cseqs, rseqs); }
};

struct USER_MISSION_GUIDE_EXTRA_REWARD {
  int64_t mission_seq = 0;
  int64_t rewarded_time = 0;
  void fields(auto&& f) { FIELDS(mission_seq, rewarded_time); }
};

// A day and hour window of a local-login mission.
struct USER_MISSION_LOCALLOGIN_INFO {
  int32_t month = 0;
  int32_t day = 0;
  int32_t start_hour = 0;
  int32_t end_hour = 0;
  void fields(auto&& f) { FIELDS(month, day, start_hour, end_hour); }
};

struct USER_MISSION_COMPLETE_ITEM_INFO {
  int64_t seq = 0;
  data::Text<33> mission_index;
  int64_t endtime = 0;
  int32_t success_value = 0;
  void fields(auto&& f) { FIELDS(seq, mission_index, endtime, success_value); }
};

struct USER_MAKE_ITEM_INFO {
  int64_t seq = 0;
  data::Text<33> mission_index;
  int64_t endtime = 0;
  int32_t success_value = 0;
  int32_t order_index = 0;
  void fields(auto&& f) { FIELDS(seq, mission_index, endtime, success_value, order_index); }
};

// One material put into a crafting or completion slot.
struct USE_MAKE_ITEM_PARTS {
  int64_t seq = 0;
  int32_t itemType = 0;
  int64_t itemValue = 0;
  void fields(auto&& f) { FIELDS(seq, itemType, itemValue); }
};

struct USER_CUSTOM_EVENT_INFO {
  bool success = false;
  int64_t eventEndTime = 0;
  int64_t popupEndTime = 0;
  std::array<int32_t, 10> value{};  // Define::CUSTOM_EVENT_VALUE_STATE
  void fields(auto&& f) { FIELDS(success, eventEndTime, popupEndTime, value); }
};

// A window in which mixing the listed skill cards has a raised probability.
struct SKILL_CARD_MIX_FEVER_CONFIG_ITEM {
  int64_t seq = 0;
  int64_t start_datetime = 0;
  int64_t end_datetime = 0;
  int32_t prob_value = 0;
  std::array<int32_t, 10> skillid_list{};
  void fields(auto&& f) { FIELDS(seq, start_datetime, end_datetime, prob_value, skillid_list); }
};
