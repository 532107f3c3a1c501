#include "data/tables/skill_scripts.h"

#include "core/item_terms.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "data/tables/player_facts.h"

namespace util {

std::vector<SKILL_SCRIPT> GetSkillScript(const ITEM_SKILLCARD& card, int64_t time, bool useTransform) {
  const bool hologram = tables().GetSkillHologram(card.id, time);
  if (const SKILL_TRANSFORM* transform = useTransform ? tables().GetSkillTransform(card.id) : nullptr) {
    if (hologram) return transform->scriptListHologram;
    if (transform->onlyUseHologramTime < 1) return transform->scriptListTransform;
  } else if (hologram) {
    return card.scriptListWhenHologram;
  }
  if (card.illusionTime < 1 || time < card.illusionTime) return card.scriptListWhenUseSkill;
  return parseScripts("select(bank),receive(0,30)");  // all that a card does whose illusion is over
}

const std::vector<SKILL_USE_RESTRICTION>& GetSkillUseRestriction(const ITEM_SKILLCARD& card, int64_t time,
                                                                 bool useTransform) {
  const bool hologram = tables().GetSkillHologram(card.id, time);
  if (const SKILL_TRANSFORM* transform = useTransform ? tables().GetSkillTransform(card.id) : nullptr) {
    if (hologram) return transform->useRestrictionListHologram;
    if (transform->onlyUseHologramTime < 1) return transform->useRestrictionListTransform;
    return card.useRestrictionList;
  }
  return hologram ? card.useRestrictionListWhenHologram : card.useRestrictionList;
}

const ITEM_SKILLCARD_TIME_LIMIT* expiredCard(int32_t cardId, int64_t termTimeLimit) {
  const PlayerFacts& player = PlayerFacts::get();
  const bool isOver = player.skillCardsExpire() && isTermOver(termTimeLimit, player.hologramLimitTime());
  return isOver ? tables().GetItemSkillCardTimeLimit(cardId) : nullptr;
}

const std::vector<SKILL_USE_RESTRICTION>& GetSkillUseRestrictionOrigin(const ITEM_SKILLCARD& card) {
  return card.useRestrictionList;
}

}  // namespace util
