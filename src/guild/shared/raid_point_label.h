// Points of the guild raid that are counted up or down before the player's eyes.
#pragma once

#include "engine/routine.h"
#include "widgets/label.h"

namespace util {

struct RaidPointStyle {
  bool forMoney = true;  // in units, as raid points are told; else the plain number
  bool forBMFont = false;
};
engine::Routine ChangeGuildRaidPointLabel(engine::Ref<widget::Label> label, int64_t before, int64_t after,
                                          double time, RaidPointStyle style = {});

}  // namespace util
