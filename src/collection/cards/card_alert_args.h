// The arguments of the popups for an enchanted card, for its owner's name and for the choice of a card.
#pragma once

#include <functional>

#include "items/owned/skill_card.h"

// PopupType::SKILLCARD_ENCHANT_COMPLETE. It can't be closed while its reel turns; each attempt runs the
// request's `okAction`.
struct SkillEnchantResultArg {
  USER_ITEM_SKILL user_item_skill = {};       // after the enchant
  std::shared_ptr<SkillCard> skillcard = {};  // gets the new record when the reel stops
  std::string ability_title = {}, ability_desc = {};
};

// PopupType::COMPLETE_POPUP_SKILLCARD_RANKER_NAME
struct SkillEditionResultArg {
  USER_ITEM_SKILL userItemSkill = {};
};

// PopupType::COMPLETE_POPUP_SELECT_SKILLCARD, where the player chooses the card to give up for a
// transformation.
struct SelectSkillCardArg {
  int32_t ScheduleId = -1;
  std::vector<std::shared_ptr<SkillCard>> SkillCardList = {};
  std::function<void()> CloseAction = {};
};
