// The surveys that are offered to the player.
#pragma once

#include "data/records/item_base.h"
#include "data/records/json_node.h"

struct SurveyInfo {
  struct Survey {
    // One page. Its texts are keys of the string tables.
    struct Contents {
      enum Type { INTRO, ONE_CHOICE, MULTI_CHOICE, SUBJECTIVE, REWARD, MAX };
      std::string _type;
      int32_t _required = 0;  // above 0: an answer is required
      std::string _title;
      std::string _desc;
      int32_t _limitBytes = 50;  // the characters that an answer may have
      std::vector<std::string> _listSelect;
      REWARD_ITEM_INFO _rewardItemInfo;
      void ParseJson(data::JsonNode node);
    };
    int32_t _id = 0;
    std::string _mailTitle;
    std::string _mailDesc;
    std::string _mailDesc2;
    int64_t _startTime = 0;
    int64_t _endTime = 0;
    std::vector<Contents> _listContents;
    void ParseJson(data::JsonNode node);
  };
  std::vector<Survey> _listSurvey;
  void ParseJson(data::JsonNode root);
};
