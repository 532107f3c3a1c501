// Keeps the player from reading the board for as long as it lives: blocks don't open their cards, and the tolls
// can't be asked for. Who needs the board takes a hold of their own, and it is free once all have let go:
//
//   board_ = BoardHold(main);  // ... board_ = {};
#pragma once

#include <memory>

#include "match/core/ingame_main.h"

class BoardHold {
 public:
  BoardHold() = default;  // holds nothing
  explicit BoardHold(const ingame_main& main) : share_(main.notes<Shares>().first) {}
  static bool isAny(const ingame_main& main) { return main.notes<Shares>().first.use_count() > 1; }

 private:
  struct Shares {
    std::shared_ptr<const bool> first = std::make_shared<const bool>();
  };
  std::shared_ptr<const bool> share_;
};
