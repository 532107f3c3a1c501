// For tests of the effects that a match's messages start.
#pragma once

#include "engine/assets.h"
#include "match/script/test_script.h"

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
