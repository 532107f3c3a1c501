// What transcending a card takes and may bring.
#pragma once

#include "collection/cards/card_rules.h"
#include "data/records/define.h"
#include "data/records/rows_skillcard_upgrade.h"

namespace cards {

using TranscendAbility = SKILLCARD_TRANSCEND_ABILITY_TABLE;
constexpr int32_t transcendTicket = Define::SKILL_TRANSCEND_TICKET_INFO_ID;  // the only one that there is

// What cards are worth that are fed to another, and what that costs.
struct Feed {
  int64_t exp = 0, gold = 0;
};
Feed feedOf(const Cards& materials);

bool isMaterialFor(const SkillCard& target, const SkillCard& card);
float transcendGauge(const SkillCard& target, int64_t moreExp = 0);  // 1 when the next step is reached
int32_t percentTaken(const SkillCard& target, int64_t exp);          // by the next step; the rest is lost
bool IsMaxChangeGold(const SkillCard& card);                         // no more changes can be had for gold

std::vector<const TranscendAbility*> nextAbilitiesOf(const SkillCard& card);  // at most one of each type

}  // namespace cards
