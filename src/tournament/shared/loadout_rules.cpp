#include "tournament/shared/loadout_rules.h"

#include "core/item_terms.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_character.h"
#include "data/records/rows_skillcard.h"
#include "data/records/user_equip.h"
#include "items/owned/inventory.h"
#include "rules/deck_locks.h"

bool canJoinLoadout(const Character& character) {
  return character.isPlayable() && !character.userItemCharacter.expeditionLock;
}

bool canJoinLoadout(const USER_ITEM_DICE& dice) { return !dice.expeditionLock; }

bool canJoinLoadout(const SkillCard& card) {
  return card.skillCardInfo()->equip_flag == EquipFlag::playable && !card.UserItemSkill().expeditionLock &&
         !util::IsSubscribeSkill(card.iteminfo_skill_ID(), true, false) && !isTermOver(card.limittime());
}

bool isThereAfter(int64_t limitTime, int64_t itemEnd) { return !hasEnded(itemEnd, limitTime); }

bool isPlayableAfter(int64_t limitTime, const SkillCard& card) {
  const ITEM_SKILLCARD& row = *card.skillCardInfo();
  return row.equip_flag == EquipFlag::playable && isThereAfter(limitTime, row.illusionTime) &&
         isThereAfter(limitTime, card.limittime());
}

bool isLoadoutComplete(const USER_TOURNAMENT_EQUIP_INFO& loadout) {
  return hasCharacterAndDice(loadout) && std::ranges::min(loadout.skillcardSeq) >= 1;
}

bool hasCharacterAndDice(const USER_TOURNAMENT_EQUIP_INFO& loadout) {
  return loadout.characterSeq >= 1 && loadout.diceSeq >= 1;
}
