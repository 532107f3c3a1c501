// For tests of what a player can do with the dice.
#pragma once

#include "match/script/test_script.h"

struct OwnTurn : ScriptedMatch {
  static constexpr const char* myTurn =
      "GIVE_TURN toId=1 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\n";
  void beginWith(const std::string& text) {
    begin(text);
    requests();
  }
};
