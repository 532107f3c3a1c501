// The player's dice, and the two that are taken into a match.
#pragma once

#include <memory>

#include "core/owned_items.h"
#include "data/records/user_items.h"

class DiceHoldings {
 public:
  DiceHoldings(const DiceHoldings&) = delete;

  bool AddDice(const USER_ITEM_DICE& userItemDice);
  bool UpdateDice(const USER_ITEM_DICE& userItemDice);
  std::shared_ptr<USER_ITEM_DICE> GetDice(int32_t itemInfoID_Dice) const;
  std::shared_ptr<USER_ITEM_DICE> GetDiceBySeq(int64_t seq) const;
  bool IsOwnDice(int32_t itemInfoID_Dice) const { return GetDice(itemInfoID_Dice) != nullptr; }
  int32_t GetOwnDiceCount() const;

  void EquipDice(int64_t diceSeq) const;
  void EquipSecondDice(int64_t diceSeq) const;  // 0 takes it off, and so does a first dice that is too weak
  static bool IsEquipDice(int32_t itemID);

  int32_t GetDiceEnchantGrade(int32_t itemInfoID) const;  // of one not owned: one below its first
  int32_t GetDiceEnchantGradeWithHole(int32_t itemInfoID) const;
  int32_t GetTotalDiceGrade() const;

  const CustomDictionary<int64_t, std::shared_ptr<USER_ITEM_DICE>>& _diceList = dice_;

  int64_t _diceRewardLevelReceiveTime = 0;  // when the next reward for the dice's levels can be had

 protected:
  DiceHoldings() = default;

 private:
  CustomDictionary<int64_t, std::shared_ptr<USER_ITEM_DICE>> dice_;
};

namespace util {
// Whether the first dice is strong enough to take a second one along.
bool IsEnableHiddenDiceEquip(int64_t enchantValue);
}  // namespace util
