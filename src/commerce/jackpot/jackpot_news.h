// Tells who has won the jackpot.
#pragma once

#include <cstdint>
#include <string>

struct JackpotWin {
  std::string nickName;
  int32_t rank = 0;
  int64_t prize = 0;
};
// Shows one win after another, above everything. For wins that the chat announces while no match is played.
void announceJackpotWin(JackpotWin win);
