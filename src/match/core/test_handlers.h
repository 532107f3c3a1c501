// For tests of what the messages do to the model of a match that nobody shows. The board: resorts on 3, 9 and
// 15, the prison on 6, the reward on 12, the tax on 18, cities between them.
#pragma once

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/core/match_rules.h"
#include "match/script/test_script.h"

struct Handlers : ScriptedMatch {
  void open(const std::string& head = "", const std::string& room = "") {
    begin("room views=0 " + room + "\n" + head);
    requests();
  }
  void walk(int64_t id, int32_t steps, const std::string& more = "") {
    play("MOVE_FORWARD playerID=" + std::to_string(id) + " step=" + std::to_string(steps) + " causeType=-1 " +
         (more.empty() ? "fakeStep=" + std::to_string(steps) : more));
  }
  void carry(int64_t id, int32_t buffType, double value = 0) {
    BUFF_INFO buff;
    buff.buffType = buffType;
    buff.value = value;
    player(id).SetBuff(buff, -1);
  }
  void put(int32_t blockId, int32_t buffType, int64_t trigger, double value) {
    BUFF_INFO buff;
    buff.buffType = buffType;
    buff.triggerPlayerId = trigger;
    buff.value = value;
    buff.remainTurnCount = -1;
    block(blockId).GetBuffControl().AddBuff(buff);
  }
  double valueOf(int32_t blockId, int32_t buffType) const {
    const BUFF_INFO* buff = block(blockId).GetBuffControl().GetBuffByType(buffType);
    return buff ? buff->value : -1;
  }
  double timeOf(const std::string& steps) {
    const float before = main().ElapsedTimeSinceGameStart;
    play(steps);
    return main().ElapsedTimeSinceGameStart - before;
  }
};
