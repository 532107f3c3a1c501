#pragma once

#include "data/records/expedition_records.h"
#include "servers/player.h"

namespace servers {

// `player.state<Expedition>()`
struct Expedition {
  explicit Expedition(Player& player);
  void meetOthers(Player& player);

  USER_EXPEDITION_INFO info;
  std::array<USER_EXPEDITION_VS_INFO, 5> opponents;
  std::map<int32_t, int32_t> bought;  // how often each product, since the shop's stock was renewed
  std::optional<bool> nextResult;     // for tests: whether the next match is won; none: by chance
};

}  // namespace servers
