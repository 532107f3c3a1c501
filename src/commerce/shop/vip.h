// What is shown of the player's VIP grade.
#pragma once

#include <cstdint>

// Celebrates a grade that has not been celebrated yet, once no popup is open.
void ShowVipPopupInfo();

struct VipSheetArg {  // of VIP_INFO
  int32_t _Grade = 1;
  bool _PlayLevelUp = true, _IsPreview = false;
};

struct VipLevelUpArg {  // of VIP_LEVEL_UP
  int32_t _PrevGrade = 1, _Grade = 1;
};
