// The time by which skill cards are judged, and the cards of the day.
#pragma once

#include <cstdint>

struct TODAY_SKILL_CARD_INFO;

namespace util {

// The time at which a hologram has to be valid: now, but in a match the time of its start.
int64_t GetHologramLimitTime();
bool IsCheckSkillCardTimeLimit();  // whether cards can expire in this kind of match

const TODAY_SKILL_CARD_INFO* cardsOfToday();  // null on a day without cards

}  // namespace util
