// The argument of the popup that shows how a card has transcended.
#pragma once

#include <functional>

#include "items/owned/skill_card.h"

// PopupType::SKILL_POPUP_TRANSCEND: the new ability, and from the second step on the choice between it and
// the old one.
struct SkillTranscendResultArg {
  USER_ITEM_SKILL preUserItemSkill = {}, curUserItemSkill = {};
  USER_ITEM_OTHER userMasteryOtherItem = {};
  bool isPending = false;                // the choice was left open on an earlier visit
  std::function<void()> OnRefresh = {};  // called when the player has chosen, or had no choice
};
