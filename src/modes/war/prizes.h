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
