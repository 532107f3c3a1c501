/*
 * Works out what can become of a player's dice from the inventory, the tables and the VIP data:
 * the price of the next step, whether sockets can be opened, and which abilities clash. The
 * functions look everything up anew at each call. NextStep instead fixes its values when it is
 * constructed, so it has to be built again after the inventory changes.
 */
#include "collection/dice/dice_growth.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "items/dice_rows/dice_settings.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "rules/dice_grades.h"

using namespace ExtensionDefine;

namespace dice {
namespace {

// Two abilities are alike if they are equal or some group lists both. With a group of 3 and 7, 3
// is like 7; an ability in no group is like itself alone.
bool areAlike(int32_t ability, int32_t other) {
  return ability == other || std::ranges::any_of(tables()._diceAbilityGroupList, [&](const auto& group) {
           return std::ranges::count(group.abilityTypeList, ability) != 0 &&
                  std::ranges::count(group.abilityTypeList, other) != 0;
         });
}

}  // namespace

const ITEM_DICE* kindOf(const USER_ITEM_DICE& dice) {
  return tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
}

const ITEM_DICE_DUST* dustKindOf(int32_t diceId) {
  return tables()._itemDiceDustMap.find(tables().GetDiceDustItemInfoID(diceId));
}

const USER_ITEM_OTHER* dustOf(int32_t diceId) {
  return inventory().GetOtherItem(Define::ITEM_TYPE::ITEM_TYPE_DICE_DUST,
                                  tables().GetDiceDustItemInfoID(diceId));
}

const MASTERY_INFO* masteryOf(int32_t diceId) {
  return tables().GetMasteryInfoByType(Define::MASTERY_TYPE::DICE, diceId);
}

int64_t dustForFragment() { return setting(GLOBAL_DATA::MASTERY_DICE_DUST_EXCHANGE_RATE); }

// Another order of the factors would give a coin more or less for some prices.
int64_t discounted(int64_t gold, int32_t percent) {
  // The cast cuts off the fraction: 1001 gold at 10 percent gives 900.9 and so 900. For 100 gold
  // at 42 percent the product falls just short of 58, and the result is 57.
  return static_cast<int64_t>((100 - percent) * 0.01 * static_cast<double>(gold));
}

NextStep::NextStep(const ITEM_DICE& kind)
    : owned(inventory().GetDice(kind.itemInfoID)),
      grade(inventory().GetDiceEnchantGrade(kind.itemInfoID)),
      dustHeld(inventory().GetOwnDiceDustCount(kind.itemInfoID)),
      dustNeeded(util::dustForNextGrade(kind.itemInfoID)),
      hasDust(util::IsEnchantDiceDust(kind)) {
  // An owned dice of grade 4 is priced for grade 5; one still to be made is priced at its starting
  // grade, without the added 1.
  gold = fullGold = tables().GetDiceEnchantGoldNeedValue(kind.itemInfoID, owned ? grade + 1 : grade);
  // The discount is for enchanting alone. For a dice that is not owned, vipDiscount stays 0 and
  // gold equals fullGold.
  if (const VIP_INFO* vip = global().curUserVipInfo; vip && owned) {
    vipDiscount = vip->discountEnchant_dice;
    gold = discounted(fullGold, vipDiscount);
  }
}

bool isFullyGrown(const ITEM_DICE& kind) {
  const auto owned = inventory().GetDice(kind.itemInfoID);
  if (!owned) return false;
  // Where sockets are possible they decide alone, and the grade isn't looked at.
  if (CanHole(kind)) return GetHoleCount(*owned) >= kind.holeCount;
  const std::optional<int32_t> highest = highestDiceGrade(kind.itemInfoID);
  // A dice for which no highest grade is known counts as fully grown.
  return !highest || owned->enchant_value >= *highest;
}

bool isLevelRewardDue() { return inventory()._diceRewardLevelReceiveTime <= now(); }

bool isDustEnough() { return std::ranges::any_of(tables()._itemDiceMap, util::IsEnchantDiceDust); }

bool takesPartInCarving(const ITEM_DICE& kind) {
  const auto owned = inventory().GetDice(kind.itemInfoID);
  return owned && CanHole(kind) && IsSatisfiedHoleGrade(*owned, kind);
}

bool canOpenHole(const ITEM_DICE& kind) {
  const auto owned = inventory().GetDice(kind.itemInfoID);
  // The count of locked sockets is tested first, because the price is asked for a locked socket
  // and needs one to exist.
  return owned && GetLockHoleCount(*owned) > 0 &&
         inventory().GetOwnDiceDustCount(kind.itemInfoID) >=
             GUIDiceSo::GetWorkmanshipPrice(GetLockDiceHole(*owned, kind), kind);
}

bool overlaps(const USER_ITEM_DICE& host, int32_t hole, const ITEM_DICE& candidate) {
  const ITEM_DICE* kind = kindOf(host);
  if (!kind) return false;
  // If several ability sets share the index, the last one counts.
  if (const auto sets = tables()._diceAbilityMap.find(kind->abilityIndex); !sets.empty())
    for (const DICE_ABILITY& own : sets.back().abilityInfo)
      if (areAlike(own.abilityType, candidate.holeAbilityType)) return true;
  for (int32_t other = 0; other < std::ssize(host.hole); ++other) {
    // The socket in question is passed over, since its content would be replaced. A socket whose
    // seq leads to no dice counts as empty.
    const auto carved = other != hole ? inventory().GetDiceBySeq(host.hole[other]) : nullptr;
    const ITEM_DICE* inside = carved ? kindOf(*carved) : nullptr;
    if (inside && areAlike(inside->holeAbilityType, candidate.holeAbilityType)) return true;
  }
  return false;
}

}  // namespace dice
