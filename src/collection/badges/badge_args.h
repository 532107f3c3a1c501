// What the popups of the badge collection are opened with.
#pragma once

#include <functional>
#include <memory>

#include "data/records/badge_records.h"
#include "data/records/rows_membership.h"
#include "engine/object.h"

// PopupType::BADGE_GACHA_RESULT
struct BadgeResultArg {
  enum EResult { Reward, Gacha };
  EResult eResult = Reward;
  int32_t reward_index = 0;
  std::shared_ptr<BADGE::USER_BADGE> badge = {};  // what was drawn, with all copies; an exchange replaces it
};

// PopupType::BADGE_GIFT_FRIENDS
struct BadgeGiftArg {
  // For each group that has got a badge from a friend.
  std::function<void(int group)> OnRefreshGroupBtnNew = [](int) {};
};

// PopupType::BADGE_DESC, beside its cell
struct BadgeDescArg {
  engine::Ref<engine::Object> owner = {};
  const BADGE_INFO* badgeInfo = nullptr;
};

std::string pictureOf(const BADGE_INFO& badge);
// None when no row has that number.
const BADGE_INFO* badgeRow(int32_t id);
const BADGE_REWARD_INFO* badgeRewardRow(int32_t rewardIndex);
