// A buff on a block as a message or a snapshot tells it.
#pragma once

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"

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
