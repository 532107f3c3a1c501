// What the world run pays, in its popups.
#pragma once

#include <span>

#include "data/records/item_base.h"
#include "items/icons/item_parts.h"

namespace widget {
class Grid;
}

// One reward with its amount. Template "LOBBY_POPUP_RUN_REWARD".
class lobby_popup_run_reward : public engine::Component {
 public:
  void Initialize(const REWARD_ITEM_INFO& reward);

 private:
  items::Part icon_{this, "item"};
  Bound<widget::Label> lb_num_{this, "lb_num"};
};

namespace run {

// A cell for each in place of those before; empty slots of the tables get none.
void showRewards(widget::Grid& grid, std::span<const REWARD_ITEM_INFO> rewards);

std::string rankCondition();  // which floor a rank that is paid asks for

// Medals for the first three, a number for the others, "-" without a rank.
void showRank(widget::Texture& icon, widget::Label& number, int64_t rank);

}  // namespace run
