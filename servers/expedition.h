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
  std::map<int32_t, int32_t> bought;  // how often each product, in this window of the shop
  std::optional<bool> nextResult;     // for tests: whether they win; else it is left to chance
};

}  // namespace servers
