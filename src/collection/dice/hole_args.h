// The arguments of the popups for a dice's sockets: DICE_HOLE_BUY asks, DICE_HOLE_RESULT shows the result.
#pragma once

#include "data/records/user_items.h"

struct CHAR_TRANSCEND_ABILITY_PROB;
struct CHAR_TRANSCEND_TICKET;
struct ITEM_DICE;

struct DiceHoleBuyArg {
  // WorkmanShip opens a socket, Hole carves a dice into one. CharTranscendMtrl uses the same popup to ask
  // before a character transcends with a ticket.
  enum EState { None, WorkmanShip, Hole, CharTranscendMtrl };

  USER_ITEM_DICE userItemDice = {};
  const ITEM_DICE* itemDiceInfo = nullptr;
  USER_ITEM_DICE willHoleUserItemDice = {};
  int32_t diceHole = -1;
  int64_t charSeq = 0;
  const CHAR_TRANSCEND_TICKET* charTrsdTicket = nullptr;
  const CHAR_TRANSCEND_ABILITY_PROB* charTrsdProb = nullptr;
  EState eState = None;
};

// The request's `okAction` runs when the popup closes.
struct DiceHoleResultArg {
  USER_ITEM_DICE userItemDice = {};  // as it is now
  const ITEM_DICE* itemDiceInfo = nullptr;
  USER_ITEM_DICE willHoleUserItemDice = {};
  int32_t diceHole = -1;
  DiceHoleBuyArg::EState eState = DiceHoleBuyArg::None;
};
