/*
 * Turns rewards and ranks into what the world run's popups show. A grid is emptied, gets one cell
 * for each real reward and is then laid out, while each cell fills its own icon and amount. The
 * rank helpers choose between medal, number and dash, and word the condition for a rank from the
 * shared run state.
 */
#include "modes/world_run/hud/reward_cells.h"

#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/player_display.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "text/format.h"
#include "text/item_count.h"
#include "text/text_of.h"
#include "ui/parts/object_tools.h"
#include "ui/template_class.h"
#include "widgets/grid.h"
#include "widgets/make.h"

namespace {
const TemplateClass<lobby_popup_run_reward> registered{"lobby_popup_run_reward", "LOBBY_POPUP_RUN_REWARD"};
}

void lobby_popup_run_reward::Initialize(const REWARD_ITEM_INFO& reward) {
  ITEM_alltype_icon::at(*icon_).Initialize(reward);
  lb_num_->setText(text::timesText(reward));
}

void run::showRewards(widget::Grid& grid, std::span<const REWARD_ITEM_INFO> rewards) {
  TransformEx::DestroyChildren(grid.object());
  for (const REWARD_ITEM_INFO& reward : rewards) {
    // Reward lists can hold unused slots with type 0; a cell for one would be an empty box.
    if (reward.reward_ItemType <= 0) continue;
    items::placed<lobby_popup_run_reward>(widget::addChild(grid.object()),
                                          "Prefab/Run/UI/LOBBY_POPUP_RUN_REWARD")
        .Initialize(reward);
  }
  // Comes last, as the grid can place just the cells it already has.
  grid.reposition();
}

std::string run::rankCondition() {
  // Until the ranking is known, the floor it asks for would be a made-up number.
  if (!worldRun().userWorldRunRankInfo.isKnown) return text::of("loading");
  return text::of("Worldrun_enter_min_rank_condition",
                  worldRun().userWorldRunRankInfo.GetCanRankRewardStage());
}

void run::showRank(widget::Texture& icon, widget::Label& number, int64_t rank) {
  // Both objects are switched each time, so a medal left from an earlier rank cannot stay beside a
  // number.
  const bool isBest = util::hasMedal(rank);
  icon.object().setActive(isBest);
  number.object().setActive(!isBest);
  if (isBest)
    util::SetRankIco(icon, rank);
  else
    number.setText(rank < 1 ? "-" : text::of("r_RankStringIndex3", rank));
}
