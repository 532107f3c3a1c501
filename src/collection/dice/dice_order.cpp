/*
 * Orders the dice list by giving each dice a row of numbers and comparing these from left to
 * right, the lowest first. What leads depends on the tab, the chosen sort state and whether a
 * socket is chosen. The sort state is kept on the device, separately for the tabs.
 */
#include "collection/dice/dice_order.h"

#include "app/game_global.h"
#include "collection/shared/list_order.h"
#include "collection/shared/sort_by_key.h"
#include "core/saved.h"
#include "data/tables/ui_define.h"
#include "items/owned/inventory.h"
#include "rules/dice_rules.h"

using SORT = UIDefine::SORT_STATE;

namespace dice {
namespace {

using Rank = std::array<int64_t, 5>;  // the dice with the lowest values comes first

// Flags are 0 for what should come first and 1 for the rest. Places that a case leaves out are 0
// for all dice and decide nothing.
Rank rankOf(const ITEM_DICE& kind, const Order& order) {
  const auto owned = inventory().GetDice(kind.itemInfoID);
  const int64_t away = owned && owned->expeditionLock;
  const int64_t notWorn = kind.itemInfoID != global().EquipInfo.dice.iteminfo_dice_ID;
  const int64_t overlaps = order.overlaps && order.overlaps(kind);
  const int32_t sort = order.sortState;
  const int64_t way = collection::directionOf(sort);
  const int64_t age = way * kind.displayOrder;

  if (sort == SORT::ABILITY_ASCENDING || sort == SORT::ABILITY_DESCENDING)
    return {away, order.isHoleChosen ? 0 : notWorn, overlaps, way * kind.holeAbilityType, age};
  const bool byAge = collection::isByAge(sort);
  if (byAge && order.tab == DICE_STATE::HOLE) {
    // Counts are negated to bring more open sockets forward: a dice with 2 gets -2 and precedes
    // one with 1. VIP dice lead among equals in the same way.
    if (order.isAbleHole) return {away, owned ? -ExtensionDefine::GetHoleCount(*owned) : 0, -kind.isVip, age};
    return {away, order.isHoleChosen ? overlaps : notWorn, age};
  }
  // The tutorial's dice gets 0 and precedes even the worn one. With firstDice at -1 no dice
  // matches, so this place has no effect.
  return {kind.itemInfoID != order.firstDice, away, order.tab == DICE_STATE::EQUIP ? notWorn : 0,
          byAge ? age : way * inventory().GetDiceEnchantGradeWithHole(kind.itemInfoID)};
}

}  // namespace

void sort(List& list, const Order& order) {
  collection::sortByKey(list, [&order](const ITEM_DICE* kind) { return rankOf(*kind, order); });
}

// The socket tab keeps two choices, one for choosing a host and one for choosing what to carve
// into it. NONE shares the choice of EQUIP.
Saved<int32_t> savedSortState(DICE_STATE tab, bool isHoleChosen) {
  using Choice = DeviceSaved<int32_t>;
  switch (tab) {
    case DICE_STATE::HOLE:
      return isHoleChosen ? Choice("SavedSortState_HOLE_SELECT", SORT::ABILITY_DESCENDING)
                          : Choice("SavedSortState_HOLE_DEFAULT", SORT::NEW_DESCENDING);
    case DICE_STATE::SELL:
      return Choice("SavedSortState_SELL", SORT::GRADE_DESCENDING);
    case DICE_STATE::ENCHANT:
      return Choice("SavedSortState_ENCHANT", SORT::GRADE_DESCENDING);
    default:
      return Choice("SavedSortState_EQUIP", SORT::GRADE_DESCENDING);
  }
}

}  // namespace dice
