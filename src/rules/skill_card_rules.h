// The time by which skill cards are judged, and the cards of the day.
#pragma once

#include <cstdint>

#include "rules/refusal.h"

struct TODAY_SKILL_CARD_INFO;

namespace util {

// The time at which a hologram has to be valid: now, but in a match the time of its start.
int64_t GetHologramLimitTime();
bool IsCheckSkillCardTimeLimit();  // whether cards can expire in this kind of match

// The cards that everybody has beside their deck. Null on a day without such cards.
const TODAY_SKILL_CARD_INFO* cardsOfDay(int32_t daySkillSettingIndex);
const TODAY_SKILL_CARD_INFO* cardsOfToday();
Refusal whyNoCardsOfToday();

}  // namespace util
