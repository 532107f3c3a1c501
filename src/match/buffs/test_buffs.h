// For tests of what buffs look like.
#pragma once

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/buffs/block_attacher.h"
#include "match/script/test_script.h"
#include "text/format.h"

// Fixture whose static helpers write script lines and whose other helpers read what the stage
// shows, so that a test can compare both in a few words.
struct Buffs : ScriptedMatch {
  // The line ends in a newline, so several can be joined with +. Seat 2 is the trigger unless a
  // test writes its own line.
  static std::string add(int32_t blockId, int32_t type, int32_t cause = -1, int32_t turns = 2) {
    return text::format(
        "ADD_BUFF_TO_BLOCK blockID={0} buffType={1} causeType={2} turnCount={3} triggerPlayerID=2 "
        "buffValue=2\n",
        blockId, type, cause, turns);
  }
  static std::string remove(int32_t blockId, int32_t type) {
    return text::format("REMOVE_BUFF_FROM_BLOCK blockID={0} buffType={1} targetBlock=-1\n", blockId, type);
  }
  static std::string command(int32_t type, std::string_view values, int64_t playerID = 1) {
    return text::format("EFFECT_SCRIPT playerID={0} _effectType={1} addValues={2}\n", playerID, type, values);
  }
  // The placeholder tells a label that is not shown from one that is shown empty.
  std::string textOf(std::string_view name, std::string_view path) const {
    const auto label = shown(name, path);
    return label ? label->get<widget::Label>()->text() : "(hidden)";
  }
  // Ids come in the order of the match's blocks, which matters to `ElementsAre`. A mark of the
  // right type with another effect name is left out.
  std::vector<int32_t> marked(int32_t type, std::string_view effect = "eff_skill_Finalblow_1") const {
    std::vector<int32_t> ids;
    for (const auto& one : main()._blocks)
      if (const auto mark = BlockBuffEffectAttacher::on(stage(), one->Id()).GetBuffEffectObject(type);
          mark && mark->name() == effect)
        ids.push_back(one->Id());
    return ids;
  }
  // Changes the ability alone and keeps the map's other rules. The copy is a member, so it
  // outlives this call.
  void useMap(int32_t ability) {
    rules = main().MapLogicInfo();
    rules.mapAbilityID = ability;
    main().useMapRules(rules);
  }

  MAP_LOGIC_INFO rules;
};
