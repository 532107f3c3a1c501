// Progress in missions, crafting and events.
#pragma once

#include <algorithm>

#include "data/records/codec.h"

struct USER_MISSION_INFO {
  int32_t mission_type = 0;  // Define::USER_MISSION_TYPE
  int64_t mission_seq = 0;
  int64_t cval = 0;
  bool rval = false;  // the reward was taken
  int64_t begin_time = 0;
  int32_t option_value = -1;  // not part of the record; some messages send it after the record
  bool isClaimable(int64_t goal) const { return !rval && cval >= goal; }
  void fields(auto&& f) { FIELDS(mission_type, mission_seq, cval, rval, begin_time); }
};

// The shared progress of missions of one type with one goal. `cseqs` and `rseqs` end at their first -1.
struct USER_RESERVED_MISSION_INFO {
  int32_t mission_type = 0;
  int32_t complete_type = 0;
  int64_t cval = 0;
  int64_t begin_time = 0;
  std::array<int64_t, 64> cseqs{};  // the missions that count it
  std::array<int64_t, 64> rseqs{};  // the missions of which the reward was taken
  int32_t option_value = -1;        // not sent
  void fields(auto&& f) { FIELDS(mission_type, complete_type, cval, begin_time, cseqs, rseqs); }
  bool IsValidSeq(int64_t seq) const { return holds(cseqs, seq); }
  bool IsRewardSeq(int64_t seq) const { return holds(rseqs, seq); }

 private:
  static bool holds(const std::array<int64_t, 64>& seqs, int64_t seq) {
    const auto end = std::find(seqs.begin(), seqs.end(), -1);
    return std::find(seqs.begin(), end, seq) != end;
  }
};

struct USER_MISSION_GUIDE_EXTRA_REWARD {
  int64_t mission_seq = 0;
  int64_t rewarded_time = 0;
  void fields(auto&& f) { FIELDS(mission_seq, rewarded_time); }
};

// The day and the hours in which a mission asks for a login.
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

// A material in a slot for crafting or completing.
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

// A time in which mixing the listed skill cards succeeds more often.
struct SKILL_CARD_MIX_FEVER_CONFIG_ITEM {
  int64_t seq = 0;
  int64_t start_datetime = 0;
  int64_t end_datetime = 0;
  int32_t prob_value = 0;
  std::array<int32_t, 10> skillid_list{};
  void fields(auto&& f) { FIELDS(seq, start_datetime, end_datetime, prob_value, skillid_list); }
};
