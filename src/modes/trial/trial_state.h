// Trials: a ladder of matches against the computer, each with a buff of the player's choice.
#pragma once

#include "data/records/mode_records.h"
#include "data/records/rows_mode.h"
#include "net/game/wire.h"
#include "rules/refusal.h"

namespace trials {

const USER_TRIAL_INFO& progress();
std::vector<const TRIAL_INFO*> levels();  // the highest first
int32_t playableLevel();                  // after the last cleared one; may lie beyond the table
int32_t highestLevel();                   // of the table
Refusal whyNotEnter(int32_t level);
Refusal whyNotStepBack(int32_t level);

}  // namespace trials

namespace NetworkProcess {

net::Sent Send_CG_TRIAL_MATCH(int32_t buffIdx);  // of the three on offer
net::Sent Send_CG_TRIAL_RESET(int32_t level);
net::Sent Send_CG_TRIAL_PRESET_CHANGE(int32_t presetIdx);

}  // namespace NetworkProcess
