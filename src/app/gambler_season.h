// `gameState<GamblerSeasonInfo>()`: the season's three rankings, and the player's place in each.
#pragma once

#include "data/records/web_user.h"

struct GamblerSeasonInfo {
  struct MyInfo {
    int32_t rank = 0;
    int64_t score = 0;
  };
  std::array<std::optional<MyInfo>, 3> myInfo;
  std::array<std::optional<std::vector<UserInfo>>, 3> listSeasonInfo;
  int32_t seasonInfoRefreshHour = -1;  // of the day in which the service counted them; -1: unknown
  int64_t seasonInfoAskedAt = 0;
};
