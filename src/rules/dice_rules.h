// The sockets of an owned dice. Each is locked at first (-1), then open (0), then filled.
#pragma once

#include "data/records/rows_dice.h"
#include "data/records/rows_event.h"
#include "data/records/user_items.h"

struct DICE_HOLE {
  enum Type : int32_t { HOLE_NA = -1, HOLE_1, HOLE_2, HOLE_3, MAX_COUNT };
};

namespace ExtensionDefine {

inline int32_t GetGrade(const USER_ITEM_DICE& dice) { return dice.ShownGrade(); }
inline bool CanHole(const ITEM_DICE& info) { return info.holeCount > 0; }
inline bool IsSatisfiedHoleGrade(const USER_ITEM_DICE& dice, const ITEM_DICE& info) {
  return GetGrade(dice) >= info.holeGrade;
}

// Whether any socket is open, also one that this kind of dice does not have.
bool HaveWorkmanship(const USER_ITEM_DICE& dice);
bool IsWorkmanshipByDiceHole(const USER_ITEM_DICE& dice, DICE_HOLE::Type hole);

// These count only the sockets that this kind of dice has.
int32_t GetHoleCount(const USER_ITEM_DICE& dice);          // open ones, filled or not
int32_t GetEquippedHoleCount(const USER_ITEM_DICE& dice);  // filled ones
int32_t GetLockHoleCount(const USER_ITEM_DICE& dice);
DICE_HOLE::Type GetLockDiceHole(const USER_ITEM_DICE& dice, const ITEM_DICE& info);  // the next one to open

// What a buff adds to an ability (Define::ABILITY_TYPE) of a dice with so many sockets.
int32_t GetStatValueAll(const EVENT_DICE_STAT_BUFF_INFO& buff, int32_t eAbilityType, int32_t holeCount);

}  // namespace ExtensionDefine
