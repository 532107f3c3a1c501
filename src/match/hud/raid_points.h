// In a guild raid, the place of the stakes shows how many points the guild has won so far. Stands on the
// match controller's object.
#pragma once

#include "engine/component.h"

class ingame_main;

class RaidPoints : public engine::Component {
 public:
  void Init(const ingame_main& main, engine::Object& turnMoneyInfo);

 private:
  engine::Routine UpdateGuildRaidCurrency(int64_t after);
  void show(int64_t currency);

  engine::Ref<engine::Object> goTurnMoneyInfo_;
  int64_t shown_ = 0;
};
