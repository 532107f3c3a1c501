// What shows a match stands beside its controller on "MainMessage", and registers itself beside its class:
//
//   const MatchView<MatchHud> view{200};
//
// Views are added, and so hear the match's events, from the lowest order up. The stage has 100, the HUD 200,
// effects 300 to 1100, offers 1200, the end of the match 1300.
#pragma once

#include "engine/object.h"

std::vector<const engine::ComponentType*> matchViews();  // in their order
void addMatchViews(engine::Object& controller);

void registerMatchView(int order, const engine::ComponentType& type);

template <class T>
struct MatchView {
  explicit MatchView(int order) { registerMatchView(order, engine::componentType<T>()); }
};
