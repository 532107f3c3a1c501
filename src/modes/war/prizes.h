// What the war pays, as icons.
#pragma once

#include "data/records/item_base.h"
#include "items/icons/item_parts.h"
#include "widgets/grid.h"

namespace war {

// Three prizes side by side; those that are not there are hidden, and the grid closes up.
class Prizes {
 public:
  Prizes(engine::Component* owner, const std::string& grid)
      : grid_(owner, grid),
        slots_(owner, grid + "/reward{0..2}"),
        icons_(owner, grid + "/reward{0..2}/PI_ITEM"),
        counts_(owner, grid + "/reward{0..2}/lb_count") {}
  void show(const std::vector<REWARD_ITEM_INFO>& rewards) const;

 private:
  Bound<widget::Grid> grid_;
  BoundList<engine::Object> slots_, icons_;
  BoundList<widget::Label> counts_;
};

}  // namespace war

// A row with the player's own prizes, for a place or for wins. Template
// "NationalWar/NATIONAL_WAR_POPUP_MY_RANKING_REWARD_LIST".
class ITEM_national_war_popup_my_ranking_reward_list : public engine::Component {
 public:
  void InitializedRanking(int32_t rank);
  void InitializedWinCount(int32_t winCount);

 private:
  Bound<widget::Label> lblRankOrWinCount_{this, "reward/lb_rank"};
  war::Prizes goReward_{this, "reward/reward"};
};
