// A mission as the mission service describes it. What only some kinds of mission have is added to the object.
#pragma once

#include <boost/json/object.hpp>

namespace servers {

struct MissionReward {
  int32_t type, id;
  int64_t value;
};

// `goal` is a MISSION_LOG_TYPE, `shortCut` a DIRECT_MOVE_TYPE; 0: none.
inline boost::json::object mission(std::string_view type, int32_t category, int64_t seq, int32_t goal,
                                   int64_t amount, MissionReward reward, std::string_view text,
                                   int32_t shortCut = 0) {
  return {{"mission_type", type},
          {"mission_category", category},
          {"mission_seq", seq},
          {"complete_type", goal},
          {"complete_arg1", std::to_string(amount)},
          {"complete_arg2", 0},
          {"reward_type", reward.type},
          {"reward_info", reward.id},
          {"reward_value", reward.value},
          {"mission_title", text},
          {"mission_desc", text},
          {"short_cut", shortCut}};
}

}  // namespace servers
