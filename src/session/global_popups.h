// Popups that may come in any scene but the match.
#pragma once

#include <functional>

#include "data/records/mastery_records.h"

// For builds for countries that limit the playing time: 30 or 5 minutes are left. Nothing here calls them.
void AlertChinaGameRemainTime30();
void AlertChinaGameRemainTime5();

// What MASTERY_POPUP_ABILITY_CHANGE_RANDOM is told.
struct DrawnAbility {
  USER_MASTERY_INFO board;
  std::function<void()> onComplete = {};
};
void ShowPopup_MASTERY_POPUP_ABILITY_CHANGE_RANDOM(const USER_MASTERY_INFO& info,
                                                   std::function<void()> onComplete);
