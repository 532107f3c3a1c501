// The season pass: matches and purchases raise its level, and each level pays on three tracks.
#pragma once

#include "data/records/membership_records.h"
#include "servers/player.h"

namespace servers {

struct SeasonPass {
  explicit SeasonPass(Player& player);
  USER_DUELIST_INFO info;
  int64_t season = 0;
};

int32_t gainPassPoints(Player& player);           // for a match; answers how many
void sellPass(Player& player, int32_t passType);  // a DUELIST_TYPE

}  // namespace servers
