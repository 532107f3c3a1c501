#pragma once

#include <cstdint>
#include <string>

// Whom the popup RECOMMENDER_REWARD_CONFIRM asks about.
struct RecommenderArg {
  std::string _nick_name;
  int64_t _account_seq = 0;
};
