/*
 * Stores the mastery boards by id and works out the bonus that an item gets from them. A lookup by
 * item goes through the table row to the board id and from there to the held record, so an item
 * without a row and a board that isn't held give different answers. An accepted update is also
 * passed on to the inventory.
 */
#include "items/owned/mastery_manager.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"

void MasteryManager::AddOrUpdate(const USER_MASTERY_INFO& info) {
  if (!tables().GetMasteryInfo(info.id)) return;
  dicMasteryInfo_[info.id] = info;
  inventory().masteryUpdated(info);
}

void MasteryManager::AllUpdateBuffTime() {
  for (auto& [id, board] : dicMasteryInfo_) board.UpdateBuffTime(now());
}

// The empty record is static, so a reference to it outlives the call, and its id of 0 fails
// IsValidMastery.
const USER_MASTERY_INFO& MasteryManager::GetMastery(int32_t masteryId) const {
  static constexpr USER_MASTERY_INFO empty;
  const auto held = dicMasteryInfo_.find(masteryId);
  return held == dicMasteryInfo_.end() ? empty : held->second;
}

const USER_MASTERY_INFO* MasteryManager::GetMasteryByItemType(KindOf<Define::MASTERY_TYPE> masteryType,
                                                              int32_t itemType) const {
  const MASTERY_INFO* row = tables().GetMasteryInfoByType(masteryType, itemType);
  return row ? &GetMastery(row->_masteryId) : nullptr;
}

std::optional<USER_MASTERY_EQUIP_INFO> MasteryManager::GetUserMasteryEquipInfo(
    KindOf<Define::MASTERY_TYPE> masteryType, int32_t itemType) const {
  const USER_MASTERY_INFO* board = GetMasteryByItemType(masteryType, itemType);
  if (!board) return std::nullopt;
  // The buff is over in the very second of limitTime, and missionValue then counts as 0.
  const bool isBuffed = now() < board->limitTime;
  const MASTERY_ABILITY_INFO* ability = board->AbilityInfo();
  return USER_MASTERY_EQUIP_INFO{
      .increaseInfo = {board->GetMasteryValue(), isBuffed ? board->missionValue : 0},
      .masteryAbilityId = board->AbilityId(),
      .masteryAbilityValue = ability ? ability->abilityValue1 : -1};
}

std::optional<SkillCard::MasteryData> MasteryManager::GetSkillCardMastery(int32_t type) const {
  const USER_MASTERY_INFO* board = GetMasteryByItemType(Define::MASTERY_TYPE::SKILLCARD, type);
  // An item with a row but no held board gives a pointer to the empty record, so both checks are
  // needed.
  if (!board || !IsValidMastery(*board)) return std::nullopt;
  return SkillCard::MasteryData(*board);
}

bool hasMasteryFragments(int32_t masteryType) {
  return std::ranges::any_of(tables().GetOpenMasteryTable(masteryType), [](const MASTERY_INFO* board) {
    return inventory().GetMasteryFragmentsCount(Define::ITEM_TYPE::ITEM_TYPE_FRAGMENT, board->_masteryId) > 0;
  });
}
