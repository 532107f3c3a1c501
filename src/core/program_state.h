// State that outlives a log-out and ends only with the program: the clock, the language, the store. Each test
// begins as a new program does, so such state says beside itself how it is forgotten:
//
//   const ProgramState registered{[] { theClock = {}; }};
//
// What belongs to the player who is logged in is a `gameState` (game_state.h) and needs no such line.
#pragma once

struct ProgramState {
  explicit ProgramState(void (*forget)());
  static void forgetAll();
};
