// What the match knows of its mini battles; their popups stand in match/mini_battles/.
#pragma once

#include <cstdint>

#include "engine/event.h"

struct MINI_BATTLE_TYPE {
  enum Type : int32_t { MBT_GUESS_COIN, MBT_ROCK_SIZER_PAPER, MBT_TRICKERY, MBT_PENALTY };
};

// By how much the next mini battle multiplies its stakes: main.state<MiniBattleStep>().
struct MiniBattleStep {
  int32_t CurMultiplyValue = 1;
  engine::Event<> changed;

  void SetMultiplyValue(int32_t value) {
    CurMultiplyValue = value;
    changed();
  }
};

// Of rock 0, scissors 1 and paper 2 each beats the next.
constexpr bool handBeats(int32_t hand, int32_t other) { return other == (int64_t{hand} + 1) % 3; }
