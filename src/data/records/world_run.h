// The player's state in the world run.
#pragma once

#include "data/records/codec.h"

struct USER_WORLD_RUN_INFO {
  static constexpr int MAX_WORLDRUN_CARD_COUNT = 5;
  static constexpr int MAX_MISSION_ORDER_NUMBER = 3;
  static constexpr int MAX_BLOCK_COUNT = 24;

  int32_t stageGorupID = 0;
  int32_t mapID = 0;
  int32_t turn = 0;
  int32_t CurrentcharacterBlockIndex = 0;
  std::array<int32_t, MAX_WORLDRUN_CARD_COUNT> cardRunDatas{};  // the hand, by card id; 0 is an empty slot
  int64_t powerChargeTime = 0;
  int32_t powerCount = 0;
  int32_t stage = 0;  // the current one, one past the last that was cleared
  int32_t missionID = 0;
  int32_t missionPoint = 0;
  int32_t missionPassStart = 0;
  bool rewarded = false;
  int64_t timeOrder = 0;
  std::array<int32_t, MAX_MISSION_ORDER_NUMBER> missionOrderNumbers{};  // 0 is none
  std::array<int32_t, MAX_BLOCK_COUNT> blockIndexes{};    // where mission items were collected; -1 is none
  std::array<int32_t, MAX_BLOCK_COUNT> halfHalfBlocks{};  // what the half-half blocks have turned into
  int32_t missionEradicateDevilBlockIndex = 0;
  int32_t missionMoveCharacterCount = 0;
  int32_t missionEradicateDevilCount = 0;
  void fields(auto&& f) {
    FIELDS(stageGorupID, mapID, turn, CurrentcharacterBlockIndex, cardRunDatas, powerChargeTime, powerCount,
           stage, missionID, missionPoint, missionPassStart, rewarded, timeOrder, missionOrderNumbers,
           blockIndexes, halfHalfBlocks, missionEradicateDevilBlockIndex, missionMoveCharacterCount,
           missionEradicateDevilCount);
  }
};
