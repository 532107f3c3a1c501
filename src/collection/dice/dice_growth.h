// What the player's dice can become: the next grade and its price, sockets and what fits into them.
#pragma once

#include "data/records/rows_dice.h"
#include "data/records/user_items.h"
#include "rules/dice_rules.h"

struct MASTERY_INFO;

namespace dice {

const ITEM_DICE* kindOf(const USER_ITEM_DICE& dice);
const ITEM_DICE_DUST* dustKindOf(int32_t diceId);
const USER_ITEM_OTHER* dustOf(int32_t diceId);  // null or a record of 0 while the player has none
const MASTERY_INFO* masteryOf(int32_t diceId);
int64_t dustForFragment();  // of a mastery

// What comes next for a dice: its enchantment by one grade or, while the player does not own it, its making.
struct NextStep {
  explicit NextStep(const ITEM_DICE& kind);
  bool exists() const { return dustNeeded != 0; }

  std::shared_ptr<USER_ITEM_DICE> owned;
  int32_t grade = 0;  // the enchant value before the step
  int64_t dustHeld = 0, dustNeeded = 0;
  bool hasDust = false;            // enough for the step
  int64_t fullGold = 0, gold = 0;  // the price before and after the discount
  int32_t vipDiscount = 0;         // the discount in percent
};
int64_t discounted(int64_t gold, int32_t percent);

// The player owns it, and all its sockets are open; without sockets, it has the top grade.
bool isFullyGrown(const ITEM_DICE& kind);
bool isLevelRewardDue();  // the reward of the dice level can be taken
bool isDustEnough();      // to enchant or make a dice

// --- sockets
// The player owns it, and its grade is high enough both to hold other dice and to be carved into one.
bool takesPartInCarving(const ITEM_DICE& kind);
bool canOpenHole(const ITEM_DICE& kind);  // a socket is locked, and the player has the dust to open it
// Whether the host has the candidate's ability already, or one of its group: by itself or in another socket.
bool overlaps(const USER_ITEM_DICE& host, int32_t hole, const ITEM_DICE& candidate);

}  // namespace dice
