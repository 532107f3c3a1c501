// The playroom: each side has three toys and a mess, and sets them up on blocks for some turns. It is
// main.state<ToyModel>().
#pragma once

#include <array>
#include <map>
#include <set>
#include <vector>

#include "data/records/theme_map_records.h"
#include "match/core/held_cards.h"
#include "match/core/missed_turns.h"

struct ToyModel {
  static constexpr size_t messSlot = 3;

  std::vector<TOY_INFO> _infos;               // the slots of the viewer's side
  std::map<int32_t, TOY_INFO> _installInfos;  // by block
  int32_t UseEnable = SKILL_USE_RESTRICTIONS_TYPE::SUT_ALEADY_USE_SKILL;
  std::array<int32_t, 4> UseRestrictions{};  // by slot

  HeardTurn heardTurn;         // the last one
  std::set<int32_t> toldAnew;  // blocks whose toy's turns were told since the player has come back
};

struct ToyLevelChanges {  // a moment
  TOY_INFO toy;
  bool isUp;
};
