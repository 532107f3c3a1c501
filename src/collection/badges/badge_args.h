// What the popups of the badge collection are opened with.
#pragma once

#include <functional>
#include <memory>

#include "data/records/badge_records.h"
#include "engine/object.h"

struct BADGE_INFO;

// PopupType::BADGE_GACHA_RESULT
struct BadgeResultArg {
  enum EResult { Reward, Gacha };
  EResult eResult = Reward;
  int32_t reward_index = 0;
  // The badge that was drawn, with the number of copies now; an exchange replaces it.
  std::shared_ptr<BADGE::USER_BADGE> badge = {};
};

// PopupType::BADGE_GIFT_FRIENDS
struct BadgeGiftArg {
  // Called with each group of which the player has taken a badge from a friend.
  std::function<void(int group)> OnRefreshGroupBtnNew = [](int) {};
};

// PopupType::BADGE_DESC, a tip beside the badge's cell.
struct BadgeDescArg {
  engine::Ref<engine::Object> owner = {};
  const BADGE_INFO* badgeInfo = nullptr;
};
