// A mission as its texts need it.
#pragma once

#include <string>

#include "data/records/item_base.h"

struct MissionKeyValue {
  int32_t key = 0;  // Define::MISSION_LOG_TYPE: what is to be done
  int64_t value = 0;
  int32_t iValue = 0;
  std::string sValue;
};

struct MissionInfo {
  MissionKeyValue complete;
  int32_t completeExt = 0;
  REWARD_ITEM_INFO reward;
  std::string mission_desc;
  int64_t mission_seq = 0;
  std::string mission_megaphone;  // empty: nobody is told
  int32_t optionValue_sender_megaphone = -1;
};
