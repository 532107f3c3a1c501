// A theme's trait: how the server's questions for a colour or a block are put and answered (SelectRegion).
#pragma once

#include <cstdint>
#include <vector>

#include "data/records/rows_map.h"

class ingame_main;

struct RegionRules {
  // Which blocks are lit when the question does not say it.
  enum class Choice { nothing, freeOrOwnCity, ownBlock } choice = Choice::nothing;
  enum class Colors { never, whenAskedForRegion, always } colors = Colors::never;
  std::vector<int32_t> (*barredCities)(const ingame_main&) = nullptr;  // when a colour is chosen
  bool takesBlocks = false;  // a tap on a block answers a question for one
  int32_t MAP_LOGIC_INFO::* seconds = &MAP_LOGIC_INFO::regionBlockSelectTime;

  const char* prompt = nullptr;      // a key, in place of the template's text
  bool hasFrame = true;              // around the prompt
  const char* bossPrompt = nullptr;  // a key; none: a boss's question is not put
  bool mayCancelStart = false;       // the choice of a new start

  bool keepsCharmOpen = false;   // after the answer
  bool freesTollButton = false;  // after the answer
  // The player opens the choice by a button. Closed without a choice it sends nothing, and frees the hand.
  bool isAskedByButton = false;
  // Tells such a choice from the server's other questions for a block. It has no clock, and is an event.
  bool (*isOfButton)(int32_t causeId) = nullptr;
};

std::vector<int32_t> citiesOfEmptyColors(const ingame_main& main);
