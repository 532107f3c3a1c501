// The player's mastery boards, and the bonus that each gives to its items. A `masteryType` is a
// Define::MASTERY_TYPE; an `itemType` the type of a goods or card, or the id of a character or dice.
#pragma once

#include <map>

#include "core/game_state.h"
#include "data/records/kinds.h"
#include "items/owned/skill_card.h"

class MasteryManager {
 public:
  // Also updates the owned cards. A board that no table knows is ignored.
  void AddOrUpdate(const USER_MASTERY_INFO& info);
  void AllUpdateBuffTime();

  // An empty record for a board that the player doesn't have. References stay valid.
  const USER_MASTERY_INFO& GetMastery(int32_t masteryId) const;
  static bool IsValidMastery(const USER_MASTERY_INFO& masteryInfo) { return masteryInfo.id > 0; }

  // None for an item that has no mastery.
  const USER_MASTERY_INFO* GetMasteryByItemType(KindOf<Define::MASTERY_TYPE> masteryType,
                                                int32_t itemType) const;
  std::optional<USER_MASTERY_EQUIP_INFO> GetUserMasteryEquipInfo(KindOf<Define::MASTERY_TYPE> masteryType,
                                                                 int32_t itemType) const;
  // None before the first run of the board, too.
  std::optional<SkillCard::MasteryData> GetSkillCardMastery(int32_t type) const;

 private:
  std::map<int32_t, USER_MASTERY_INFO> dicMasteryInfo_;
};
inline MasteryManager& masteries() { return gameState<MasteryManager>(); }

bool hasMasteryFragments(int32_t masteryType);  // for one of the open boards of this type
