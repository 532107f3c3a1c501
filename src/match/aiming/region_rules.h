// A theme's trait: how the server's questions for a colour or a block are put and answered (SelectRegion).
#pragma once

#include <cstdint>
#include <vector>

#include "data/records/rows_map.h"

class ingame_main;

struct RegionRules {
  // Which blocks may be chosen when the question does not say it.
  enum class Choice { nothing, freeOrOwnCity, ownBlock } choice = Choice::nothing;
  enum class Colors { never, whenAskedForRegion, always } colors = Colors::never;
  std::vector<int32_t> (*barredCities)(const ingame_main&) = nullptr;  // cities whose colours can't be chosen
  bool takesBlocks = false;  // a tap on a block answers a question for one
  int32_t MAP_LOGIC_INFO::* seconds = &MAP_LOGIC_INFO::regionBlockSelectTime;

  const char* prompt = nullptr;      // a key, in place of the template's text
  bool hasFrame = true;              // around the prompt
  const char* bossPrompt = nullptr;  // a key; without one a raid boss's question is not shown
  bool mayCancelStart = false;       // the prompt for a new start has a cancel button

  bool keepsCharmOpen = false;  // the choice of a charm stays open after the answer
  // The player opens the choice by a button of the map, and may close it without a choice: then nothing is
  // sent.
  bool isAskedByButton = false;
  // Whether the question comes from that button. Such a choice has no clock, and is told as an INGAME_EVENT.
  bool (*isOfButton)(int32_t causeId) = nullptr;
};

std::vector<int32_t> citiesOfEmptyColors(const ingame_main& main);
