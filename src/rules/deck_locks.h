// Which of the three decks of skill cards the player may use, and what the card subscription allows.
#pragma once

#include "rules/refusal.h"

Refusal whyDeckIsLocked(int32_t deckIndex);  // by the VIP grade or the level that it needs

namespace util {

inline bool IsDeckSlotLock(int32_t deckIndex) { return static_cast<bool>(whyDeckIsLocked(deckIndex)); }

bool IsOpenRaidDeckOpenVipGrade(int32_t deckIndex);

bool IsSubscribeSkillCard();
// Whether that card is the subscription's, or with `checkType` of its type. With `isLimitTime` only while the
// subscription runs, its last moment included.
bool IsSubscribeSkill(int64_t id, bool checkType, bool isLimitTime);
bool canExtendSubscription();  // whether the subscription runs, but only its last days are left

}  // namespace util
