// Contents whose "new" mark stays off once the player has been there.
#pragma once

#include <set>

#include "core/game_state.h"
#include "data/tables/ui_define.h"

struct VisitedContents {
  using Content = UIDefine::UIInstantNewIconType::Type;

  bool HasVisitInstantNewIconContents(Content content) const { return visited.contains(content); }
  void VisitInstantNewIcon(Content content) { visited.insert(content); }

  std::set<Content> visited;
};
inline VisitedContents& visitedContents() { return gameState<VisitedContents>(); }
