// A buff as a message or a snapshot tells it: on a block, or on a piece.
#pragma once

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"

// A type that the table lacks has no name, but still counts.
inline BUFF_INFO buffOfType(int32_t buffType) {
  const BUFF_INFO* row = tables().GetBuffInfo(buffType);
  BUFF_INFO info = row ? *row : BUFF_INFO();
  info.buffType = buffType;
  return info;
}

template <class Message>
BUFF_INFO buffOf(const Message& p) {
  BUFF_INFO info = buffOfType(p.buffType);
  info.value = p.buffValue;
  info.triggerPlayerId = p.triggerPlayerID;
  info.remainTurnCount = p.turnCount;
  info.isImmortal = p.isImmortal;
  return info;
}

// Whom a block's buff is meant for and how often it has acted is told only as it comes.
inline void keepUntold(BUFF_INFO& info, const BUFF_INFO* before) {
  if (!before) return;
  info.targetPlayerId = before->targetPlayerId;
  info.causeID = before->causeID;
  info.activeCount = before->activeCount;
}

// None for a type that the table lacks, which is logged.
template <class Message>
std::optional<BUFF_INFO> buffOfPiece(const Message& p) {
  const BUFF_INFO* row = tables().GetBuffInfo(p.buffType);
  if (!row) {
    engine::logWarning("There is no buff " + std::to_string(p.buffType));
    return {};
  }
  BUFF_INFO info = *row;
  info.value = p.buffValue;
  info.triggerPlayerId = p.triggerPlayerID;
  info.remainTurnCount = p.turnCount;
  info.additionalData = p.additionalData;
  info.additionalData2 = p.additionalData2;
  info.causeType = p.causeType;
  info.causeID = p.causeId;
  return info;
}
