// Makes the decisions of this device's players by chance, where nobody is there to make them: in a match
// without a window, in tests and in benchmarks. Stands on the controller's object.
#pragma once

#include <random>

#include "engine/component.h"

class ingame_main;
struct PACKET_GAME_BASE;

class ChancePlayer : public engine::Component {
 public:
  void Init(ingame_main& main, uint64_t seed);
  void update() override;

  float thinkingTime = 0;  // seconds, once everything has been shown

 private:
  void useCard(size_t place);
  void note(const PACKET_GAME_BASE& message);
  bool yes() { return chance_() % 2 == 0; }

  engine::Ref<ingame_main> main_;
  std::mt19937_64 chance_;  // its own, so that what is shown changes no decision
  std::function<void()> answer_;
  float thought_ = 0;
};
