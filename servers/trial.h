#pragma once

#include "data/records/mode_records.h"
#include "data/records/user_equip.h"

namespace servers {

class Player;

// A match on one level. The computer plays with the level's items.
struct TrialMatch {
  int32_t level = 0, buff = 0, mapID = 0;
  int64_t startMoney = 0;
  USER_EQUIP_INFO rival = {};
};

// `player.state<TrialProgress>()`
struct TrialProgress {
  USER_TRIAL_INFO info;
};
void clearTrial(Player& player, const TrialMatch& won);

}  // namespace servers
