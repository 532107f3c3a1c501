// The popup that tells what a number of won matches brings: a page for each number, the most first.
#pragma once

#include "items/icons/reward_slots.h"
#include "ui/kit.h"

class WinRewardsPopup : public POPUP_Base {
 public:
  void OnInitialized() override;

 protected:
  // --- what differs from tournament to tournament
  virtual int32_t mostWins() const = 0;  // -1 without a tournament
  virtual std::string title(int32_t wins) const = 0;
  virtual std::vector<REWARD_ITEM_INFO> rewards(int32_t wins) const = 0;

 private:
  void show(int32_t wins);

  Bound<engine::Object> goButtonLeft_{this, "btn_left"}, goButtonRight_{this, "btn_right"};
  Bound<widget::Label> lblWinCount_{this, "win/Label"};
  items::RewardSlots slots_{this, "Grid/item{1..5}", {.icon = "PI_ALLTYPE", .label = "Label"}};
  BoundList<widget::Label> names_{this, "Grid/item{1..5}/club_reward"};
  int32_t wins_ = 0;
};
