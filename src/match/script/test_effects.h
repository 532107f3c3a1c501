// For tests of the effects that a match's messages start.
#pragma once

#include "engine/assets.h"
#include "match/effects/owner_causes.h"
#include "match/script/test_script.h"

// What the tables show of every cause.
inline std::vector<CauseRow> shownCauses() {
  std::vector<CauseRow> all;
  for (const auto table : {moneyCauses(), transferCauses(), gradeCauses(), dealCauses()})
    std::ranges::copy(table, std::back_inserter(all));
  for (const OwnerCause& row : ownerCauses())
    for (const auto& effects : {row.effects, row.afterwards}) all.push_back({row.cause, effects});
  return all;
}

struct MessageEffects : ScriptedMatch {
  MessageEffects() { engine::assets::recordMissing(true); }

  // Whether its template has been asked for, drawn or not.
  bool wasStarted(std::string_view effect) const {
    bool isMade = false;
    for (const auto& root : world.roots()) isMade = isMade || root->findDeep(effect);
    const auto isIt = [&](const std::string& path) { return path.find(effect) != path.npos; };
    return isMade || std::ranges::any_of(engine::assets::missing(), isIt);
  }
};
