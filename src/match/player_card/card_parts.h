// What the sections of a player's card share.
#pragma once

#include "items/icons/item_parts.h"
#include "match/popups/fill_parts.h"

class Player;
class ingame_main;

namespace player_card {

using fill::say, fill::sayOrHide, fill::show;

// A tip is a table "info" before a frame "bg". This lays both out and keeps them on the screen.
void openTip(engine::Object& tip);

// What research adds to the ability of a line; hidden when that is nothing.
void sayResearch(const engine::Object& line, int32_t research);

template <class Values>
int32_t sumOfImprints(const Values& values) {
  int64_t sum = 0;
  for (const auto& one : values) sum += static_cast<int32_t>(one.abilityValue);
  return static_cast<int32_t>(sum);
}

}  // namespace player_card
