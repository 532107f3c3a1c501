// Popups that may come in any scene but the match.
#pragma once

#include <functional>

struct USER_MASTERY_INFO;

// Where playing time is limited: so many minutes of it are left.
void AlertChinaGameRemainTime30();
void AlertChinaGameRemainTime5();

void ShowPopup_MASTERY_POPUP_ABILITY_CHANGE_RANDOM(const USER_MASTERY_INFO& info,
                                                   std::function<void()> onComplete);
