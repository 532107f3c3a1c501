// A theme's trait: how the server's questions for a colour or a block are put and answered (SelectRegion).
#pragma once

#include <cstdint>
#include <vector>

#include "data/records/rows_map.h"

class ingame_main;

struct RegionRules {
  // What is lit when the question itself does not say.
  enum class Choice { nothing, freeOrOwnCity, ownBlock } choice = Choice::nothing;
  enum class Colors { never, whenAskedForRegion, always } colors = Colors::never;
  std::vector<int32_t> (*barredCities)(const ingame_main&) = nullptr;  // of a choice of colours
  bool takesBlocks = false;                                            // else a tap on one is no answer
  int32_t MAP_LOGIC_INFO::* seconds = &MAP_LOGIC_INFO::regionBlockSelectTime;

  const char* prompt = nullptr;      // a key, in place of the template's text
  bool hasFrame = true;              // around the prompt
  const char* bossPrompt = nullptr;  // a key; none: a boss's question is not put
  bool mayCancelStart = false;       // the choice of a new start

  bool keepsCharmOpen = false;   // after the answer
  bool freesTollButton = false;  // after the answer
  bool isAskedByButton = false;  // the player has opened it: no choice is no answer, and the hand is freed
  bool (*isOfButton)(int32_t causeId) = nullptr;  // such a choice of a block has no clock, and is an event
};

std::vector<int32_t> citiesOfEmptyColors(const ingame_main& main);
