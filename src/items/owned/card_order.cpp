#include "items/owned/card_order.h"

#include "data/records/rows_skillcard.h"
#include "items/owned/skill_card.h"

std::array<int64_t, 5> util::strengthOf(const SkillCard& card) {
  const USER_ITEM_SKILL& record = card.UserItemSkill();
  return {card.skillCardInfo()->level, record.transcendEnchantCount, record.enchantCount,
          card.skillCardInfo()->season};
}
