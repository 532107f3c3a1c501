// The best of the ladder, as the ranking service last listed them: gameState<LadderUsers>().
#pragma once

#include <vector>

#include "data/records/web_user.h"

struct LadderUsers {
  std::vector<UserInfo> _listLadderUser;
};
