// A buff on a block as a message or a snapshot tells it.
#pragma once

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"

// A type that the table lacks still counts for the toll.
template <class Message>
BUFF_INFO buffOf(const Message& p) {
  const BUFF_INFO* row = tables().GetBuffInfo(p.buffType);
  BUFF_INFO info = row ? *row : BUFF_INFO();
  info.buffType = p.buffType;
  info.value = p.buffValue;
  info.triggerPlayerId = p.triggerPlayerID;
  info.remainTurnCount = p.turnCount;
  info.isImmortal = p.isImmortal;
  return info;
}
