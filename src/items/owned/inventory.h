// The items that the player owns, each kind in the order in which it came. Replies change them, by the
// operations of its kind; nothing here asks the server. Look-ups answer none, and changes false, for what is
// not held.
//
//   for (const auto& card : inventory()._skillCardList) ...
//   if (const auto goods = inventory().GetGoods(seq)) ...
#pragma once

#include "core/game_state.h"
#include "items/owned/card_holdings.h"
#include "items/owned/character_holdings.h"
#include "items/owned/counted_holdings.h"
#include "items/owned/dice_holdings.h"
#include "items/owned/goods_holdings.h"
#include "items/owned/landmark_holdings.h"

struct Inventory : CharacterHoldings,
                   CardHoldings,
                   GoodsHoldings,
                   DiceHoldings,
                   CountedHoldings,
                   LandmarkHoldings {};
inline Inventory& inventory() { return gameState<Inventory>(); }
