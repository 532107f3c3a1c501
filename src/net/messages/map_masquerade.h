// The masquerade.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the masquerade's choice request and the match messages that start it, offer a choice,
// report the state and update the whole picture. They hold data only, and each passes its members
// to a visitor through fields. The update also nests two small records that have their own fields,
// so a visitor can descend into them.
struct P_CG_SELECT_MASQUERADE : net::Request<Packet_CG::CG_SELECT_MASQUERADE> {
  int64_t targetPlayerId = 0;
  int32_t conditionType = 0;
  int32_t effectType = 0;
  void fields(auto&& f) { FIELDS(targetPlayerId, conditionType, effectType); }
};

struct P_GC_START_MASQUERADE : net::MatchMessage<Packet_GC::GC_START_MASQUERADE> {
  std::array<int32_t, 4> conditionIds{};
  std::array<int32_t, 4> abilityIds{};
  // Three ids are named, second to fourth, beside arrays of four.
  int64_t secondPlayerID = 0;
  int64_t thirdPlayerID = 0;
  int64_t fourthPlayerID = 0;
  int64_t waitTime = 0;
  void fields(auto&& f) {
    FIELDS(conditionIds, abilityIds, secondPlayerID, thirdPlayerID, fourthPlayerID, waitTime);
  }
};

struct P_GC_SELECT_MASQUERADE : net::MatchMessage<Packet_GC::GC_SELECT_MASQUERADE> {
  int32_t turn = 0;
  // The two flags are independent, so a turn can allow a condition, an ability, both or neither.
  bool canSelectCondition = false;
  bool canSelectAbility = false;
  int64_t waitTime = 0;
  void fields(auto&& f) { FIELDS(turn, canSelectCondition, canSelectAbility, waitTime); }
};

struct P_GC_STATE_MASQUERADE : net::MatchMessage<Packet_GC::GC_STATE_MASQUERADE> {
  int32_t turn = 0;
  int32_t abilityinfoIndex = 0;
  int32_t selectedConditionId = 0;
  int32_t selectedAbilityId = 0;
  void fields(auto&& f) { FIELDS(turn, abilityinfoIndex, selectedConditionId, selectedAbilityId); }
};

struct P_GC_UPDATE_MASQUERADE : net::MatchMessage<Packet_GC::GC_UPDATE_MASQUERADE> {
  // A nested record without a packet id of its own; it travels only inside the update.
  struct Inventory {
    int32_t id = 0;
    // Still listed in FIELDS, so dropping it would shift what a visitor meets after id.
    int32_t unused = 0;
    bool isSelected = false;
    void fields(auto&& f) { FIELDS(id, unused, isSelected); }
  };
  struct Info {
    // Starts at -1, unlike the other player ids here, which start at 0.
    int64_t playerId = -1;
    int32_t conditionId = 0;
    int32_t abilityId = 0;
    void fields(auto&& f) { FIELDS(playerId, conditionId, abilityId); }
  };
  // No braces are needed, as Inventory initializes each of its own members.
  std::array<Inventory, 4> conditionInventories;
  std::array<Inventory, 4> abilityInventories;
  std::array<Info, 2> firstTeamInfos;
  std::array<Info, 2> secondTeamInfos;
  int32_t turn = 0;
  int64_t waitTime = 0;
  int64_t currentTurnPlayerId = 0;
  void fields(auto&& f) {
    FIELDS(conditionInventories, abilityInventories, firstTeamInfos, secondTeamInfos, turn, waitTime,
           currentTurnPlayerId);
  }
};
