// Buffs on blocks and on players.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Carries buffs as they are put on, changed on and taken off blocks and players, in data structs
// whose fields() shows the members to a visitor. The add messages hold the target, type, value,
// turn count and cause, while the removals hold less, so a receiver has to find the buff from the
// few members given. This struct builds on PACKET_GAME_BASE and so, unlike the others here, names
// no packet id.
struct P_GC_SET_BOOST_BUFF : PACKET_GAME_BASE {
  int32_t blockID = 0;
  double buffValue = 0;
  void fields(auto&& f) { FIELDS(blockID, buffValue); }
};

struct P_GC_ARRIVE_RANDOM_BLOCK_BUFF : net::MatchMessage<Packet_GC::GC_ARRIVE_RANDOM_BLOCK_BUFF> {
  int32_t randomBlockId = 0;
  int32_t currentBuffValue = 0;
  void fields(auto&& f) { FIELDS(randomBlockId, currentBuffValue); }
};

struct P_GC_REMOVE_CHAR_BUFF_BY_PASS_BLOCK : net::MatchMessage<Packet_GC::GC_REMOVE_CHAR_BUFF_BY_PASS_BLOCK> {
  int32_t blockID = 0;
  void fields(auto&& f) { FIELDS(blockID); }
};

struct P_GC_ON_BUFF_SLOT : net::MatchMessage<Packet_GC::GC_ON_BUFF_SLOT> {
  int32_t _buffSlotDataId = 0;
  // Both lists have a fixed size and no count, and start as zeros. With three blocks filled in,
  // the other 17 slots still go to the visitor as 0.
  std::array<int32_t, 20> _blockList{};
  std::array<int64_t, 4> _playerList{};
  void fields(auto&& f) { FIELDS(_buffSlotDataId, _blockList, _playerList); }
};

struct P_GC_ADD_TAME_TO_CHAR : net::MatchMessage<Packet_GC::GC_ADD_TAME_TO_CHAR> {
  // The trigger comes before the target here, while P_GC_ADD_BUFF_TO_CHAR puts the target first.
  // Both are int64_t, so the compiler does not notice if they are swapped.
  int64_t triggerPlayerID = 0;
  int64_t targetPlayerID = 0;
  int32_t buffType = 0;
  int32_t turnCount = 0;
  double buffValue = 0;
  double additionalData = 0;
  int32_t causeType = 0;
  int32_t causeId = 0;
  void fields(auto&& f) {
    FIELDS(triggerPlayerID, targetPlayerID, buffType, turnCount, buffValue, additionalData, causeType,
           causeId);
  }
};

struct P_GC_REMOVE_TAME_FROM_CHAR : net::MatchMessage<Packet_GC::GC_REMOVE_TAME_FROM_CHAR> {
  int64_t targetPlayerId = 0;
  int32_t buffType = 0;
  void fields(auto&& f) { FIELDS(targetPlayerId, buffType); }
};

struct P_GC_ADD_BUFF_TO_BLOCK : net::MatchMessage<Packet_GC::GC_ADD_BUFF_TO_BLOCK> {
  int32_t blockID = 0;
  int32_t buffType = 0;
  double buffValue = 0;
  int64_t triggerPlayerID = 0;
  int32_t turnCount = 0;
  bool isImmortal = false;
  double additionalData = 0;
  int64_t targetPlayerID = 0;
  int32_t causeType = 0;
  int32_t causeID = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) {
    FIELDS(blockID, buffType, buffValue, triggerPlayerID, turnCount, isImmortal, additionalData,
           targetPlayerID, causeType, causeID, activeCount);
  }
};

// Close to P_GC_ADD_BUFF_TO_BLOCK but not interchangeable with it: causeType comes before the
// additional values, there are two of those, and there is no target player, cause id or active
// count.
struct P_GC_MODIFY_BUFF_FROM_BLOCK : net::MatchMessage<Packet_GC::GC_MODIFY_BUFF_FROM_BLOCK> {
  int32_t blockID = 0;
  int32_t buffType = 0;
  double buffValue = 0;
  int64_t triggerPlayerID = 0;
  int32_t turnCount = 0;
  bool isImmortal = false;
  int32_t causeType = 0;
  double additional = 0;
  double additional2 = 0;
  void fields(auto&& f) {
    FIELDS(blockID, buffType, buffValue, triggerPlayerID, turnCount, isImmortal, causeType, additional,
           additional2);
  }
};

struct P_GC_REMOVE_BUFF_FROM_BLOCK : net::MatchMessage<Packet_GC::GC_REMOVE_BUFF_FROM_BLOCK> {
  int32_t blockID = 0;
  int32_t buffType = 0;
  int32_t refreshMultipleValue = 0;
  // A second block beside blockID, listed after the buff type; the two are separate values and
  // nothing here keeps them equal or different.
  int32_t targetBlock = 0;
  int32_t causeType = 0;
  int32_t causeId = 0;
  void fields(auto&& f) { FIELDS(blockID, buffType, refreshMultipleValue, targetBlock, causeType, causeId); }
};

struct P_GC_ADD_BUFF_TO_CHAR : net::MatchMessage<Packet_GC::GC_ADD_BUFF_TO_CHAR> {
  int64_t targetPlayerID = 0;
  int32_t buffType = 0;
  double buffValue = 0;
  int64_t triggerPlayerID = 0;
  int32_t turnCount = 0;
  int32_t causeType = 0;
  int32_t causeId = 0;
  double additionalData = 0;
  double additionalData2 = 0;
  // An int32_t and not a bool, so a visitor that picks its handling by type treats it as a 32-bit
  // number.
  int32_t enableSecondDice = 0;
  void fields(auto&& f) {
    FIELDS(targetPlayerID, buffType, buffValue, triggerPlayerID, turnCount, causeType, causeId,
           additionalData, additionalData2, enableSecondDice);
  }
};

struct P_GC_REMOVE_BUFF_FROM_CHAR : net::MatchMessage<Packet_GC::GC_REMOVE_BUFF_FROM_CHAR> {
  int64_t targetPlayerID = 0;
  int32_t buffType = 0;
  int32_t buffSlotNum = 0;
  int32_t enableSecondDice = 0;
  void fields(auto&& f) { FIELDS(targetPlayerID, buffType, buffSlotNum, enableSecondDice); }
};

struct P_GC_ADD_ABILITY_BUFF_TO_CHAR : net::MatchMessage<Packet_GC::GC_ADD_ABILITY_BUFF_TO_CHAR> {
  int64_t targetPlayerID = 0;
  int32_t abilityType = 0;
  // A whole number, unlike the double buffValue of the buff messages, so a fraction stored here is
  // cut off: 1.5 becomes 1.
  int32_t abilityValue = 0;
  int32_t abilityTurnCount = 0;
  int32_t causeType = 0;
  void fields(auto&& f) { FIELDS(targetPlayerID, abilityType, abilityValue, abilityTurnCount, causeType); }
};

// Names only the player. No ability type is given, so a receiver cannot tell from these members
// which of several ability buffs is meant.
struct P_GC_REMOVE_ABILITY_BUFF_FROM_CHAR : net::MatchMessage<Packet_GC::GC_REMOVE_ABILITY_BUFF_FROM_CHAR> {
  int64_t targetPlayerID = 0;
  void fields(auto&& f) { FIELDS(targetPlayerID); }
};
