#include "items/owned/dice_holdings.h"

#include "app/game_global.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "rules/dice_rules.h"

namespace {

USER_EQUIP_INFO& equipped() { return global().ownRecords().EquipInfo; }

void logFailure(const char* what, int64_t number) { engine::logError(what + std::to_string(number)); }

void equip(USER_ITEM_DICE& slot, const std::shared_ptr<USER_ITEM_DICE>& dice, int64_t diceSeq) {
  if (dice)
    slot = *dice;
  else
    logFailure("Not Found Equip Dice Seq : ", diceSeq);
}

}  // namespace

bool util::IsEnableHiddenDiceEquip(int64_t enchantValue) {
  return enchantValue >= setting(GLOBAL_DATA::HIDDEN_DICE_EQUIP_MAIN_DICE_GRADE) - 1;
}

bool DiceHoldings::AddDice(const USER_ITEM_DICE& userItemDice) {
  if (dice_.contains(userItemDice.seq)) return false;
  if (!tables()._itemDiceMap.contains(userItemDice.iteminfo_dice_ID)) {
    logFailure("AddDice failed. unknown dice : ", userItemDice.iteminfo_dice_ID);
    return false;
  }
  dice_.Add(userItemDice.seq, std::make_shared<USER_ITEM_DICE>(userItemDice));
  return true;
}

bool DiceHoldings::UpdateDice(const USER_ITEM_DICE& userItemDice) {
  if (!dice_.contains(userItemDice.seq)) return false;
  dice_.at(userItemDice.seq) = std::make_shared<USER_ITEM_DICE>(userItemDice);
  ownedItemsChanged = true;
  return true;
}

std::shared_ptr<USER_ITEM_DICE> DiceHoldings::GetDice(int32_t itemInfoID_Dice) const {
  for (const auto& [seq, dice] : dice_)
    if (dice->iteminfo_dice_ID == itemInfoID_Dice) return dice;
  return nullptr;
}

std::shared_ptr<USER_ITEM_DICE> DiceHoldings::GetDiceBySeq(int64_t seq) const {
  return dice_.contains(seq) ? dice_.at(seq) : nullptr;
}

int32_t DiceHoldings::GetOwnDiceCount() const {
  return static_cast<int32_t>(std::ranges::count_if(
      tables()._itemDiceMap, [&](const ITEM_DICE& row) { return IsOwnDice(row.itemInfoID); }));
}

void DiceHoldings::EquipDice(int64_t diceSeq) const {
  equip(equipped().dice, GetDiceBySeq(diceSeq), diceSeq);
}

void DiceHoldings::EquipSecondDice(int64_t diceSeq) const {
  if (diceSeq > 0 && util::IsEnableHiddenDiceEquip(equipped().dice.enchant_value))
    equip(equipped().secondDice, GetDiceBySeq(diceSeq), diceSeq);
  else
    equipped().secondDice = {};
}

bool DiceHoldings::IsEquipDice(int32_t itemID) {
  return equipped().dice.iteminfo_dice_ID == itemID || equipped().secondDice.iteminfo_dice_ID == itemID;
}

int32_t DiceHoldings::GetDiceEnchantGrade(int32_t itemInfoID) const {
  const DICE_ENCHANT_INFO* enchant = tables().GetDiceEnchantInfo(itemInfoID);
  if (!enchant) {
    logFailure("GetDiceEnchantGrade - Invalid itemInfoID:", itemInfoID);
    return 0;
  }
  const auto dice = GetDice(itemInfoID);
  return dice ? static_cast<int32_t>(dice->enchant_value) : enchant->enchantValueMin - 1;
}

int32_t DiceHoldings::GetDiceEnchantGradeWithHole(int32_t itemInfoID) const {
  const auto dice = tables().GetDiceEnchantInfo(itemInfoID) ? GetDice(itemInfoID) : nullptr;
  return GetDiceEnchantGrade(itemInfoID) + (dice ? ExtensionDefine::GetHoleCount(*dice) : 0);
}

int32_t DiceHoldings::GetTotalDiceGrade() const {
  int64_t total = 0;
  for (const auto& [seq, dice] : dice_) total += dice->ShownGrade();
  return static_cast<int32_t>(total);
}
